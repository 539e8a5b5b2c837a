/*
 * Plays whole sessions against a test server to check how blockers on garden fields spread, are
 * removed and are paid for. Each journey hands `Play.AfterTutorial` a delegate that prepares the
 * player, mostly one built by `Blocked` or `Infested`, then works the screens and compares fields
 * and balances with what it read after the start. `Blockers` reads the client's fields, so many
 * journeys restart before their last check, which makes the client show what the server has
 * stored.
 */
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Blockers;
using Fernhollow.Game.Garden.Blockers.Screens;
using Fernhollow.Game.Garden.Buffs;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.Premium.Inventory;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Journeys.Premium;
using Fernhollow.Journeys.Services;
using Fernhollow.Journeys.Trade;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Premium;
using Fernhollow.Server.Core;
using Fernhollow.Server.Garden;
using static Fernhollow.Model.Garden.FieldBlockedState;

namespace Fernhollow.Journeys.Garden;

public sealed class BlockerJourneys
{
    /// <summary>
    /// First indexes both the server's plots and the client's fields, so a journey finds a blocker
    /// at First plus its place in the setup list. SpreadSeconds is the time after which aphids have
    /// reached a ripe field next to theirs.
    /// </summary>
    private const int Home = 2000, Tomato = 5, First = 14, SpreadSeconds = 180;

    [Theory, BothLayouts]
    public void A_helper_comes_for_coins_and_is_hurried_for_gems_and_clearing_all_leaves_only_the_tent(bool landscape)
    {
        using var game = Play.AfterTutorial(Blocked(BlockedStump, BlockedStone, BlockedStone, BlockedMole, BlockedTent), landscape);
        // Balances are read here and compared by difference, because the setup adds to whatever
        // the player already has.
        var (stump, coins, gems) = (game.Fields[First], game.Coins, game.Premium);
        game.AskAbout(stump);
        game.Snapshot(nameof(UIEventPopUpFree));
        game.Click("Slow removal");
        game.WaitUntilClosed<UIEventPopUpFree>();
        Assert.Equal(coins - 50, game.Coins);

        game.WaitUntil(() => game.Find<GardenHelper>().IsLeaving, what: "the helper has done his part");
        game.Snapshot("garden-helper");
        game.AskToSkip(stump);
        game.Snapshot(nameof(UISkipEvent));
        game.Click("Skip");
        game.WaitUntilClosed<UISkipEvent>();
        // Working the field plants it, and it turns Dry only if the stump is really gone. The skip
        // has cost one gem.
        game.Work(stump);
        Assert.Equal((FieldState.Dry, gems - 1), (stump.FieldState, game.Premium));

        game.Remove(game.Fields[First + 1], "Remove all");
        game.Wait(2);
        game.Snapshot("garden-helpers");
        game.Wait(20);
        // The skip took 1 gem, the two stones 2 each and the mole 2, so 7 in all. The tent is not
        // covered by the removal and costs nothing.
        Assert.Equal(gems - 1 - (2 * 2) - 2, game.Premium);
        Assert.Empty(game.FindAll<GardenHelper>());
        Assert.Equal([BlockedTent], Blockers(game));
        // The check is repeated after a restart to show that the removals were stored and not just
        // drawn.
        game.Restart();
        Assert.Equal([BlockedTent], Blockers(game));
    }

    [Fact]
    public void A_refused_skip_costs_nothing_and_one_that_gets_cheaper_on_its_way_costs_what_the_server_took()
    {
        using var game = Play.AfterTutorial(Blocked(BlockedMole));
        var gems = game.Premium;
        game.Remove(game.Fields[First], "Slow removal");
        game.AskToSkip(game.Fields[First]);
        // The server refuses the skip before anything is booked, so a client that takes the gem on
        // the click must give it back.
        game.Network.Refuse("api/garden/complete", "no_removal_running");
        game.Click("Skip");
        game.DismissError();
        game.Network.Restore();
        Assert.Equal(gems, game.Premium);

        game.AssertShows("2", game.Find<Button>("Skip"));
        // The button still offers 2 gems, but with 59 seconds left the server takes 1. A client
        // that booked the price on its button would end at gems - 2. The change has to fall
        // between the check of the button and the click.
        game.OnServer(player => player.Garden(Home).Plots[First].Blocker?.RemovedAt = player.Now.AddSeconds(59));
        game.Click("Skip");
        game.WaitUntilClosed<UISkipEvent>();
        Assert.Equal(gems - 1, game.Premium);
    }

