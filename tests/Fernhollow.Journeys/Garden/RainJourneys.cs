/*
 * Plays the summer storm through the client and its test server: buying it, its rising price, its
 * upgrade, and the ways in which rain may end early or a purchase may fail. Start and Arrange
 * prepare crops that need an hour, so a journey can read the remaining time before a storm, read
 * it again afterwards and take the difference as what the storm saved. The network of the fixture
 * lets a journey refuse a call, answer it with a fault or look through the calls made.
 */
using System.Net;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Garden.Blockers;
using Fernhollow.Game.Garden.Rain;
using Fernhollow.Journeys.Community;
using Fernhollow.Model.Garden;
using Fernhollow.Server.Core;
using Fernhollow.Server.Garden;

namespace Fernhollow.Journeys.Garden;

public sealed class RainJourneys
{
    private const int Home = 2000, Annex = 2001, Tomato = 5, Hour = 3600, Cut = 600;
    private const string ForCoins = "Storm for rainbow coins";

    [Theory, BothLayouts]
    public void A_storm_waters_and_hastens_the_crops_and_gets_dearer_and_an_upgrade_cuts_more(bool landscape)
    {
        using var game = Start(landscape);
        var coins = game.Coins;
        game.OpenRainbow();
        game.Snapshot(nameof(UIRainbow));
        game.Click(ForCoins);
        game.WaitUntilClosed<UIRainbow>();
        // Read before the rain is credited to the fields; a later reading would hide the cut. The
        // difference checked below is the 600 seconds of the storm plus the few seconds played
        // meanwhile, hence up to 610.
        var left = game.Fields[0].GetRemainingProductionTime();
        game.Wait(2.5);
        game.Snapshot("garden-rain");
        Assert.Equal((FieldState.Watered, 10), (game.Fields[0].FieldState, game.FindAll<Puddle>().Count));

        game.WaitUntil(() => EventManager.EventAllowed, 3);
        game.Wait(1);
        game.Snapshot("garden-rainbow");
        Assert.InRange(left - game.Fields[0].GetRemainingProductionTime(), Cut, Cut + 10);

        var screen = game.OpenRainbow();
        game.AssertShows("2", game.Find<Button>(ForCoins));
        game.Click("Upgrade");
        game.AssertShows("-20m", screen);
        // The storm took one of the ten rainbow coins and the upgrade 800 ordinary coins, so the
        // two wallets tell the purchases apart.
        Assert.Equal((coins - 800, 9), (game.Coins, game.User.Money[CurrencyIds.RainbowCoins]));

        game.Step(TimeSpan.FromDays(1));
        game.AssertShows("1", game.Find<Button>(ForCoins));

        game.Restart(player => player.User.SummerStormLevel = player.Config.SummerStormLevels.Count);
        game.OpenRainbow();
        game.Snapshot($"{nameof(UIRainbow)}-highest");
        Assert.False(game.CanClick(game.Find<Button>("Upgrade")));
    }

    [Fact]
    public void A_refused_storm_can_be_bought_again_and_a_click_a_pause_or_leaving_ends_the_rain_without_loss()
    {
        using var game = Start(landscape: true);
        game.OpenRainbow();
        game.Network.Refuse("api/garden/summerstorm", "not_available");
        game.Click(ForCoins);
        game.DismissError();
        game.Network.Restore();
        var left = game.Fields[0].GetRemainingProductionTime();
        game.Click(ForCoins);
        game.WaitUntilClosed<UIRainbow>();
        game.Click(game.Fields[0]);
        game.WaitUntil(() => EventManager.EventAllowed, 1);

        game.BuyStorm(ForCoins);
        game.Minimise(TimeSpan.FromSeconds(10));
        Assert.True(EventManager.EventAllowed);

        game.BuyStorm(ForCoins);
        game.EnterGarden(Annex);
        Assert.True(EventManager.EventAllowed);
        game.EnterGarden(Home);
        // Three storms went through at 600 seconds each and ten seconds passed minimised, which
        // gives the lower bound of 1,810; 15 seconds are left for the rest of the play. The crop
        // needs 3,600, so it cannot ripen on the way and cut the difference short.
        Assert.InRange(left - game.Fields[0].GetRemainingProductionTime(), (3 * Cut) + 10, (3 * Cut) + 25);
    }

    [Theory, BothLayouts]
    public void A_storm_over_an_empty_bed_is_called_only_on_purpose(bool landscape)
    {
        // Start would plant crops, and the question under test is asked over an empty bed, so the
        // feature is unlocked by hand here.
        using var game = Play.AfterTutorial(player => player.Unlock(FeatureType.Summerrain), landscape);
        FeatureManager.Instance.AddFeatureUnlock(FeatureType.Summerrain);
        var screen = game.OpenRainbow();
        game.Click(ForCoins, screen);
        game.Wait(0.5);
        game.Snapshot($"{nameof(UIRainbow)}-empty-bed");
        game.Decline();
        Assert.DoesNotContain(game.Network.Calls, call => call.Contains("api/garden/summerstorm"));

        game.Click(ForCoins, screen);
        game.Agree();
        game.WaitUntilClosed<UIRainbow>();
        Assert.Contains(game.Network.Calls, call => call.Contains("api/garden/summerstorm"));
    }

    [Fact]
    public void A_server_fault_leads_back_to_the_garden()
    {
        using var game = Start(landscape: true);
        game.Network.Answer("api/garden/summerstorm", HttpStatusCode.InternalServerError);
        game.OpenRainbow();
        game.Click(ForCoins);
        game.Click("Restart", game.Screen<UINeedReload>());
        game.WaitForReload();
        Assert.Equal(10, game.User.Money[CurrencyIds.RainbowCoins]);
    }

    private static Play Start(bool landscape)
    {
        var game = Play.AfterTutorial(Arrange, landscape);
        // The unlock is made twice, for the server's player and in the running client, so that the
        // one grants the storm which the other offers.
        game.OnServer(player => player.Unlock(FeatureType.Summerrain));
        FeatureManager.Instance.AddFeatureUnlock(FeatureType.Summerrain);
        return game;
    }

    /// <summary>Two rows of slow, dry crops, and the free storms used up.</summary>
    private static void Arrange(Player player)
    {
        player.User.Level = 10;
        // With the count of storms at the free allowance the next one has to be paid for.
        player.User.Statistics[nameof(StatisticsType.summerstorm)] = player.Config.FreeSummerStorms;
        player.Wallet.Add(CurrencyIds.Money, 5000);
        player.Wallet.Add(CurrencyIds.RainbowCoins, 10);
        player.AddGarden(Annex);
        foreach (var plot in player.Garden(Home).Plots[..12])
        {
            plot.Crop = new Crop { ProductId = Tomato, PlantedAt = player.Now, RipeAt = player.Now.AddSeconds(Hour) };
        }
    }
}
