using Fernhollow.Engine.Input;
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Ui.Rewards;

namespace Fernhollow.Journeys.Core;

public sealed class ScreenJourneys
{
    [Theory, BothLayouts]
    public void A_feature_that_is_not_open_says_so_until_the_player_closes_it(bool landscape)
    {
        using var game = Play.AfterTutorial(landscape: landscape);
        GameManager.ShowNotOpenYet();
        var screen = game.Screen<UINotOpenYet>();
        game.Snapshot(nameof(UINotOpenYet));
        game.PressKey(Key.Back);
        Assert.False(screen.IsClosing);
        game.Click("OK");
        game.WaitUntilClosed<UINotOpenYet>();

        Assert.Same(screen, game.Open<UINotOpenYet>());
        Assert.Equal(1, screen.Alpha);
        game.Click("Close");
        game.WaitUntilClosed<UINotOpenYet>();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_screen_dropped_in_the_middle_of_a_clip_comes_back_whole(bool whileClosing)
    {
        using var game = Play.AfterTutorial();
        var screen = GameManager.OpenPopup<UINotOpenYet>();
        if (whileClosing)
        {
            screen?.OnClickClose();
        }

        game.Step(2);
        Assert.Same(screen, GameManager.OpenPopup<UINotOpenYet>(closeOthers: true));
        Assert.Equal(1, game.Screen<UINotOpenYet>().Alpha);
        game.Click("OK");
        game.WaitUntilClosed<UINotOpenYet>();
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
