/*
 * Has a single step, which can start only when quests are unlocked and the QuestFinish lesson is
 * complete. It says two pages that share one action.
 */
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Model.Core;
using static Fernhollow.Game.Quests.Tutorial.TutorialDialog;

namespace Fernhollow.Game.Quests.Tutorial.Parts;

/// <summary>After the first daily gift, Pip and Fenno point the player back to the quests.</summary>
public sealed class TutorialPartDLB : BaseTutorialPart
{
    protected override Action[] Steps => [StartDialog];

    protected override bool CanStart() =>
        FeatureManager.IsUnlocked(FeatureType.Quest) && TutorialManager.IsComplete(TutorialStep.QuestFinish);

    private void StartDialog() => Say(
        Page("Tutorial_Quest_19_01_new", StartDialogAction),
        PageBy(Fenno, "Tutorial_Quest_19_02_new", StartDialogAction));

    private void StartDialogAction()
    {
        // The first page read completes the lesson; on the second this returns at once, and only
        // the marker is set again.
        NextStep();
        MainUI.Instance.QuestMarker.Active = true;
    }
}
