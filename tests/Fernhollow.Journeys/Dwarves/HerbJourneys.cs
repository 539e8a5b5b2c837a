/*
 * Plays through what herbs have in common with other plants, clicking in a running game and
 * comparing its amounts with sums worked out from the arranged start. The garden journeys begin
 * with InHerbGarden, which prepares the player, clears the plots and walks into the herb garden;
 * the medicine and market journeys begin at Play.AfterTutorial and open the healer's houses
 * themselves. Several journeys restart the game before a check, so that the check looks at state
 * that was loaded anew. Storage steps go through OpenStorage and Discard, and amounts are read
 * from the healer module.
 */
using Fernhollow.Engine.Drawing;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Dwarves.Healer;
using Fernhollow.Game.Dwarves.Healer.Hospital;
using Fernhollow.Game.Dwarves.Healer.Pharmacy;
using Fernhollow.Game.Garden.Blockers.Screens;
using Fernhollow.Game.Garden.Boost;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.Trade.Market;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Journeys.Community;
using Fernhollow.Journeys.Garden;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Journeys.Services;
using Fernhollow.Journeys.Trade;
using Fernhollow.Model.Trade;
using Fernhollow.Server.Core;
using Fernhollow.Server.Dwarves;
using Fernhollow.Server.Garden;
using static Fernhollow.Journeys.Dwarves.HealerVerbs;
using static Fernhollow.Model.Garden.FieldBlockedState;

namespace Fernhollow.Journeys.Dwarves;

/// <summary>What herbs share with other plants: blockers, boost fields, the storage and the market.</summary>
public sealed class HerbJourneys
{
    /// <summary>
    /// Index of the first arranged plot. It addresses both the server's plots and the game's
    /// fields, so the two must be numbered alike.
    /// </summary>
    private const int First = 14, DunesGarden = 2100;

    /// <summary>
    /// Looked up on each use instead of being kept in a variable, so a check after a restart asks
    /// the instance that is current then.
    /// </summary>
    private static Submodule_DwarfHealer Healer => Submodule_DwarfHealer.Instance;

    /// <summary>
    /// Takes each blocker away by a different route: the stump by a slow removal that is then
    /// skipped, the mole by a video, both stones with one "Remove all", and the tent by buying its
    /// offer.
    /// </summary>
    [Fact]
    public void Blockers_go_for_coins_a_skip_a_video_and_all_at_once_and_a_tent_for_its_offer()
    {
        using var game = InHerbGarden(player =>
        {
            player.AddGarden(DunesGarden);
            // The position in this array decides the plot: stump 14, mole 15, stones 16 and 17,
            // tent 18. The clicks below rely on that order.
            foreach (var (index, kind) in new[] { BlockedStump, BlockedMole, BlockedStone, BlockedStone, BlockedTent }.Index())
            {
                player.Garden(HerbGarden).Plots[First + index].Block(kind, player.Now, key: 1);
            }
        });
        var coins = game.Coins;
        var gems = game.Premium;
        game.Remove(game.Fields[First], "Slow removal");
        game.Settle();

        // The garden that was shown before must have no say.
        game.Restart();
        game.EnterGarden(DunesGarden);
        game.EnterHerbGarden();
        game.AskToSkip(game.Fields[First]);
        game.Click("Skip");
        game.WaitUntilClosed<UISkipEvent>();
        game.Click("Quick removal", game.AskAbout(game.Fields[First + 1]));
        game.WatchVideo();
        game.WaitUntil(() => game.Fields[First + 1].IsFree);
        // Only the stone on 16 is clicked. The one on 17 has no step of its own, so the later wait
        // for all fields to be free also proves that this button took both.
        game.Remove(game.Fields[First + 2], "Remove all");
        game.Wait(22);
        game.Click(game.Fields[First + 4]);
        var camper = game.Screen<UIBlockerOffer>();
        game.Snapshot("UIBlockerOffer-herbs");
        Assert.DoesNotContain(game.FindAll<Image>(camper), image => image.Sprite == SpriteService.DefaultSprite);
        game.Click("Buy", camper);
        game.ClickText("okay", game.Screen<UISimplePopup>());
        game.WaitUntil(() => game.Fields.All(field => field.IsFree));
        // Net effect of the whole journey: 550 coins more and 11 gems fewer than at the start.
        // Both balances were read before the first removal, so no cost escapes the sum.
        Assert.Equal((coins - 50 + 600, gems - 1 - (2 * 2) - 6), (game.Coins, game.Premium));

        // Looks once more after a restart, since fields could be free on the screen without having
        // been saved so.
        game.Restart();
        game.EnterHerbGarden();
        Assert.DoesNotContain(game.Fields, field => !field.IsFree);
    }

