using Fernhollow.Game.Services.Adverts;

namespace Fernhollow.Journeys.Services;

/// <summary>What a player does with a rewarded video.</summary>
public static class VideoVerbs
{
    /// <summary>After a click on a video button: allows videos if asked, skips the countdown and waits for the screen to close.</summary>
    public static void WatchVideo(this Play game)
    {
        if (GameManager.AdService.IsShowingConsentPopup)
        {
            game.ClickText("VideoPermission_Accept");
        }

        game.ClickText("FakeVideo_Skip", game.Screen<UIFakeVideo>());
        game.WaitUntil(() => GameManager.AdService.CurrentAd is null, what: "the video has ended");
        game.Settle();
    }
}
