namespace Pelwick.Platform;

/// <summary>Where saves, preferences and the log lie. The variable PELWICK_DATA names another folder.</summary>
public static class DataFolder
{
    /// <summary>How Linux, macOS and Windows say that another program has opened a file for itself.</summary>
    private static readonly int[] HeldByAnother = [11, 35, unchecked((int)0x80070020)];

    private static FileStream? claim;

    private static string? path;

    /// <summary>The folder itself. It exists after the first use, unless the system refuses it; then reading and writing there
    /// fail.</summary>
    public static string Path => path ??= Create(System.IO.Path.GetFullPath(Choose()));

    public static string File(string name) => System.IO.Path.Combine(Path, name);

    private static string Choose()
        => Environment.GetEnvironmentVariable("PELWICK_DATA") is { Length: > 0 } named
            ? named
            : System.IO.Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Pelwick");

    private static string Create(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Whoever reads or writes there meets the reason again.
        }
        return folder;
    }

    /// <summary>Keeps a second copy of the program out: each would write over what the other has saved.</summary>
    public static bool TryClaim()
    {
        try
        {
            claim ??= new(System.IO.Path.Combine(Path, "running"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Where nothing can be saved, on a read-only disk for example, nothing can be written over.
            return !HeldByAnother.Contains(error.HResult);
        }
    }
}
