/*
 * Follows a rewarded video from the request to its callback, with the server's crediting in
 * between. The server route and both client callbacks write to the same list, so one comparison
 * checks what happened, how often and in which order. Start sets up the route, and Request then
 * asks for a video of the type that route serves.
 */
using Fernhollow.Foundation.Adverts;
using Fernhollow.Game.Services.Adverts;
using Fernhollow.Model.Services;

namespace Fernhollow.Journeys.Services;

public sealed class VideoJourneys
{
    private const string Credited = "credited", Success = "success", Failure = "failure";

    private readonly List<string> _heard = [];

    [Theory, BothLayouts]
    public void The_first_video_asks_for_permission_and_is_credited_before_the_caller_hears_of_it(bool landscape)
    {
        using var game = Start(landscape);
        Request();
        game.Wait(1);
        game.Snapshot(nameof(VideoAdConsentPopup));
        game.ClickText("VideoPermission_Accept");
        game.Screen<UIFakeVideo>();
        game.Wait(12);
        game.Snapshot(nameof(UIFakeVideo));
        // 27 seconds have passed here without a reward; it must come within the next five.
        game.Wait(15);
        Assert.Empty(_heard);

        game.Wait(5);
        Assert.Equal([Credited, Success], _heard);
        Assert.Null(GameManager.AdService.CurrentAd);

        game.Restart();
        Request();
        Assert.False(GameManager.AdService.IsShowingConsentPopup);
        game.WatchVideo();
        Assert.Equal([Credited, Success, Credited, Success], _heard);
    }

    [Fact]
    public void Every_way_of_missing_the_reward_calls_the_failure_callback_once()
    {
        using var game = Start();
        Fails(() => game.Click("Close", game.Find<VideoAdConsentPopup>()));
        Fails(() =>
        {
            game.ClickText("VideoPermission_Accept");
            game.Click("Close", game.Screen<UIFakeVideo>());
        });
        game.Network.Refuse("api/admob", "not_available");
        Fails(game.WatchVideo);
        // Stays set for later requests, so this case has to be last. The request fails by itself
        // and there is nothing to play.
        GameManager.AdService.AdsDisabled = true;
        Fails(() => { });

        void Fails(Action play)
        {
            _heard.Clear();
            Request();
            play();
            // Longer than a whole video, so that a second or late callback would be heard as well.
            game.Wait(35);
            Assert.Equal([Failure], _heard);
            Assert.Null(GameManager.AdService.CurrentAd);
        }
    }

    [Fact]
    public void A_reward_waits_for_a_minimised_window_and_goes_to_the_latest_request()
    {
        using var game = Start();
        Request();
        // Gets the question for permission out of the way, so that the requests below lead
        // straight to the video.
        game.WatchVideo();
        _heard.Clear();

        // Replaced by the next request before its video ends, so neither of its callbacks may add
        // "old".
        AdManager.Instance.AdButtonClicked(() => _heard.Add("old"), () => _heard.Add("old"), new VideoAdData(VideoAdType.dwarvenFavour));
        Request();
        game.Find<Button>("FakeVideo_Skip", game.Screen<UIFakeVideo>()).Click();
        game.Host.SetPaused(true);
        game.Wait(2);
        // The server credits while the window is paused, but the caller is told only after it
        // resumes.
        Assert.Equal([Credited], _heard);

        game.Host.SetPaused(false);
        game.Wait(2);
        Assert.Equal([Credited, Success], _heard);
    }

    private Play Start(bool landscape = true)
    {
        var game = Play.AfterTutorial(landscape: landscape);
        game.Server.Routes.MapVideo(VideoAdType.wheelOfFortune, (_, _) => _heard.Add(Credited));
        return game;
    }

    private void Request() => AdManager.Instance.AdButtonClicked(
        () => _heard.Add(Success), () => _heard.Add(Failure), new VideoAdData(VideoAdType.wheelOfFortune));
}
