namespace Pelwick.Platform;

public enum LogLevel
{
    Info,
    Warning,
    Error,
    Exception,
}

/// <summary>Everything the program has to say to its developers.</summary>
public static class Log
{
    /// <summary>Each line as it is written; tests listen here.</summary>
    public static event Action<LogLevel, string>? Written;

    public static void Info(string message) => Write(LogLevel.Info, message);

    public static void Warning(string message) => Write(LogLevel.Warning, message);

    public static void Error(string message) => Write(LogLevel.Error, message);

    /// <summary>With its stack, since nobody else will see it.</summary>
    /// <param name="callers">Who stands above that stack, one line each.</param>
    public static void Exception(Exception error, string callers = "") => Write(LogLevel.Exception, error + callers);

    private static void Write(LogLevel level, string message) => Written?.Invoke(level, message);
}