    [Theory, BothLayouts]
    public void One_video_sends_all_moles_away_and_the_first_weed_brings_a_free_protection(bool landscape)
    {
        using var game = Play.AfterTutorial(Blocked(BlockedMole, BlockedMole, BlockedWeed), landscape);
        game.AskAbout(game.Fields[First]);
        game.Snapshot($"{nameof(UIEventPopUpFree)}-protection");
        game.Click("Quick removal");
        game.WatchVideo();
        // The video was watched for the mole on field 14, yet the one on 15 must go too, while the
        // weed on 16 stays.
        game.WaitUntil(() => Blockers(game) is [BlockedWeed]);

        var screen = game.AskAbout(game.Fields[First + 2]);
        game.Wait(1.5);
        game.Snapshot($"{nameof(UIEventPopUpFree)}-gift");
        game.ClickText("button_free_summer_storm", screen);
        game.WaitUntil(() => Blockers(game) is []);
        game.Restart();
        Assert.Empty(Blockers(game));
        // Empty fields alone would only prove that the weed was removed, so the protection itself
        // is asked for, after the restart.
        Assert.True(SubModule_Garden.Instance.GetProtectionStatus((int)BlockedWeed));
    }

    [Fact]
    public void Dwarfs_and_customers_leave_with_the_garden_and_return_with_it()
    {
        // The protection is what brings the dwarfs, and its day outlasts the waits below.
        using var game = Play.AfterTutorial(player => player.AddProtection(BlockedWeed, TimeSpan.FromDays(1)));
        game.WaitUntil(() => game.FindAll<BuffDwarf>() is not [] && game.Customers.Count > 0, 60);

        UICity.Open();
        game.Wait(60);
        Assert.Empty(game.Customers);
        // Inactive dwarfs may remain for the return to the garden, so the search includes them and
        // rejects only active ones.
        Assert.DoesNotContain(game.Root.FindAll<BuffDwarf>(includeInactive: true), dwarf => dwarf.Active);

        game.LeaveTown();
        game.WaitUntil(() => game.FindAll<BuffDwarf>() is not [] && game.Customers.Count > 0, 60);
    }

    [Theory, BothLayouts]
    public void A_tent_goes_for_good_with_the_campers_goods_and_with_no_other_purchase(bool landscape)
    {
        using var game = Play.AfterTutorial(Blocked(BlockedTent, BlockedTent), landscape);
        var (coins, gems) = (game.Coins, game.Premium);
        game.Click(game.Fields[First]);
        var screen = game.Screen<UIBlockerOffer>();
        game.Snapshot(nameof(UIBlockerOffer));
        game.Click("Buy", screen);
        game.ClickText("okay", game.Screen<UISimplePopup>());
        game.WaitUntil(() => game.Fields[First].IsFree, 4.5);
        // The tent's offer costs 6 gems and brings 600 coins, besides freeing the field.
        Assert.Equal((coins + 600, gems - 6), (game.Coins, game.Premium));

        game.Click(game.Fields[First + 1]);
        game.Screen<UIBlockerOffer>();
        var other = OfferVerbs.OfferNamed("RainPouch");
        // Another offer is bought directly while the second tent's screen is open. A screen that
        // took any purchase for its own would start clearing field 15.
        PaymentManager.Instance.BuyPremiumOffer(other.Id, CurrencyIds.Premium, other.FirstTier);
        game.Screen<UISimplePopup>();
        Assert.False(game.Fields[First + 1].IsEventClearing);
        game.Restart();
        Assert.Equal([BlockedTent], Blockers(game));
    }

