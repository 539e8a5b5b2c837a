using Fernhollow.Game.Core.Timing;

namespace Fernhollow.Game.Core.Config;

/// <summary>The dates from which rows of the configuration exist.</summary>
public static class Releases
{
    public static bool IsOut(int? releaseFeature) => ConfigManager.Config.IsReleased(releaseFeature, FernDateTime.UtcNow);
}
