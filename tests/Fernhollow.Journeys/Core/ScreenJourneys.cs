/*
 * Plays through the life of popup screens: reuse of one instance, reopening in the middle of an
 * animation, scroll positions, the quit question and messages raised through the foundation
 * library. Each journey starts a Play past the tutorial, opens a screen through it or through
 * GameManager, clicks as a player would and waits until the screen has gone. The Play is held by a
 * using declaration, so its Dispose runs at the end of each journey and can still fail it.
 */
using Fernhollow.Engine.Input;
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Park.Decorations;
using Fernhollow.Game.Premium.Piggybank;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Trade.Store;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Journeys.Park;
using Fernhollow.Journeys.Premium;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Journeys.Trade;

namespace Fernhollow.Journeys.Core;

public sealed class ScreenJourneys
{
    [Fact]
    public void A_screen_stays_until_the_player_closes_it_and_is_then_used_again()
    {
        using var game = Play.AfterTutorial();
        var screen = game.Open<UIPiggybankInformation>();
        // The back key has to leave this screen alone, so IsClosing is checked before the real
        // Close click; afterwards the flag could no longer tell the two apart.
        game.PressKey(Key.Back);
        Assert.False(screen.IsClosing);
        game.Click("Close");
        game.WaitUntilClosed<UIPiggybankInformation>();

        // Closing keeps the instance for the next opening. Full alpha matters because a reused
        // screen could otherwise carry over what the closing clip left behind.
        Assert.Same(screen, game.Open<UIPiggybankInformation>());
        Assert.Equal(1, screen.Alpha);
        game.Click("Close");
        game.WaitUntilClosed<UIPiggybankInformation>();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_screen_dropped_in_the_middle_of_a_clip_comes_back_whole(bool whileClosing)
    {
        using var game = Play.AfterTutorial();
        var screen = GameManager.OpenPopup<UIPiggybankInformation>();
        if (whileClosing)
        {
            screen?.OnClickClose();
        }

        // Two steps are meant to land inside a running clip, the closing one if whileClosing is
        // set and the opening one if not. Opening again must then return the same instance at
        // alpha 1, with nothing left over from the interrupted clip.
        game.Step(2);
        Assert.Same(screen, GameManager.OpenPopup<UIPiggybankInformation>(closeOthers: true));
        Assert.Equal(1, game.Screen<UIPiggybankInformation>().Alpha);
        game.Click("Close");
        game.WaitUntilClosed<UIPiggybankInformation>();
    }

    [Fact]
    public void A_screen_that_is_opened_again_by_its_own_closing_stays_open()
    {
        using var game = Play.AfterTutorial();
        // Built before the first popup because that popup's button handler captures it. Both
        // popups are the same screen type, so the handler opens the very screen that its own click
        // is closing.
        var second = new RewardPopupData { ButtonText = "Second" };
        game.Open<UIRewardPopup>(new RewardPopupData
        {
            ButtonText = "First",
            ButtonMethod = () => GameManager.OpenPopup<UIRewardPopup>(second, closeOthers: true),
        });

        game.Click("First");
        // The pause gives a late close from the first click time to take effect; if it hid the
        // reopened screen, the click on Second would find nothing.
        game.Wait(1);
        game.Click("Second");
        game.WaitUntilClosed<UIRewardPopup>();
    }

    [Fact]
    public void A_list_stays_where_it_is_while_the_player_buys_or_builds_and_begins_anew_on_another_tab()
    {
        using var game = Play.AfterTutorial(LateProfile.Arrange);
        game.OpenShop(UIPremiumShop.GeneralTab);
        var (offers, slots) = (game.Find<OfferShelves>(), game.Entry("ContractSlots"));
        var place = offers.Offset;
        game.Click(slots.BuyButton);
        game.Settle();
        game.Step(2);
        // The first half of the tuple guards the second: with an offset of 0 the comparison would
        // hold even if buying had thrown the list back to its top.
        Assert.Equal((true, place), (place > 0, offers.Offset));
        game.OpenShop(UIPremiumShop.PassTab);
        Assert.Equal(0, offers.Offset);
        GameManager.PopUpModule.CloseAllPopups();
        game.WaitUntilClosed<UIPremiumShop>();

        var store = game.OpenShelves();
        game.Click(store.DropDownMenu.ExpandButton);
        game.Click("Hollow Meadow", store.DropDownMenu);
        game.Click(game.AskFor(productId: 1).BuyButton);
        game.WaitUntilClosed<UIStoreDetail>();
        // Buying closes the detail screen but must not reset the filter that was chosen before it.
        Assert.Equal("Hollow Meadow", store.DropDownMenu.Choice);
        game.CloseDialog(store);
        game.LeaveTown();

        game.EnterPark();
        game.TakeFromStore("Willow");
        game.ApplyPlacement();
        game.Click(game.ParkMenu.DeclineButton);
        game.Click(game.ParkHud.InventoryButton);
        var shed = game.Screen<UIDecorationInventory>();
        // The shed has to reopen away from the top after Willow was declined, or the 0 expected
        // after closing and reopening it would prove nothing.
        Assert.NotEqual(0, shed.StorageList.Offset);
        game.CloseDialog(shed);
        game.Click(game.ParkHud.InventoryButton);
        Assert.Equal(0, game.Screen<UIDecorationInventory>().StorageList.Offset);
    }

    [Theory, BothLayouts]
    public void The_quit_question_quits_only_when_confirmed(bool landscape)
    {
        using var game = Play.AfterTutorial(landscape: landscape);
        game.Open<UICloseApp>();
        game.Snapshot(nameof(UICloseApp));
        game.ClickText("Cancel");
        game.WaitUntilClosed<UICloseApp>();
        // Checked between the two openings, because the confirmation below turns the same flag to
        // true.
        Assert.False(game.Host.QuitRequested);

        game.Open<UICloseApp>();
        game.ClickText("CloseApp");
        Assert.True(game.Host.QuitRequested);
    }

    [Theory, BothLayouts]
    public void A_library_message_is_shown_in_the_games_look(bool landscape)
    {
        using var game = Play.AfterTutorial(landscape: landscape);
        var confirmed = false;
        var popup = PopupUtilities.ShowSimpleOkPopup("Hello", "The libraries have something to say.", _ => confirmed = true);
        game.Wait(1);
        // The snapshot takes its name from the type that was really created, since the library
        // call does not name a game screen here.
        game.Snapshot(popup.GetType().Name);
        game.Click("OK");
        // The popup may need some frames to go, so the journey polls for an empty CurrentPopup
        // before it looks at the flag set by the callback.
        game.WaitUntil(() => GameManager.PopUpModule.CurrentPopup is null);
        Assert.True(confirmed);
    }
}
