/*
 * Covers how the game starts, reloads and keeps time: a first launch against a later one, ten
 * reloads in a row, long absences, a clock set back, a process that runs for a day and the waiting
 * overlay. The journeys drive a Play and judge it by GameManager's state and by the server calls
 * recorded in game.Network.Calls. That list grows until it is cleared, so a journey that looks at
 * one phase clears it first. The last journey turns to the harness itself and proves that it
 * reports faults.
 */
using Fernhollow.Game.Core.Loading;
using Fernhollow.Game.Core.Timing.Processes;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Journeys.Trade;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Server.Garden;
using Xunit.Sdk;

namespace Fernhollow.Journeys.Core;

public sealed class StartJourneys
{
    /// <summary>
    /// The block of overview calls that both kinds of start make, spliced into two expected lists.
    /// The order of the entries counts, because AssertCallsInOrder compares sequences.
    /// </summary>
    private static readonly string[] Overviews =
    [
        "api/research/overview", "api/garden/all", "api/premium/overview",
        "api/achievement/overview", "api/quest/overview", "api/inventory/overview",
    ];

    [Theory, BothLayouts]
    public void The_first_start_creates_a_player_whom_the_next_start_loads(bool landscape)
    {
        using var game = new Play(landscape);
        game.Launch();
        game.AssertShows("100 %");
        game.AssertShows($"Support key: {game.User.SupportKey} | Version: {Application.Version}");
        game.Wait(0.5);
        game.Snapshot(nameof(LoadingScreen));
        game.Click("Legal");
        game.Click("Licences");
        Assert.Equal("/pages/licences", Assert.Single(game.Platform.OpenedUrls).AbsolutePath);
        game.Snapshot($"{nameof(LoadingScreen)}-legal");
        game.WaitUntilPlaying();
        // Remembered before the restart, so that the second start can be shown to load this player
        // and not to create another.
        var (id, coins, premium) = (game.User.Id, game.Coins, game.Premium);
        Assert.True(GameManager.Instance.FirstStart);
        Assert.Equal(1, FieldManager.SelectedProduct?.Id);
        Assert.Equal([1], game.User.Rewards);

        // Product 1 is the choice of a fresh start; moving to 2 shows that entering the garden
        // again does not put the default back.
        FieldManager.ChangeSelectedProduct(2);
        game.EnterGarden(GardenRules.FirstGarden);
        Assert.Equal(2, FieldManager.SelectedProduct?.Id);
        AssertCallsInOrder(game, ["api/user/create", "api/user/load", "api/config", .. Overviews, "api/research/info", "api/user/reward"]);

        // Without this the calls of the first start would be mixed into the second list and break
        // its order.
        game.Network.Calls.Clear();
        game.Restart();

        Assert.False(GameManager.Instance.FirstStart);
        Assert.Equal((id, coins, premium), (game.User.Id, game.Coins, game.Premium));
        AssertCallsInOrder(game, ["api/config/version", "api/user/load", .. Overviews, "api/garden/load", "api/customer/overview"]);
        // AssertCallsInOrder ignores calls outside its list, so the ones that belong to a first
        // start must be ruled out separately.
        Assert.Empty(game.Network.Calls.Intersect(["api/user/create", "api/config", "api/research/info", "api/user/reward"]));
    }

    [Fact]
    public void The_tenth_reload_behaves_like_the_first()
    {
        using var game = Play.AfterTutorial(player => player.LineUp(new Dictionary<int, int> { [1] = 1 }));
        var first = Reload();
        var firstManager = Weakly();
        // Runs reloads 2 to 9; with the one before the loop and the one in the assertion below
        // that makes ten.
        for (var reload = 2; reload < 10; reload++)
        {
            Reload();
        }

        Assert.Equal(first, Reload());
        GC.Collect();
        Assert.False(firstManager.IsAlive, "Something that outlives the scene still holds on to it.");

        // A static local function of its own, so that the journey keeps no strong reference to the
        // manager, which would hold it alive through the collection.
        static WeakReference Weakly() => new(GameManager.Instance);

        string[] Reload()
        {
            game.Network.Calls.Clear();
            GameManager.Instance.ReloadScene(save: true);
            game.WaitForReload();
            var objects = game.Root.FindAll<SceneObject>(includeInactive: true).Count;
            // Calls made before the version check belong to the scene being left, such as its
            // save, and are skipped. The object count is added as one more entry, so a reload that
            // leaves objects behind differs from the first.
            return [.. game.Network.Calls.SkipWhile(call => call != "api/config/version"), $"{objects} objects"];
        }
    }

