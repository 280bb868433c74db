/*
 * Returns the system's temporary directory, asked for again at each read.
 */
namespace Pelwick.Platform;

public static class DataFolder
{
    public static string Path => System.IO.Path.GetTempPath();
}
