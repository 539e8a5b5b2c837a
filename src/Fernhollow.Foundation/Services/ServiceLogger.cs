using System.Globalization;
using EngineLog = Fernhollow.Engine.Device.Log;

namespace Fernhollow.Foundation.Services;

/// <summary>Writes log lines that name their service.</summary>
public static class ServiceLogger
{
    /// <summary>The kinds of line; all but <see cref="Log"/> are numbered by the level that lets them through.</summary>
    public enum LogTypes { Log, Error, Warning }

    /// <summary>0 is silent, 1 lets errors through, 2 warnings too and 3 everything.</summary>
    public static int LogLevel { get; set; } = 3;

    public static void Log(IService service, string msg, LogTypes logType = LogTypes.Log)
    {
        (int Level, Action<string> Write) target = logType switch
        {
            LogTypes.Error => (1, EngineLog.Error),
            LogTypes.Warning => (2, EngineLog.Warning),
            LogTypes.Log => (3, EngineLog.Info),
            _ => throw new ArgumentOutOfRangeException(nameof(logType), logType, null),
        };
        if (LogLevel >= target.Level)
        {
            target.Write($"<color=#ffee11><i>[{service.GetType().Name}]</i></color> - \"{msg}\"");
        }
    }

    public static void LogFormatedError(IService service, string message, params object?[] messageParams) =>
        Log(service, string.Format(CultureInfo.InvariantCulture, message, messageParams), LogTypes.Error);

    public static void LogFormatedWarning(IService service, string message, params object?[] messageParams) =>
        Log(service, string.Format(CultureInfo.InvariantCulture, message, messageParams), LogTypes.Warning);
}