    [Theory]
    [InlineData(900, false)]
    [InlineData(901, true)]
    public void A_long_absence_reloads_the_game(int seconds, bool reloads)
    {
        using var game = Play.AfterTutorial();
        // The limit itself is still allowed: 900 seconds away keep the game running, 901 start a
        // reload.
        game.Minimise(TimeSpan.FromSeconds(seconds));
        Assert.Equal(reloads, GameManager.Instance.IsReloading);
        game.WaitUntilPlaying();
    }

    [Fact]
    public void A_start_that_was_minimised_for_hours_begins_again()
    {
        using var game = Play.AfterTutorial();
        game.Quit();
        game.Launch();
        // Stops halfway through the start, with the save loaded but the game not yet, so that the
        // absence hits an unfinished launch.
        game.WaitUntil(() => GameManager.SaveModule.IsLoaded);
        Assert.False(GameManager.Instance.Loaded);
        game.Minimise(TimeSpan.FromHours(2));
        game.WaitForReload();
    }

    [Fact]
    public void A_clock_that_was_set_back_is_compared_with_the_servers_again()
    {
        using var game = Play.AfterTutorial();
        game.Work(game.Fields[0]);
        game.Clock.Jump(TimeSpan.FromHours(-1));
        game.WaitForReload();
        // The work done just before the clock jumped back must have reached the server despite the
        // reload.
        Assert.NotNull(game.OnServer(player => player.Garden(GardenManager.Instance.ActualGardenId).Plots[0].Crop));
    }

    [Fact]
    public void Processes_are_ticked_through_a_whole_day()
    {
        using var game = Play.AfterTutorial();
        var process = new FernProcess((int)TimeSpan.FromDays(1).TotalSeconds, video: false);
        GameManager.Instance.Processor.AddProcess(process);
        process.Start();

        // Stops one second short of the 86,400 the process lasts. The 1.3 seconds that follow pass
        // the end by 0.3, which leaves room for the tick that notices it.
        game.Wait(TimeSpan.FromDays(1) - TimeSpan.FromSeconds(1));
        Assert.False(process.HasEnded);
        game.Wait(1.3);
        Assert.True(process.HasEnded);
    }

    [Theory, BothLayouts]
    public void The_please_wait_overlay_shows_only_for_a_slow_answer(bool landscape)
    {
        using var game = Play.AfterTutorial(landscape: landscape);
        var service = FernLoadingService.Instance;
        service.ShowLoading();
        // Shown twice but hidden once below: a single HideLoading has to cancel both requests. It
        // comes after 0.9 seconds, and the further second proves that no overlay turns up late.
        service.ShowLoading();
        game.Wait(0.9);
        service.HideLoading();
        game.Wait(1);
        Assert.Empty(game.FindAll<PleaseWaitOverlay>());

        service.ShowLoading();
        game.AssertShows("PleaseWait_1".Translate());
        game.AssertShows("PleaseWait_2".Translate());
        game.Snapshot(nameof(PleaseWaitOverlay));
        service.HideLoading();
        Assert.Empty(game.FindAll<PleaseWaitOverlay>());
    }

    [Fact]
    public void A_journey_fails_when_the_books_differ_or_a_text_is_missing()
    {
        // Not a using declaration, because Dispose is expected to throw here and is called inside
        // the assertion.
        var cheating = Play.AfterTutorial();
        // Changes the client's money alone, so the server's record no longer agrees with it.
        cheating.User.Money[CurrencyIds.Money]++;
        Assert.Contains("books differ", Assert.Throws<XunitException>(cheating.Dispose).Message);

        using var game = Play.AfterTutorial();
        "no_such_key".Translate();
        // Translate itself does not throw for the unknown key; the failure surfaces at the next
        // step.
        Assert.Contains("no_such_key", Assert.Throws<XunitException>(() => game.Step()).Message);
    }

    /// <summary>
    /// Keeps the recorded calls that appear in the expected list and compares them in order.
    /// Expecting a, b accepts a, x, b, but a call that is missing, repeated or out of place fails:
    /// a, b, a does not pass.
    /// </summary>
    private static void AssertCallsInOrder(Play game, params string[] calls) =>
        Assert.Equal(calls, game.Network.Calls.Where(calls.Contains));
}
