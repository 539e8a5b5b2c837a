/*
 * Passes a warning on while LogLevel is 2 or more, as it is by default, and drops it below that.
 */
namespace Fernhollow.Foundation.Services.Modules;

/// <summary>Writes warnings that name their module.</summary>
public static class ModuleLogger
{
    private const int WarningLevel = 2;

    public static int LogLevel { get; set; } = 3;

    public static void LogWarning(IModule module, string msg)
    {
        if (LogLevel >= WarningLevel)
        {
            Log.Warning($"<color=#ffa500><b> [{module.GetType().Name}] </b></color> - <i>\"{msg}\"</i>");
        }
    }
}
