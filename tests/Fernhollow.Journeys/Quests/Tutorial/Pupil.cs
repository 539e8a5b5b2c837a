/*
 * Plays a new player's first run by reacting to what is on screen. A caller repeats NextMove and
 * runs the move it returns, until the first daily gift sets HasGraduated. Nothing is remembered
 * between moves except that flag.
 */
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Premium.DailyLogin;
using Fernhollow.Game.Quests.Levels;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Quests.Tutorial.Overlay;
using Fernhollow.Game.Services.Account;
using Fernhollow.Game.Trade.Customers.Screens;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Journeys.Services;
using Fernhollow.Model.Garden;

namespace Fernhollow.Journeys.Quests.Tutorial;

/// <summary>A new player with no memory, who does whatever the game shows or asks for at the moment.</summary>
internal sealed class Pupil(Play game)
{
    /// <summary>Whether the first daily gift has been collected.</summary>
    public bool HasGraduated { get; private set; }

    private static TutorialStep? Lesson =>
        TutorialManager.Instance is { TutorialIsRunning: true } manager ? manager.TutorialStepRunning : null;

    /// <summary>Looks at the game for a while, and names the moment and what is to be done in it.</summary>
    public (string Moment, Action Move) NextMove()
    {
        game.Wait(1.2);
        // The pattern matches exactly one overlay in motion, so having no overlay also ends the
        // wait.
        game.WaitUntil(() => game.FindAll<UITutorialOverlay>() is not [{ IsAnimating: true }]);
        // The order is a priority: speech and finger come before an open screen, then hopping
        // buttons, and field work only when nothing else asks for attention.
        var (what, move) = FollowOverlay() ?? UseScreen() ?? UseHud() ?? Garden();
        return ($"{Lesson}: {what}", move);
    }

    private (string, Action)? FollowOverlay() =>
        game.FindAll<UITutorialOverlay>() is [{ SpeechbubbleActive: true } overlay]
            ? (string.Concat(game.ShownTexts(overlay)), () => game.Click(overlay.BubbleButton))
            : game.Pointed is { } target ? ($"finger on {target.Name}", () => game.FollowFinger()) : null;

    private (string, Action)? UseScreen()
    {
        // Takes the last opened popup but passes over the tutorial overlay, which FollowOverlay
        // has already dealt with.
        var screen = GameManager.PopUpModule.OpenedPopups.LastOrDefault(popup => popup is not UITutorialOverlay)?.Node;
        return screen is null ? null : (screen.Name, screen switch
        {
            UINameUser => () => game.ChooseName(),
            UILevelUp => () => game.ClickText("Button_LevelUp", screen),
            UICustomerReward => () => game.Wait(1),
            UIProductSelection => () => game.CloseDialog(screen),
            UIDailyLogin => Graduate,
            _ => () => game.Wait(1),
        });
    }

    private (string, Action)? UseHud() =>
        game.FindAll<HudButton>().Find(button => button.Animation.IsPlaying(HudButton.BounceClip)) is { } hopping
            ? ($"{hopping.Name} hops", () => game.Click(hopping))
            : null;

    private (string, Action) Garden()
    {
        var row = game.Fields[..6];
        // The first state found in this order wins. With one finished and three dry fields, only
        // the finished one is worked in this move; if none of the three occurs, the result is
        // Watered and the pupil waits.
        var state = new[] { FieldState.Finished, FieldState.Dry, FieldState.Empty }
            .Where(wanted => row.Any(field => field.FieldState == wanted))
            .FirstOrDefault(FieldState.Watered);
        // During the customer lesson the fields are left alone, and the short wait lets the pupil
        // notice the visitor soon.
        var awaitsVisitor = Lesson == TutorialStep.Customer;
        return state == FieldState.Watered || awaitsVisitor
            ? ("waiting", () => game.Wait(awaitsVisitor ? 2 : 20))
            : ($"{state} fields, seed {FieldManager.SelectedProduct?.Id}", () => game.Work(row.Where(field => field.FieldState == state)));
    }

    private void Graduate()
    {
        game.CollectDailyGift();
        HasGraduated = true;
    }
}
