/*
 * Plays through the dwarves' favours, chains of tasks that are paid with goods, waiting, a video
 * or a purchase and have a time limit. Wealthy arranges a player on the server who can afford them
 * and may put him in the middle of a chain; the journey then visits the house and works through
 * its rows. The last digit of a favour's id gives its row: 204 is Entries[3]. Restarts check that
 * progress comes back from the server.
 */
using Fernhollow.Game.Dwarves.Favours;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Game.Trade.Store;
using Fernhollow.Journeys.Services;
using Fernhollow.Model.Dwarves;
using Fernhollow.Server.Core;
using Fernhollow.Server.Dwarves;

namespace Fernhollow.Journeys.Dwarves;

public sealed class FavourJourneys
{
    /// <summary>
    /// Read through the module each time, so a check made after a collection or a restart sees the
    /// favour that is current then.
    /// </summary>
    private static DwarvenFavourResponseData Current => SubModule_DwarfenFavour.Instance.CurrentFavour;

    [Theory, BothLayouts]
    public void A_chain_is_done_with_goods_patience_and_a_video_and_then_the_dwarfs_rest(bool landscape)
    {
        using var game = Play.AfterTutorial(player => Wealthy(player), landscape);
        var house = game.Visit<UIDwarvenFavourHouse>(FeatureType.DwarvenFavour);
        game.Snapshot("UIDwarvenFavourHouse-start");
        game.ClickAndSettle(house.StartButton);
        game.ClickAndSettle(house.Entries[0].CollectButton);
        game.Snapshot(nameof(UIDwarvenFavourHouse));
        game.ClickAndSettle(house.Entries[1].CollectButton);
        Assert.False(house.Entries[2].CollectButton.Active);
        // The third favour is a matter of patience: its button is off, and the single reminder is
        // planned for two hours ahead, give or take five seconds for the clicks before.
        Assert.Equal(7200, new FavourReminder().Plan().Single().Seconds, tolerance: 5);

        // Comes back some 20 seconds early, so that the button has to become active while the
        // screen is open.
        game.Restart(away: TimeSpan.FromHours(2) - TimeSpan.FromSeconds(20));
        // The restart replaces the scene, so the house must be looked up again.
        house = game.Visit<UIDwarvenFavourHouse>(FeatureType.DwarvenFavour);
        game.WaitUntil(() => house.Entries[2].CollectButton.Active);
        game.ClickAndSettle(house.Entries[2].CollectButton);
        game.Click(house.Entries[3].CollectButton);
        game.WatchVideo();
        // The reward of the video arrives later than the click, so the journey waits for the next
        // favour, 105, before it uses row 4.
        game.WaitUntil(() => Current.CurrentId == 105);
        game.ClickAndSettle(house.Entries[4].CollectButton);
        game.ClickAndSettle(house.Entries[5].CollectButton);

        game.AssertShows("All favours done!");
        Assert.Equal((23, false), (Current.MinLevel, house.StartButton.Active));
        Assert.NotNull(Submodule_MonsterPlants.Instance.GetOwnedSingingDwarfById(8));
    }

    [Fact]
    public void An_offer_is_bought_from_its_row_and_a_missing_licence_leads_to_the_store()
    {
        using var game = Play.AfterTutorial(player => Wealthy(player, at: 204));
        var house = game.Visit<UIDwarvenFavourHouse>(FeatureType.DwarvenFavour);
        game.Wait(1);
        game.ClickAndSettle(house.Entries[3].CollectButton);
        // The purchase is noted before the restart, and the row is collected only after it, which
        // shows that the note was kept by the server.
        game.WaitUntil(() => Current.AsyncRequirementsDone);

        game.Restart();
        house = game.Visit<UIDwarvenFavourHouse>(FeatureType.DwarvenFavour);
        game.ClickAndSettle(house.Entries[3].CollectButton);
        game.ClickAndSettle(house.Entries[4].CollectButton);
        // Collecting 204 and 205 moves the chain on to 206.
        Assert.Equal(206, Current.CurrentId);

        game.Restart(player => player.State<FavourState>().CurrentId = 305);
        game.Click(game.Visit<UIDwarvenFavourHouse>(FeatureType.DwarvenFavour).Entries[4].CollectButton);
        game.Screen<UIStore>();
    }

    [Fact]
    public void A_chain_that_runs_out_on_the_open_screen_gives_way_to_its_pause()
    {
        // Replaces the one-day limit set by Wealthy with 30.5 seconds; the wait of 32 below passes
        // it with the screen still open.
        using var game = Play.AfterTutorial(player => Wealthy(player, at: 101).End = player.Now.AddSeconds(30.5));
        var house = game.Visit<UIDwarvenFavourHouse>(FeatureType.DwarvenFavour);
        Assert.True(house.Entries[0].CollectButton.Active);
        game.Wait(32);

        game.AssertShows("wait".Translate(), house);
        // Neither button may be active: the old chain is over and a new one cannot begin during
        // the pause.
        Assert.False(house.Entries[0].CollectButton.Active || house.StartButton.Active);
    }

    /// <summary>
    /// Changes the server's player before play starts and returns the state, so that a caller can
    /// still adjust it. Without a value for at there is no current favour and the house offers its
    /// start button, although the period is filled in all the same.
    /// </summary>
    private static FavourState Wealthy(Player player, int? at = null)
    {
        player.User.Level = 26;
        player.Wallet.Add(CurrencyIds.Money, 10_000);
        Array.ForEach([4, 8, 10], product => player.Stock.Add(product, 40));
        var state = player.State<FavourState>();
        (state.CurrentId, state.Since, state.End) = (at, player.Now, player.Now.AddDays(1));
        return state;
    }
}
