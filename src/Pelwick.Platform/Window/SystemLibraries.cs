using System.Runtime.InteropServices;

namespace Pelwick.Platform;

/// <summary>Libraries that most systems have. A published game brings them along for those that have not.</summary>
public static class SystemLibraries
{
    /// <summary>Loads what the system lacks, so that it is found by whoever asks for it later. The first picture already does.</summary>
    public static void Complete()
    {
        var folder = Path.Combine(AppContext.BaseDirectory, "lib");
        if (!Directory.Exists(folder))
            return;
        var missing = Directory.GetFiles(folder).Where(file => !NativeLibrary.TryLoad(Path.GetFileName(file), out _)).ToList();
        // Some need others.
        while (missing.RemoveAll(file => NativeLibrary.TryLoad(file, out _)) > 0)
        {
        }
    }
}