    [Fact]
    public void Aphids_spread_among_herbs_which_are_harvested_once_they_are_gone()
    {
        using var game = InHerbGarden(player =>
        {
            // Two ripe chamomiles stand on 14 and 15, but only 14 has aphids. Finding both
            // infested later therefore shows that they spread.
            var plots = player.Garden(HerbGarden).Plots;
            Array.ForEach([First, First + 1], id => plots[id].Crop = new Crop { ProductId = Chamomile, RipeAt = player.Now });
            plots[First].Block(BlockedAphids, player.Now);
        });
        game.Wait(182);
        game.Restart();
        game.EnterHerbGarden();
        Assert.Equal([First, First + 1], FieldManager.GetAphidFieldIds());

        // Removal is paid on field 14 alone, yet the wait that follows needs every field to be
        // free, 15 included.
        game.PayRemoval(game.Fields[First], CurrencyIds.Premium);
        game.WaitUntil(() => game.Fields.All(field => field.IsFree), 60);
        game.Work(game.Fields[First], game.Fields[First + 1]);
        // Sends the harvest before the amount is checked. Each of the two plants has to yield one
        // chamomile.
        game.SendBatch();
        Assert.Equal(2, Healer.HerbAmount(Chamomile));
    }

    /// <summary>
    /// With a capacity of C the chamomile goes from C - 2 to C by the boosted harvest, to C + 1
    /// after the upgrade, and to C - 24 once 25 are discarded.
    /// </summary>
    [Theory, BothLayouts]
    public void A_boost_field_yields_two_and_a_full_storage_is_enlarged_and_thinned_out(bool landscape)
    {
        using var game = InHerbGarden(
            player =>
            {
                player.User.BoostFields = 1;
                // Leaves room for exactly two, so that the double yield of the boosted field 0
                // fills the storage and field 1 finds no room.
                player.Herbs.Add(Chamomile, player.Herbs.Room(Chamomile) - 2);
            },
            landscape);
        var held = Healer.HerbAmount(Chamomile);
        game.Click(MainUI.Instance.BoostFieldsButton);
        game.Click(game.Fields[0]);
        game.ClickText("boostField_yes", BoostFieldsUI.Instance);
        game.WaitUntil(() => !BoostFieldsUI.Instance.Active);
        // A click on the row picks chamomile as the crop, which is then planted on fields 0 and 1.
        game.Click(OpenStorage(game));
        game.WaitUntilClosed<UIProductSelection>();
        game.Work(game.Fields[..2]);

        game.Restart(away: TimeSpan.FromMinutes(20));
        game.EnterHerbGarden();
        // Both fields are worked, but the total may rise by 2 only: field 0 is boosted and gives
        // two, while field 1 must keep its plant because the storage is full.
        game.Work(game.Fields[..2]);
        Assert.Equal(held + 2, Healer.HerbAmount(Chamomile));
        game.AssertShows("Discard", game.Find<StorageNote>());
        game.Snapshot("HerbGarden-full");
        game.Click(game.Find<StorageNote>().UpgradeButton);
        game.Click(game.Screen<UIStorageUpgrade>().BuyButton);
        game.WaitUntilClosed<UIStorageUpgrade>();
        game.Wait(4);
        // Field 1 still bears its plant from the refused harvest. With the larger storage it now
        // adds the third chamomile.
        game.Work(game.Fields[1]);

        var row = OpenStorage(game);
        game.Snapshot("UIProductSelection-herbs");
        Discard(game, row.DeleteButton, 25);
        Assert.Equal((held + 3 - 25, 2), (Healer.HerbAmount(Chamomile), Healer.UserHerbs[Chamomile].Level));
    }

