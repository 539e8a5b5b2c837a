/*
 * Shops in the town's store with a player whom Shopper has given a level, coins and gems. The
 * journeys reach a shelf through StoreVerbs, buy in the detail dialog and compare stock and coins
 * with what they noted before. Two of them follow the store's lesson, whose opening they share in
 * ReachAmount: once through a refused purchase to its end, and once into a storage without enough
 * room.
 */
using Fernhollow.Game.Community.Donations;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.Premium.Shop.Entries;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Trade.Store;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Server.Core;

namespace Fernhollow.Journeys.Trade;

public sealed class StoreJourneys
{
    private const int Carrot = 1, Lettuce = 2, Tomato = 5, Artichoke = 13;

    [Theory, BothLayouts]
    public void The_last_seeds_may_go_and_are_bought_back_the_free_ones_first(bool landscape)
    {
        using var game = Play.AfterTutorial(player => Shopper(player).Stock.Add(Lettuce, 1), landscape);
        DonationManager.OpenDelete(Lettuce, dropType: null);
        game.Click(game.Screen<UIDeleteProducts>().DeleteButton);
        game.WaitUntilClosed<UIDeleteProducts>();
        Assert.Equal(0, game.Stock(Lettuce));

        game.OpenShelves();
        var coins = game.Coins;
        Assert.False(game.CanClick(game.Shelf(Tomato)));
        var detail = game.AskFor(Lettuce);
        game.Type(detail.Amount.InputField, "14");
        game.AssertShows("Free of charge: the next 10", detail);
        game.Snapshot(nameof(UIStoreDetail));
        game.Click(detail.BuyButton);
        game.WaitUntilClosed<UIStoreDetail>();
        // Of the 14 seeds the first 10 are free and the other 4 cost 12 coins each, 48 in all.
        Assert.Equal((14, coins - (4 * 12)), (game.Stock(Lettuce), game.Coins));
        game.Snapshot(nameof(UIStore));

        game.Type(game.AskFor(Lettuce).Amount.InputField, "999");
        // The dialog reads 86 because 14 are already bought, and together they make the 100 after
        // which the shelf is sold out. The earlier detail variable still serves, as the reopened
        // dialog is the same object.
        Assert.Equal(86, detail.Amount.Value);
        game.Click(detail.BuyButton);
        game.WaitUntilClosed<UIStoreDetail>();
        game.AssertShows("Store_SoldOut".Translate(), game.Shelf(Lettuce));

        // The shelves fill at midnight, under the player's eyes.
        game.Restart(away: TimeSpan.FromSeconds(TimeHelper.GetTimeTillUTCMidnight - 30));
        game.OpenShelves();
        Assert.False(game.Shelf(Lettuce).Interactable);
        // Play resumes 30 seconds before midnight UTC, so 31 seconds carry it just across while
        // the store stays open.
        game.Wait(31);
        // The shelf can be opened again, but the seeds bought before leave no room, so the buy
        // button stays off.
        Assert.False(game.AskFor(Lettuce).BuyButton.Interactable, "The storage is full.");
    }

    [Theory, BothLayouts]
    public void A_premium_plant_is_sold_only_after_its_licence(bool landscape)
    {
        using var game = Play.AfterTutorial(player => Shopper(player, level: 8).Stock.Add(Artichoke, 1), landscape);
        var store = game.OpenShelves();
        // Without a licence this click leads to the licence offers instead of the detail dialog.
        game.Click(game.Shelf(Artichoke));
        var licence = game.Find<OfferEntryPremiumPlant>(entry => entry.Name == "Artichoke");
        game.AssertShows("Level 13", store);
        game.Snapshot("UIStore-licences");

        game.Click(licence.BuyButton);
        game.Click(game.Screen<UISimplePopup>().AcceptButton);
        game.WaitUntilClosed<UISimplePopup>();
        // The entry is looked up afresh after the purchase. Its button now asks for no
        // confirmation and leads on to the shelves.
        game.Click(game.Find<OfferEntryPremiumPlant>(entry => entry.Name == "Artichoke").BuyButton);
        var before = game.Stock(Artichoke);
        game.Click(game.AskFor(Artichoke).BuyButton);
        game.WaitUntilClosed<UIStoreDetail>();
        Assert.Equal(before + 1, game.Stock(Artichoke));
    }

    [Theory, BothLayouts]
    public void The_lesson_lets_go_after_a_refusal_and_ends_with_five_carrots(bool landscape)
    {
        using var game = Play.AfterTutorial(player => Shopper(player).KnowAllLessons(but: [TutorialStep.Store]), landscape);
        var before = game.Stock(Carrot);
        // The refusal holds until Restore, so the first run through the lesson fails at its last
        // click.
        game.Network.Refuse("api/shop/buy", "store_sold_out");
        FollowLesson();
        game.DismissError();
        game.Network.Restore();
        game.WaitUntilClosed<UIStore>();
        // The lesson has stopped without counting as learnt, which is why visiting the store again
        // starts it from the beginning.
        Assert.False(TutorialManager.Instance.TutorialIsRunning);

        FollowLesson();
        game.HearDialog("Tutorial_Store_04_05");
        Assert.Equal((before + 5, true), (game.Stock(Carrot), TutorialManager.IsComplete(TutorialStep.Store)));
        game.CloseDialog(game.Screen<UIStore>());

        void FollowLesson()
        {
            var detail = ReachAmount(game);
            game.WaitForPage("Tutorial_Store_04_03");
            game.Snapshot("lesson-store");
            game.HearDialog("Tutorial_Store_04_03");
            // The finger is followed as often as it takes to reach five, so the loop does not
            // depend on the amount at which the dialog opens.
            while (detail.Amount.Value < 5)
            {
                game.FollowFinger();
            }

            game.HearDialog("Tutorial_Store_04_04");
            game.Click(detail.BuyButton);
        }
    }

    [Fact]
    public void The_lesson_gives_up_while_the_carrots_would_not_fit()
    {
        using var game = Play.AfterTutorial(player =>
        {
            Shopper(player).KnowAllLessons(but: [TutorialStep.Store]);
            // Leaves room for four carrots, one fewer than the lesson wants to sell.
            player.Stock.Add(Carrot, player.Stock.Room(Carrot) - 4);
        });
        ReachAmount(game);
        game.HearDialog("Tutorial_Store_04_03_01");
        game.WaitUntilClosed<UIStore>();
        game.LeaveTown();
        // Both must be false: the lesson no longer holds the player, yet it remains to be done
        // later.
        Assert.False(TutorialManager.Instance.TutorialIsRunning || TutorialManager.IsComplete(TutorialStep.Store));
    }

    /// <summary>
    /// Needs the store lesson to be open, since it waits for that lesson's first two pages. The
    /// finger then points the way to the detail dialog.
    /// </summary>
    private static UIStoreDetail ReachAmount(Play game)
    {
        game.OpenShelves();
        game.HearDialog("Tutorial_Store_04_01", "Tutorial_Store_04_02");
        game.FollowFinger();
        return game.Screen<UIStoreDetail>();
    }

    /// <summary>
    /// Returns the same player, so that a journey can add stock or lessons in one expression.
    /// </summary>
    private static Player Shopper(Player player, int level = 4)
    {
        player.User.Level = level;
        player.Wallet.Add(CurrencyIds.Money, 5000);
        player.Wallet.Add(CurrencyIds.Premium, 50);
        return player;
    }
}
