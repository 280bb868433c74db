using System.Text.RegularExpressions;

namespace Pelwick.Platform;

/// <summary>Brings everything logged to standard output and into the file "pelwick.log" of the data folder.</summary>
public static class LogFile
{
    /// <summary>How often the same warning or error is written: one in every frame would fill the disk.</summary>
    private const int MostRepeats = 5;

    private static readonly Lock Gate = new();
    private static readonly Dictionary<string, int> Complaints = [];
    private static readonly string Home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile, Environment.SpecialFolderOption.DoNotVerify);
    private static StreamWriter? file;

    public static void Open()
    {
        var path = DataFolder.File("pelwick.log");
        KeepLast(path);
        try
        {
            // Readable and writable by others: an editor may have it open.
            var stream = new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.ReadWrite, bufferSize: 0);
            file = new(stream) { AutoFlush = true };
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Console.WriteLine($"No log file: {error.Message}");
        }
        Log.Written += Write;
        AppDomain.CurrentDomain.UnhandledException += (_, what) => Write(LogLevel.Exception, $"The game has crashed: {what.ExceptionObject}");
    }

    /// <summary>For tests, which go on without it.</summary>
    internal static void Close()
    {
        Log.Written -= Write;
        file?.Dispose();
        file = null;
    }

    /// <summary>For the file alone: what went before an error, and would only be noise on standard output.</summary>
    public static void Note(string line)
    {
        if (file is null)
            return;
        lock (Gate)
            TryWrite(file, Stamp("", line));
    }

    /// <summary>Players send the log to strangers, and their home folder bears their name. Windows knows it by any letter case and
    /// with either slash.</summary>
    internal static string HideHome(string text, string home)
    {
        var folders = home.TrimEnd('/', '\\').Split('/', '\\').Select(Regex.Escape);
        var pattern = string.Join(@"[/\\]+", folders);
        return pattern == "" ? text : Regex.Replace(text, pattern, "~", RegexOptions.IgnoreCase);
    }

    /// <summary>After a crash most players start the game again before they look for its reason.</summary>
    private static void KeepLast(string path)
    {
        try
        {
            File.Move(path, $"{path}.old", overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // There is none yet, or it cannot be moved.
        }
    }

    private static void Write(LogLevel level, string message)
    {
        lock (Gate)
        {
            if (level >= LogLevel.Warning && (Complaints[message] = Complaints.GetValueOrDefault(message) + 1) > MostRepeats)
                return;
            var line = Stamp($"{level}", message);
            TryWrite(Console.Out, line);
            TryWrite(file, line);
        }
    }

    private static string Stamp(string kind, string message) => $"{DateTime.Now:HH:mm:ss.fff} {kind,-9} {HideHome(message, Home)}";

    /// <summary>What a full disk does not take is dropped: no log is worth the game.</summary>
    private static void TryWrite(TextWriter? log, string line)
    {
        try
        {
            log?.WriteLine(line);
        }
        catch (IOException)
        {
        }
    }
}
