namespace Fernhollow.Engine.Device;

/// <summary>How grave a line of the log is.</summary>
public enum LogType { Info, Warning, Error, Exception }

/// <summary>One line of the log; errors carry the place they came from.</summary>
public readonly record struct LogEntry(LogType Type, string Message, string StackTrace);

/// <summary>The engine's log. It writes nowhere by itself: the window, the error reporter and tests listen.</summary>
public static class Log
{
    /// <summary>Raised on the thread that logged.</summary>
    public static event Action<LogEntry>? Written;

    public static void Info(string message) => Written?.Invoke(new LogEntry(LogType.Info, message, ""));

    public static void Warning(string message) => Written?.Invoke(new LogEntry(LogType.Warning, message, ""));

    public static void Error(string message) => Written?.Invoke(new LogEntry(LogType.Error, message, Environment.StackTrace));

    public static void Exception(Exception exception) => Written?.Invoke(new LogEntry(
        LogType.Exception,
        $"{exception.GetType().Name}: {exception.Message}",
        exception.InnerException is { } inner ? $"{exception.StackTrace}\n{inner}" : exception.StackTrace ?? ""));

    /// <summary>Makes a call whose failure is logged and must not stop the caller: one listener, one callback.</summary>
    public static void Guard<T>(T state, Action<T> call)
    {
        try
        {
            call(state);
        }
        catch (Exception exception)
        {
            Exception(exception);
        }
    }
}
