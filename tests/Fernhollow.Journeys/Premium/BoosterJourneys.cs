/*
 * Opens boosters from the shop and from the inventory and checks the chances shown, the cards
 * revealed and the way waiting boosters follow one another. For one booster, OpenChest waits for
 * the hint and clicks the chest, Skip cuts the reveal short, and a click on the button that then
 * appears leads to the next booster or closes the screen. These steps depend on that order. Where
 * a test needs unusual prizes, it rewrites the offer data before the game starts.
 */
using Fernhollow.Engine.Layout;
using Fernhollow.Game.Premium.Boosters;
using Fernhollow.Game.Premium.Inventory;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Journeys.Quests;
using Fernhollow.Journeys.Services;
using Fernhollow.Model.Premium;
using Fernhollow.Server.Premium;

using static Fernhollow.Journeys.Premium.OfferVerbs;

namespace Fernhollow.Journeys.Premium;

public sealed class BoosterJourneys
{
    [Theory, BothLayouts]
    public void The_free_booster_shows_its_chances_then_its_cards_and_stands_in_the_log(bool landscape)
    {
        using var game = Play.AfterTutorial(player => player.StandAt(7), landscape);
        game.OpenShop(UIPremiumShop.BoosterTab);
        game.Click(game.Entry("FreeBooster").InfoButton);
        var information = game.Screen<UIDecorationBoosterInformation>();
        game.AssertShows("1 - 4 cards");
        game.Click("18%", information);
        game.AssertShows("Bronze Card");
        game.Snapshot(nameof(UIDecorationBoosterInformation));
        game.Click("Close", information);
        game.WaitUntilClosed<UIDecorationBoosterInformation>();

        game.Click(game.Entry("FreeBooster").BuyButton);
        OpenChest(game, $"{nameof(UIOpenBooster)}-chest");
        // The reveal is played out here instead of being skipped. The picture is taken 3.6 seconds
        // in, and the close button marks the end.
        game.Wait(3.6);
        game.Snapshot($"{nameof(UIOpenBooster)}-reveal");
        game.WaitUntil(() => game.Shows("OpenBooster_Close".Translate()));
        Assert.Equal(4, game.FindAll<BoosterCard>().Count);
        // The currency card has to come last, after the other three cards.
        Assert.Equal(BoosterCardCategory.Currency, game.FindAll<BoosterCard>()[^1].Card.CardCategory);
        game.ClickText("OpenBooster_Close");
        game.WaitUntilClosed<UIOpenBooster>();
        game.Click("Close", game.Screen<UIPremiumShop>());
        game.WaitUntilClosed<UIPremiumShop>();

        game.OpenSettings();
        game.ClickText("Settings_Boosterlog");
        var log = game.Screen<UIBoosterLog>();
        game.Click(game.Find<BoosterLogEntry>().OpenButton);
        // The log entry names the 60 coins of the free booster, the same amount that two boosters
        // double to 120 in the inventory test.
        game.AssertShows("60", log);
        game.Wait(0.5);
        game.Snapshot(nameof(UIBoosterLog));
    }

