namespace Fernhollow.Foundation.Services;

/// <summary>Lets a service write its own log lines: <c>this.LogWarning("…")</c>.</summary>
public static class ServiceLoggerExtensions
{
    extension(IService service)
    {
        public void LogInfo(string message) => ServiceLogger.Log(service, message);

        public void LogWarning(string message) => ServiceLogger.Log(service, message, ServiceLogger.LogTypes.Warning);

        public void LogError(string message) => ServiceLogger.Log(service, message, ServiceLogger.LogTypes.Error);
    }
}
