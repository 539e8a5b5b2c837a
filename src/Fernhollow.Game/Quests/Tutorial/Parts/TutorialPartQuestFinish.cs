/*
 * Closes the first run once the first quest is handed in. Steps chooses its route from the state
 * of the quest and the open popup, so a restarted lesson can skip what no longer applies. Changes
 * of stock or a failed hand-in send a running lesson back to waiting through StopQuest.
 * CompletePart does nothing until the quest is finished, then saves and lets Fenno's page ask for
 * the daily login overview.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Game.Quests.Pages;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Model.Quests;
using static Fernhollow.Game.Quests.Tutorial.TutorialDialog;

namespace Fernhollow.Game.Quests.Tutorial.Parts;

/// <summary>The player hands in the first quest, which ends the first run and brings the first daily gift.</summary>
public sealed class TutorialPartQuestFinish : BaseTutorialPart
{
    private const int HighlightSeconds = 2;

    private UIQuestDetail? _questDetail;

    public TutorialPartQuestFinish()
    {
        // The handlers are attached on construction, not at the start of the lesson, so they also
        // fire while it is idle; StopQuest checks IsRunning for that reason.
        SubModule_Product.Instance.OnProductsChanged += (_, _) => OnProductChanged();

        // As when the quest would take the last lettuce: the player must be free to go and grow more.
        FieldManager.Instance.OnLastSeedsKept += StopQuest;
        SubModule_Quest.Instance.OnQuestCompleteFail += _ => StopQuest();
    }

    // Handed in while another lesson held the tutorial, the quest leaves nothing to show but the ending.
    protected override Action[] Steps =>
        IsFinished ? [NextStep]
        : GameManager.PopUpModule.IsPopupActive<UIQuestDetail>() ? [QuestDetailFinishedDialog]
        : [() => InTheGarden(AtThisStep(QuestFinishedDialog)), QuestDetailFinishedDialog];

    /// <summary>
    /// No first quest at all counts as finished too, so the lesson can end.
    /// </summary>
    private static bool IsFinished => LineQuestPage.First is null or { State: QuestState.Finished };
    private static bool IsSolvable => LineQuestPage.First is { IsReady: true };

    public override bool CheckCompletion()
    {
        if (!Complete)
        {
            CompletePart();
        }

        // Read again, because CompletePart returns without completing while the quest is
        // unfinished.
        return Complete;
    }

    public override void CompletePart()
    {
        if (!IsFinished)
        {
            return;
        }

        base.CompletePart();
        if (GameManager.Instance.UseLive && !GameManager.User.IsInternal)
        {
            GameManager.Attribution.SendTutorialCompleted();
            GameManager.FirebaseService.SendTutorialComplete();
        }

        GameManager.SaveModule.Tutorial();
        LetGo();
        InTheGarden(EndDialog);
    }

    protected override bool CanStart()
    {
        if (!TutorialManager.IsComplete(TutorialStep.Quest))
        {
            return false;
        }

        // Not in the middle of the drag that harvests the last lettuce.
        if (Pointer.IsHeld)
        {
            RetrySoon();
            return false;
        }

        // A quest already handed in is let through as well; Steps then holds NextStep alone.
        return IsSolvable || IsFinished;
    }

    private static void EndDialog() =>
        Say(PageOf(Fenno, "Tutorial_Quest_Finished_03_04_new", SubModule_Premium.Instance.GetDailyLoginOverview));

    private void QuestFinishedDialog() => Say(Page("Tutorial_Quest_Finished_03_03_new", AtThisStep(MainUI.Instance.StartQuestAnimation)));

    private void QuestDetailFinishedDialog()
    {
        Manager.HideHighlight();
        if (GameManager.PopUpModule.GetPopupOfType<UIQuestDetail>() is { } screen)
        {
            _questDetail = screen;
            screen.OnTutorialActive();
            Later(HighlightSeconds, AtThisStep(() => Manager.HighlightMe(screen.GetSolveButtonRect())));
        }
    }

    private void OnProductChanged()
    {
        // A change that leaves the quest solvable does not disturb the lesson.
        if (!IsSolvable)
        {
            StopQuest();
        }
    }

    private void StopQuest()
    {
        if (IsRunning && !IsFinished)
        {
            // The reset clears the hold and Started but leaves the step in the manager's waiting
            // list, so the lesson can start again once CanStart agrees.
            Manager.ResetCurrentTutorial();
            LetGo();
        }
    }

    private void LetGo()
    {
        // Null if the lesson never reached an open quest detail, as when the quest was already
        // finished.
        _questDetail?.OnTutorialComplete();
        MainUI.Instance.StopQuestAnimation();
    }
}
