/*
 * Deals with whatever stands between the player and the garden. AnswerScreen looks for a speech
 * bubble, then a pointing finger, then an open screen, then a bouncing rain button, and turns the
 * first it finds into a move. Read and Answer carry these out, and a screen that stays open is met
 * again on the next call. FrontScreen, Speech and IsInterrupted are also how other moves notice
 * that something has opened.
 */
using Fernhollow.Game.Core.Loading;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Guild.Gifts;
using Fernhollow.Game.Guild.Quests;
using Fernhollow.Game.Park.Contests;
using Fernhollow.Game.Premium.Adverts;
using Fernhollow.Game.Premium.DailyLogin;
using Fernhollow.Game.Premium.OfferCalendar;
using Fernhollow.Game.Premium.Triggers;
using Fernhollow.Game.Quests.Levels;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Quests.Tutorial.Overlay;
using Fernhollow.Game.Services.News;
using Fernhollow.Game.Services.Rating;
using Fernhollow.Game.Trade.Customers.Screens;
using Fernhollow.Game.Trade.Store;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Journeys.Quests.Tutorial;
using Xunit.Sdk;

namespace Fernhollow.Journeys.Playthrough;

// What the game puts in the player's way: gifts are taken, offers declined, and an error ends the run.
internal sealed partial class Gardener
{
    /// <summary>
    /// The sort is stable and puts false before true, so the last screen with a clickable button
    /// wins, and without one simply the last opened. A covered screen thus does not hide the one
    /// that can be answered. The tutorial overlay is left to Speech.
    /// </summary>
    private Screen? FrontScreen => GameManager.PopUpModule.OpenedPopups.OfType<Screen>().Where(screen => screen is not UITutorialOverlay)
        .OrderBy(screen => game.FindAll<Button>(screen).Exists(game.CanClick)).LastOrDefault();

    private bool IsInterrupted => FrontScreen is not null || Speech is not null;

    /// <summary>
    /// An overlay still animating counts as well, so nobody clicks past a page that is on its way.
    /// </summary>
    private UITutorialOverlay? Speech =>
        game.FindAll<UITutorialOverlay>().Find(overlay => overlay.SpeechbubbleActive || overlay.IsAnimating);

    /// <summary>Whether a click failed only because something that opens by itself has just done so.</summary>
    private bool IsCoveredByNewcomer(XunitException failure) => failure.Message.Split('\n')[0].Contains(" covered ")
        && (Speech is not null
            || failure.Message.Split('\n')[0].Contains(nameof(PleaseWaitOverlay))
            || FrontScreen is UILevelUp or UIGuildRewards or UIDailyLogin or UIOfferCalender or UINews or UIRating
                or UIPremiumOfferTrigger or UIGuildMemberCurrencyPopup or UIPremiumDwarfPopup or UIFullscreenPopUp
                or UIContestNews or UIRewardPopup);

    /// <summary>
    /// Goes by the wording of the failure's message, so the two must change together.
    /// </summary>
    private static bool IsDodgedByAnimal(XunitException failure) => failure.Message.Contains("/Animal moved away");

    /// <summary>
    /// Speech goes before the finger, and both before the screen, because a lesson may be
    /// explaining that very screen and closing it would cut the lesson short.
    /// </summary>
    private Move? AnswerScreen()
    {
        if (Speech is { } speech)
        {
            return new("page", () => Read(speech), string.Concat(game.ShownTexts(speech)));
        }

        if (game.Pointed is { } target)
        {
            return new("lesson", () => game.FollowFinger(), target.Name);
        }

        if (FrontScreen is { } screen)
        {
            return new("screen", () => Answer(screen), screen.GetType().Name);
        }

        var rain = MainUI.Instance.SummerRainButton;
        return rain.Animation.IsPlaying(HudButton.BounceClip) ? new("lesson", () => game.Click(rain), rain.Name) : null;
    }

    private void Read(UITutorialOverlay speech)
    {
        Pass(Glance);
        // A bubble that cannot be clicked yet is left for the next call.
        if (game.CanClick(speech.BubbleButton))
        {
            game.Click(speech.BubbleButton);
        }
    }

    private void Answer(Screen screen)
    {
        // Checked before any button is clicked, so an error ends the run with its own text instead
        // of being closed like an offer.
        Assert.False(screen is UIError or UINeedReload or UITimeCheat, $"The game says: {string.Join(" | ", game.ShownTexts(screen))}");
        Pass(Thought);
        // The lessons of the store and of contracts, and then events, need a particular answer, so
        // they come before the general choice below.
        if (screen is UIStoreDetail detail && TutorialManager.IsUnderWay(TutorialStep.Store))
        {
            Pay(detail, TutorialPartStore.Units);
            return;
        }

        if (TutorialManager.IsUnderWay(TutorialStep.Contracts))
        {
            LearnContracts(screen);
            return;
        }

        if (PlayEvent(screen))
        {
            return;
        }

        // Labels of the buttons to press, translated because they are compared with the texts
        // shown. A screen not named here gets an empty list and falls through to its Close button.
        string[] choices = screen switch
        {
            UILevelUp or UIGuildRewards => ["Button_LevelUp".Translate()],
            UICustomerReward => ["skip".Translate()],
            UIDailyLogin => ["Button_Collect_DailyLoginBonus".Translate(), "Button_Close_DailyLoginBonus".Translate()],
            UIOfferCalender => ["free".Translate()],
            UIAbsenceBonus => ["Button_Absence".Translate()],
            UIInfoPopup => ["start".Translate()],
            UIRating => ["Button_Rating_Decline".Translate()],
            _ => [],
        };
        var buttons = game.FindAll<Button>(screen).FindAll(game.CanClick);
        // A button with one of the labels goes before Close. If neither can be clicked, nothing
        // happens and the screen is answered on a later turn.
        if ((buttons.Find(button => game.ShownTexts(button).Any(choices.Contains)) ?? buttons.Find(IsClose)) is { } choice)
        {
            game.ClickAt(choice.WorldCenter);
        }

        static bool IsClose(Button button) => button.Name == "Close";
    }
}