    [Theory, BothLayouts]
    public void Aphids_spread_and_stop_the_harvest_until_a_protection_is_used_from_the_garden_list(bool landscape)
    {
        // Ripe tomatoes stand on fields 14, 15 and 20, and the aphids start on 14.
        using var game = Play.AfterTutorial(Infested(First + 1, First + 6), landscape);
        game.Wait(SpreadSeconds);
        Assert.Equal([First, First + 1], FieldManager.GetAphidFieldIds());
        // Field 20 is harvested and so drops out of the Finished list. Field 15 is worked as well
        // but stays ripe, because the aphids have reached it.
        game.Work(game.Fields[First + 6], game.Fields[First + 1]);
        Assert.Equal([First, First + 1], game.Fields.Where(each => each.FieldState == FieldState.Finished).Select(each => each.FieldId));

        game.Click("Buy", game.AskAbout(game.Fields[First]));
        // This button puts the protection into the inventory unused, so the aphids stay until it
        // is used from the garden list further down.
        game.ClickText("Button_Inventory_BoughtSelection", game.Screen<UIBoughtSelection>());
        game.Wait(1);
        game.Snapshot($"{nameof(UIEventPopUpFree)}-tiers");
        game.Click("Close", game.Screen<UIEventPopUpFree>());
        game.WaitUntilClosed<UIEventPopUpFree>();

        GardenManager.Instance.OpenGardenSelection(GardenType.Normal);
        var list = game.Screen<UIGardenSelection>();
        var row = game.Find<BuffEntry>("Buff 1002");
        game.ClickText("BuffEntry_Inventory", row);
        game.ClickText("AmountButtons_AddAll", game.Screen<UIInventoryItem>());
        game.ClickText("Button_Inventory_Use");
        // A day's protection is shown two seconds in. The text is exact to the second, so a
        // further wait before this check would change it.
        game.AssertShows("23h 59m 58s", row);
        game.Snapshot(nameof(BuffEntry));
        game.Click("Close", list);
        // Waiting for the first dwarf's full opacity keeps a half-faded one out of the picture.
        game.WaitUntil(() => Blockers(game) is [] && game.FindAll<BuffDwarf>() is [{ Alpha: 1 }, ..]);
        game.Wait(3);
        game.Snapshot("garden-protected");
        game.Restart();
        Assert.Empty(Blockers(game));
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void A_tent_that_was_paid_for_with_money_goes_whatever_happens_next(bool killed, bool booked)
    {
        // Moves payment package 101 from its present offer to the tent, which is then sold for
        // money. The present holder is looked up before the tent gets the package: afterwards the
        // filter would match two offers, and SelectToken throws on more than one match.
        using var game = Play.AfterTutorial(Blocked(BlockedTent), data: data => data.With("premium/Offers", offers =>
        {
            const int Package = 101;
            var pass = offers.SelectToken($"$[?(@.PaymentPackage == {Package})]");
            pass?["PaymentPackage"] = null;
            pass?["Category"] = (int)ShopCategory.FreeOffer;
            offers.SelectToken("$[?(@.Name == 'Tent')]")?["PaymentPackage"] = Package;
        }));
        var coins = game.Coins;
        game.AllowErrors("not_available");
        game.Click(game.Fields[First]);
        game.Click("Buy", game.Screen<UIBlockerOffer>());
        game.Network.Refuse(ApiCalls_Premium.BlockerPayment.Path, "not_available");
        game.PayInStore();
        if (killed)
        {
            // With booked set, the game runs a second longer, which gives the purchase time to be
            // booked before the kill. The refusal is lifted only in this branch, so without a kill
            // the tent must go with no Restore.
            game.Wait(booked ? 1 : 0);
            game.Kill();
            game.Network.Restore();
            game.Start();
        }

        // A purchase that was booked before the kill shows no reward after the new start. In the
        // other cases the reward comes up and has to be sat through.
        if (!killed || !booked)
        {
            game.SitThroughReward();
        }

        game.WaitUntil(() => game.Fields[First].IsFree);
        game.Restart();
        Assert.Equal((coins + 600, 0), (game.Coins, Blockers(game).Count));
    }

    [Fact]
    public void Without_adverts_gems_send_all_moles_away()
    {
        using var game = Play.AfterTutorial(Blocked(BlockedMole, BlockedMole));
        var gems = game.Premium;
        // With adverts off, the quick removal that a video paid for above costs gems instead: 2
        // for each mole, 4 in all.
        GameManager.AdService.AdsDisabled = true;
        game.Remove(game.Fields[First], "Quick removal");
        game.WaitUntil(() => Blockers(game) is []);
        Assert.Equal(gems - (2 * 2), game.Premium);
    }

    [Fact]
    public void A_blockers_screen_closes_when_a_protection_bought_there_takes_the_blocker_away()
    {
        using var game = Play.AfterTutorial(Blocked(BlockedMole));
        game.Click("Buy", game.AskAbout(game.Fields[First]));
        // Unlike the inventory button, this one uses the protection at once, so the mole vanishes
        // beneath its own open screen.
        game.ClickText("Button_Use_BoughtSelection", game.Screen<UIBoughtSelection>());
        game.WaitUntilClosed<UIEventPopUpFree>();
        game.WaitUntil(() => Blockers(game) is []);
    }

    [Theory]
    [InlineData("waits", new[] { 0, First })]
    [InlineData("removes them", new int[0])]
    [InlineData("leaves", new[] { First })]
    public void Aphids_without_a_neighbour_fly_further_only_while_they_are_there_and_shown(string player, int[] infested)
    {
        using var game = Play.AfterTutorial(Infested(0));
        // The only other crop is on field 0, not next to 14. A neighbour would have aphids by now,
        // but two seconds past that time these are still on 14 alone.
        game.Wait(SpreadSeconds + 2);
        Assert.Equal([First], FieldManager.GetAphidFieldIds());
        if (player == "removes them")
        {
            game.PayRemoval(game.Fields[First], CurrencyIds.Premium);
        }
        else if (player == "leaves")
        {
            UICity.Open();
        }

        // In these 20 seconds the aphids reach field 0 if the player just waits, giving 0 and 14.
        // Paid removal leaves none, and with the town open in front of the garden they stay on 14.
        game.Wait(20);
        game.Restart();
        Assert.Equal(infested, FieldManager.GetAphidFieldIds());
    }

    [Fact]
    public void A_crop_that_is_rid_of_its_aphids_while_the_game_is_minimised_ripens_when_the_server_says()
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.Garden(Home).Plots[First].Crop = new Crop { ProductId = Tomato, PlantedAt = player.Now, RipeAt = player.Now.AddHours(1) };
            Blocked(BlockedAphids)(player);
        });
        game.PayRemoval(game.Fields[First], CurrencyIds.Money);
        // The removal paid for in coins takes time, and it ends during these ten minutes.
        game.Minimise(TimeSpan.FromMinutes(10));
        game.Wait(1);
        var ripeAt = game.OnServer(player =>
        {
            // The server's garden is brought up to the present first, so that RipeAt takes account
            // of the removal that has ended meanwhile. A missing crop yields the default date,
            // which fails the comparison.
            player.Garden(Home).AdvanceTo(player.Now);
            return player.Garden(Home).Plots[First].Crop?.RipeAt ?? default;
        });
        Assert.Equal(ripeAt, game.Fields[First].GetEndTime(), TimeSpan.FromSeconds(3));
    }

    /// <summary>
    /// Lists the kinds in field order, so expected lists follow the order of the setup. A field
    /// whose removal is still running counts as blocked until it is free.
    /// </summary>
    private static List<FieldBlockedState> Blockers(Play game) =>
        [.. game.Fields.Where(each => !each.IsFree).Select(each => each.FieldBlockedState)];

    /// <summary>
    /// Returns the setup as a delegate, which the start of a journey or another setup can run. The
    /// kinds go on consecutive plots from First: mole, mole, weed lands on 14, 15 and 16. The coins
    /// and gems are there to pay for removals.
    /// </summary>
    private static Action<Player> Blocked(params FieldBlockedState[] kinds) => player =>
    {
        player.User.Level = 20;
        player.Wallet.Add(CurrencyIds.Money, 1000);
        player.Wallet.Add(CurrencyIds.Premium, 50);
        foreach (var (index, kind) in kinds.Index())
        {
            player.Garden(Home).Plots[First + index].Block(kind, player.Now, key: 1);
        }
    };

    /// <summary>Aphids on a ripe tomato, and more ripe tomatoes for them to reach.</summary>
    private static Action<Player> Infested(params int[] others) => player =>
    {
        // First is appended so that the aphids' own field has a crop too. RipeAt is the present
        // moment, so the tomatoes are ripe from the start.
        foreach (var id in others.Append(First))
        {
            player.Garden(Home).Plots[id].Crop = new Crop { ProductId = Tomato, RipeAt = player.Now };
        }

        player.Stock.Add(Tomato, 1);
        Blocked(BlockedAphids)(player);
    };
}
