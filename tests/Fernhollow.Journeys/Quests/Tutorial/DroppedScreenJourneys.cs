/*
 * Takes screens away from running lessons and checks that the player can go on. Each journey
 * leaves one or two lessons open, follows the dialog and the pointing finger to the critical
 * screen, and then loses it to an error or leaves pages unread. Afterwards the lesson must either
 * still complete or let go, with no screen that cannot be closed. Drop shows the error and
 * dismisses it, while ShowErrorInPlaceOf leaves it standing for lessons that go on talking
 * meanwhile.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Park.Decorations;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Trade.Customers.Screens;
using Fernhollow.Game.Trade.Store;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Journeys.Park;
using Fernhollow.Journeys.Trade;

namespace Fernhollow.Journeys.Quests.Tutorial;

/// <summary>An error message can drop any screen, also one that a lesson holds the player on.</summary>
public sealed class DroppedScreenJourneys
{
    private const int Carrot = 1;

    [Fact]
    public void An_order_closed_after_a_refused_sale_is_no_sale()
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.KnowAllLessons(but: [TutorialStep.Customer]);
            player.User.Statistics.Clear();
            player.LineUp(new Dictionary<int, int> { [Carrot] = 2 });
        });
        game.HearDialog("Tutorial_01_10", "Tutorial_Customer_01_11_new");
        // Set before the order opens, so that the sale the finger leads to is the one refused.
        game.Network.Refuse("api/customer", "last_seeds");
        game.Greet(game.Customers[0]);
        game.HearDialog("Tutorial_Customer_01_12");
        game.FollowFinger();
        game.DismissError();
        game.Network.Restore();
        // Closing the order must be possible, and must not be taken for the end of a sale.
        game.CloseDialog(game.Screen<UICustomer>());

        game.Greet(game.Customers[0]);
        // The same customer is still there and the lesson is still open, so its page is told again
        // and a real sale completes it.
        Assert.False(TutorialManager.IsComplete(TutorialStep.Customer));
        game.HearDialog("Tutorial_Customer_01_12");
        game.FollowFinger();
        game.WaitUntil(() => TutorialManager.IsComplete(TutorialStep.Customer));
    }

    [Fact]
    public void A_store_that_is_dropped_lets_go_of_its_lesson()
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.StandAt(level: 4);
            // Enough money that the lesson can lead on to buying.
            player.Wallet.Add(CurrencyIds.Money, 5000);
            player.KnowAllLessons(but: [TutorialStep.Store]);
        });
        game.OpenShelves();
        game.HearDialog("Tutorial_Store_04_01", "Tutorial_Store_04_02");
        game.FollowFinger();
        Drop(game, game.Screen<UIStoreDetail>());
        // The lesson held the player in the store for the detail screen. With that gone, the store
        // must let itself be closed, and the lesson must have stopped.
        game.CloseDialog(game.Screen<UIStore>());
        Assert.False(TutorialManager.Instance.TutorialIsRunning);
    }

    [Fact]
    public void What_was_left_unread_in_the_garden_does_not_lock_the_player_into_a_screen_whose_lesson_waits_for_it()
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.StandAt(level: 4);
            player.KnowAllLessons(but: [TutorialStep.Customer, TutorialStep.Store]);
            player.User.Statistics.Clear();
            player.LineUp(new Dictionary<int, int> { [Carrot] = 2 });
        });
        game.HearDialog("Tutorial_01_10", "Tutorial_Customer_01_11_new");
        game.Greet(game.Customers[0]);
        game.HearDialog("Tutorial_Customer_01_12");
        game.FollowFinger();
        // The page is awaited but not read, so the rest of the customer lesson is still to be told
        // when the store opens.
        game.WaitForPage("Tutorial_Customer_01_15_new");

        game.OpenShelves();

        // The four pages left over, 15 to 18, come first and the store's own pages after them. If
        // the store's lesson held the player without letting these be read, neither could go on.
        game.HearDialog([.. Enumerable.Range(15, 4).Select(page => $"Tutorial_Customer_01_{page}_new"), "Tutorial_Store_04_01", "Tutorial_Store_04_02"]);
        game.FollowFinger();
        game.Screen<UIStoreDetail>();
    }

    [Fact]
    public void The_quest_lesson_survives_the_loss_of_its_quest()
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.StandAt(level: 2);
            player.KnowAllLessons(but: [TutorialStep.Quest]);
        });
        game.HearDialog("Tutorial_Quest_03_01_new", "Tutorial_Quest_03_02_new");
        game.FollowFinger();
        // The error stays open on purpose: the lesson's last two pages must be readable while its
        // quest screen is gone.
        ShowErrorInPlaceOf(game.Screen<UIQuestDetail>());
        game.HearDialog("Tutorial_Quest_03_03_new", "Tutorial_Quest_03_04_new");
        game.DismissError();
        game.WaitUntil(() => TutorialManager.IsComplete(TutorialStep.Quest));
        game.WaitUntilClosed<UIQuestDetail>();
    }

    [Fact]
    public void The_park_lesson_survives_the_loss_of_its_inventory()
    {
        using var game = Play.AfterTutorial(player => ParkJourneys.Rich(player, level: 10).KnowAllLessons(but: [TutorialStep.Park]));
        game.HearDialog("Tutorial_Park_15_01");
        game.FollowFinger();
        // The finger points the way to the town and then to the park, and each arrival has to be
        // waited for before it is followed again.
        game.EnterTown();
        game.FollowFinger();
        game.WaitForPark();
        game.HearDialog("Tutorial_Park_15_02");
        game.FollowFinger();
        Drop(game, game.Screen<UIDecorationInventory>());
        Assert.False(TutorialManager.Instance.TutorialIsRunning);
        // With the lesson stopped, the inventory must open and close like any other time.
        game.Click(game.ParkHud.InventoryButton);
        game.CloseDialog(game.Screen<UIDecorationInventory>());
    }

    private static void Drop(Play game, Screen screen)
    {
        ShowErrorInPlaceOf(screen);
        game.DismissError();
    }

    /// <summary>
    /// Opens the error on the screen's own layer with closeOthers set, which is what removes the
    /// screen.
    /// </summary>
    private static void ShowErrorInPlaceOf(Screen screen) =>
        GameManager.PopUpModule.OpenPopup(PopupTemplate.Of<UIError>(), new ErrorPopupData(), screen.Layer, closeOthers: true);
}
