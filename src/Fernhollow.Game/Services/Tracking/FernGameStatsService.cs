using Fernhollow.Foundation.Statistics;
using Fernhollow.Game.Core;

namespace Fernhollow.Game.Services.Tracking;

/// <summary>The statistics service, which reports to the game's own server.</summary>
public sealed class FernGameStatsService : GameStatsService
{
    public FernGameStatsService()
    {
        var settings = GameSettings.Current;
        UrlLive = $"{settings.ServerUrl}gs";
        UrlDev = settings.ServerUrl.TrimEnd('/');
        LiveApiKey = settings.StatisticsKey;
    }

    protected override bool IsDev => !GameSettings.Current.UseLive;

    // Before that, the device only knows who played last, and no level.
    protected override bool CanInitializeGameStats() => GameManager.SaveModule.IsLoaded && base.CanInitializeGameStats();
}
