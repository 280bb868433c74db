namespace Pelwick.Platform;

/// <summary>Replaces whole files so that a crash or a full disk never leaves a half-written one.</summary>
public static class SafeFile
{
    /// <summary>The old file stays under the name <paramref name="backup"/>, if one is given.</summary>
    public static void Write(string path, string text, string? backup = null)
    {
        var temporary = path + ".tmp";
        using (var stream = File.Create(temporary))
        {
            stream.Write(System.Text.Encoding.UTF8.GetBytes(text));
            // The new name must never reach the disk before the text does.
            stream.Flush(flushToDisk: true);
        }
        if (backup is not null && File.Exists(path))
            File.Replace(temporary, path, backup);
        else
            File.Move(temporary, path, overwrite: true);
    }
}