    [Theory, BothLayouts]
    public void Three_boosters_open_one_after_another(bool landscape)
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.StandAt(7);
            player.User.Money[CurrencyIds.Premium] = 48;
        }, landscape);
        game.OpenShop(UIPremiumShop.BoosterTab);
        game.Click(game.Entry("GoldBoosterTriple").BuyButton);

        // The list holds the button expected after each of the three boosters: the first two offer
        // a next one, the last only a close. A booster too few or too many leaves Skip waiting for
        // a button that does not come.
        foreach (var button in new[] { "OpenBooster_NextBooster", "OpenBooster_NextBooster", "OpenBooster_Close" })
        {
            OpenChest(game);
            Skip(game, button);
            game.Snapshot(nameof(UIOpenBooster));
            game.ClickText(button);
        }

        game.WaitUntilClosed<UIOpenBooster>();
        BoosterScreens.OpenInformation(OfferNamed("ResearchBooster"));
        game.AssertShows("1 Bronze Card for sure", game.Screen<UIBoosterInfo>());
        game.Snapshot(nameof(UIBoosterInfo));
    }

    [Fact]
    public void The_next_booster_of_the_inventory_is_credited_and_its_many_cards_get_cells_of_their_own()
    {
        // Two free boosters are stored, and the first product of the offer is raised to 15 cards.
        // A path that matches nothing is passed over without an error, but the count of 16 below
        // would then fail.
        using var game = Play.AfterTutorial(
            player => player.Offers.AddToInventory(player.Data.Offers.Values.Single(offer => offer.Name == "FreeBooster").Id, 2),
            data: data => data.With("premium/Offers", offers =>
                offers.SelectToken("$[?(@.Name == 'FreeBooster')].Products[0].Amount")?.Replace(15)));
        var coins = game.Coins;
        game.OpenShop(UIPremiumShop.BoosterTab);
        game.Click(game.Entry("FreeBooster").BuyButton);
        OpenChest(game);
        Skip(game, "OpenBooster_NextBooster");
        game.ClickText("OpenBooster_NextBooster");
        OpenChest(game);
        Skip(game, "OpenBooster_Close");

        // Both boosters must be credited, 60 coins apiece. The balance was read before the first
        // was opened.
        Assert.Equal(coins + 120, game.Coins);
        Assert.False(game.Shows("OpenBooster_NextBooster".Translate()));
        // Fifteen cards and the currency card make 16. Cards lying on top of each other share a
        // position and count once, so an overlap lowers the number.
        Assert.Equal(16, game.FindAll<BoosterCard>().DistinctBy(card => card.Position).Count());
        // The scroll range must exceed the height of a card, so that rows beyond the visible area
        // can be reached.
        Assert.True(game.Screen<UIOpenBooster>().Find<ScrollView>()?.Range > BoosterCard.CardHeight);
    }

    [Fact]
    public void Two_boosters_that_are_used_back_to_back_are_both_shown_on_large_cards()
    {
        using var game = Play.AfterTutorial(
            player => player.Offers.AddToInventory(player.Data.Offers.Values.Single(offer => offer.Name == "FreeBooster").Id, 2));
        // Both boosters are used before the first chest is touched, so the second has to wait its
        // turn instead of replacing the first.
        SubModule_Inventory.Instance.Use(InventoryItemType.Offer, OfferNamed("FreeBooster").Id, 1);
        SubModule_Inventory.Instance.Use(InventoryItemType.Offer, OfferNamed("FreeBooster").Id, 1);

        foreach (var button in new[] { "OpenBooster_NextBooster", "OpenBooster_Close" })
        {
            OpenChest(game);
            Skip(game, button);
            Assert.All(game.FindAll<BoosterCard>(), card => Assert.True(card.Scale.X > 1.5f));
            game.ClickText(button);
        }

        game.WaitUntilClosed<UIOpenBooster>();
    }

    [Fact]
    public void A_prize_that_has_no_picture_leaves_no_cell_with_another()
    {
        // The second product becomes a BoostField, the prize without a picture whose chance is
        // clicked below.
        using var game = Play.AfterTutorial(player => player.StandAt(7), data: data => data.With("premium/Offers", offers =>
            offers.SelectToken("$[?(@.Name == 'WoodBooster')].Products[1].Type")?.Replace("BoostField")));
        game.OpenShop(UIPremiumShop.BoosterTab);
        game.Click(game.Entry("WoodBooster").InfoButton);
        var information = game.Screen<UIDecorationBoosterInformation>();
        game.AssertShows("Common Card", information);

        game.Click("50%", information);

        // Single also fails when the grid is missing or doubled, so an empty result can only come
        // from the one grid shown.
        Assert.Empty(information.FindAll<Grid>().Single().Children);
    }

    /// <summary>
    /// The hint shows that the chest can be clicked. Without a picture name no snapshot is taken,
    /// which suits callers that only need to get past the chest.
    /// </summary>
    internal static void OpenChest(Play game, string? picture = null)
    {
        game.WaitUntil(() => game.Shows("OpenBooster_Hint".Translate()));
        if (picture is not null)
        {
            game.Snapshot(picture);
        }

        game.Click("Chest", game.Screen<UIOpenBooster>());
    }

    /// <summary>
    /// Takes the translation key of the button that should end the reveal. Waiting for that button
    /// confirms whether another booster follows, and lets the caller click it at once.
    /// </summary>
    private static void Skip(Play game, string buttonToCome)
    {
        game.Wait(1.5);
        game.ClickText("skip");
        game.WaitUntil(() => game.Shows(buttonToCome.Translate()));
    }
}