    [Fact]
    public void Medicine_is_thrown_away_from_the_ward()
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.OpenHealerHouses();
            player.Medicine.Add(Salve, 5);
        });
        game.Click(game.Visit<UIHealerHouse>(FeatureType.DwarfHealer).MedicineButton);
        var row = game.Find<MedicineEntry>(entry => entry.MedicineId == Salve, game.Screen<UIMedicineSelection>());
        // Five salves were arranged, so throwing away 3 must leave the 2 that the row shows.
        Discard(game, row.DeleteButton, 3);
        game.AssertShows("2/5", row);
    }

    [Theory, BothLayouts]
    public void Herbs_are_offered_sold_withdrawn_and_bought_on_the_market(bool landscape)
    {
        using var game = Play.AfterTutorial(Herbalist, landscape);
        var bob = game.TradingFriend("Bob");
        var coins = game.Coins;
        // Aloe as a herb and this ordinary product share the id 1. The stock is noted so that the
        // last check can show that trading the herb leaves the product alone.
        var carrots = game.Stock(Aloe);
        bob.Arrange(Herbalist);
        var market = game.OpenMarket(UIMarket.CreateTab);
        var form = market.CreateOfferData;
        game.Click(form.ProductButton);
        var picker = game.Screen<UIProductSelection>();
        game.Click(picker.DropDownMenu.ExpandButton);
        game.Click("ProductSelection_Herbs".Translate(), picker.DropDownMenu);
        game.Click(game.Find<ProductCell>(cell => cell.GetProductInformation()?.Id == Aloe, picker));
        game.WaitUntilClosed<UIProductSelection>();
        game.Type(form.Amount.InputField, "20");
        game.Type(form.Price.InputField, "40");
        game.Snapshot("UIMarket-herbs");
        game.ClickAndSettle(form.Send);
        // Offered herbs leave the free amount at once and are counted as locked: 50 become 30 free
        // and 20 locked.
        Assert.Equal((30, 20), (Healer.HerbAmount(Aloe), Healer.UserHerbs[Aloe].Locked));
        game.CloseDialog(market);

        // Bob acts by calling the server directly, without a game of his own. He takes 8 of the
        // 20, then offers 5 of his own aloe at the same price of 40.
        bob.Call(ApiCalls_Market.Buy, new(Assert.Single(bob.Call(ApiCalls_Market.Newest).Entries).Id, 8));
        bob.Call(ApiCalls_Market.Add, MarketAddData.Of(new(MarketItemType.Herb, Aloe), 5, 40));
        game.Restart();
        game.WaitForPoll();
        game.CompareBooks();
        market = game.OpenMarket(UIMarket.OwnTab);
        // Withdrawing the offer has to give back the 12 that Bob left, which brings the free
        // amount from 30 to 42.
        game.Click(Assert.Single(market.MyOffers.Rows).RemoveButton);
        game.Agree();
        game.ChooseTab(market.TabSystem, UIMarket.SearchTab);
        game.BuyFrom(Assert.Single(market.Offers.Rows), 5);
        game.Snapshot("UIMarketOfferBought-herbs");
        game.WaitForPoll();
        // 42 and the 5 bought from Bob make 47, the same as 50 - 8 + 5. Selling 8 and buying 5 at
        // 40 brings 120 coins, which less the 80 leaves 40 more than at the start.
        Assert.Equal((50 - 8 + 5, coins - 80 + ((8 - 5) * 40), carrots), (Healer.HerbAmount(Aloe), game.Coins, game.Stock(Aloe)));

        // Arranges both traders, so Bob too has aloe to offer and the healer's houses open.
        static void Herbalist(Player player)
        {
            MarketVerbs.Trader(player);
            player.OpenHealerHouses();
            player.Herbs.Add(Aloe, 50);
        }
    }

    /// <summary>
    /// The order matters: the plots are unblocked before arrange runs, so the blockers a journey
    /// sets up stay in place. The caller owns the returned game and disposes of it.
    /// </summary>
    private static Play InHerbGarden(Action<Player> arrange, bool landscape = true)
    {
        var game = Play.AfterTutorial(
            player =>
            {
                player.OpenHealerHouses();
                player.AddGarden(HerbGarden);
                player.Garden(HerbGarden).Plots.ToList().ForEach(plot => plot.Unblock(player.Now));
                arrange(player);
            },
            landscape);
        game.EnterHerbGarden();
        return game;
    }

    /// <returns>The row of the chamomile.</returns>
    private static OneLineButton OpenStorage(Play game)
    {
        // Unlocks the storage in the running game before its button is clicked. The selection
        // stays open on return, so the caller may click the row or use its delete button.
        FeatureManager.Instance.AddFeatureUnlock(FeatureType.Storage);
        game.Click(MainUI.Instance.StorageButton);
        return game.Find<OneLineButton>(row => row.GetProductInformation()?.Id == Chamomile, game.Screen<UIProductSelection>());
    }

    /// <summary>
    /// Serves herbs and medicine alike, as both delete buttons lead to the same dialog. It returns
    /// only when that has closed, so the caller can check amounts straight away.
    /// </summary>
    private static void Discard(Play game, Node button, int amount)
    {
        game.Click(button);
        var discard = game.Screen<UIDeleteProducts>();
        game.Type(discard.InputField, $"{amount}");
        game.Click(discard.DeleteButton);
        game.WaitUntilClosed<UIDeleteProducts>();
    }
}
