namespace Pelwick.Platform;

/// <summary>Where saves, preferences and the log lie. The variable PELWICK_DATA names another folder.</summary>
public static class DataFolder
{
    private static FileStream? claim;

    private static string? path;

    /// <summary>The folder itself; it exists after the first use.</summary>
    public static string Path => path ??= Directory.CreateDirectory(Choose()).FullName;

    public static string File(string name) => System.IO.Path.Combine(Path, name);

    private static string Choose()
        => Environment.GetEnvironmentVariable("PELWICK_DATA") is { Length: > 0 } named
            ? named
            : System.IO.Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Pelwick");

    /// <summary>Keeps a second copy of the program out: each would write over what the other has saved.</summary>
    public static bool TryClaim()
    {
        try
        {
            claim ??= new(System.IO.Path.Combine(Path, "running"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            return true;
        }
        catch (IOException)
        {
            return false;
        }
        catch (UnauthorizedAccessException)
        {
            // Where nothing can be saved, nothing can be written over.
            return true;
        }
    }
}
