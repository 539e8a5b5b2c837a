using Fernhollow.Engine.Input;
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Premium.Piggybank;
using Fernhollow.Game.Ui.Rewards;

namespace Fernhollow.Journeys.Core;

public sealed class ScreenJourneys
{
    [Fact]
    public void A_screen_stays_until_the_player_closes_it_and_is_then_used_again()
    {
        using var game = Play.AfterTutorial();
        var screen = game.Open<UIPiggybankInformation>();
        game.PressKey(Key.Back);
        Assert.False(screen.IsClosing);
        game.Click("Close");
        game.WaitUntilClosed<UIPiggybankInformation>();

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
        var second = new RewardPopupData { ButtonText = "Second" };
        game.Open<UIRewardPopup>(new RewardPopupData
        {
            ButtonText = "First",
            ButtonMethod = () => GameManager.OpenPopup<UIRewardPopup>(second, closeOthers: true),
        });

        game.Click("First");
        game.Wait(1);
        game.Click("Second");
        game.WaitUntilClosed<UIRewardPopup>();
    }

    [Theory, BothLayouts]
    public void The_quit_question_quits_only_when_confirmed(bool landscape)
    {
        using var game = Play.AfterTutorial(landscape: landscape);
        game.Open<UICloseApp>();
        game.Snapshot(nameof(UICloseApp));
        game.ClickText("Cancel");
        game.WaitUntilClosed<UICloseApp>();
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
        game.Snapshot(popup.GetType().Name);
        game.Click("OK");
        game.WaitUntil(() => GameManager.PopUpModule.CurrentPopup is null);
        Assert.True(confirmed);
    }
}
