namespace Pelwick.Platform;

/// <summary>Brings everything logged to standard output and into the file "pelwick.log" of the data folder.</summary>
public static class LogFile
{
    /// <summary>How often the same warning or error is written: one in every frame would fill the disk.</summary>
    private const int MostRepeats = 5;

    private static readonly Lock Gate = new();
    private static readonly Dictionary<string, int> Complaints = [];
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
        AppDomain.CurrentDomain.UnhandledException += (_, what) => Write(LogLevel.Exception, $"{what.ExceptionObject}");
    }

    /// <summary>For tests, which go on without it.</summary>
    internal static void Close()
    {
        Log.Written -= Write;
        file?.Dispose();
        file = null;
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
            var line = $"{DateTime.Now:HH:mm:ss.fff} {level,-9} {message}";
            TryWrite(Console.Out, line);
            TryWrite(file, line);
        }
    }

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
