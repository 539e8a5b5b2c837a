/*
 * Supplies the step and the completion test for lessons practised by dragging over fields.
 * FieldStep shows the drag, then queues the quest text, a hint and a poll; the poll asks
 * CheckCompletion once a second, which completes the lesson when the statistic has reached the
 * number of protected fields.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Model.Garden.Rules;
using static Fernhollow.Game.Quests.Tutorial.TutorialDialog;

namespace Fernhollow.Game.Quests.Tutorial.Parts;

/// <summary>A lesson that is learnt by dragging over the first garden's protected fields.</summary>
/// <param name="statistic">Counts the fields that were worked in this way.</param>
/// <param name="hintKey">What Pip says if the player hesitates.</param>
public abstract class FieldLesson(string statistic, string hintKey) : BaseTutorialPart
{
    private const int HintSeconds = 5, QuestTextSeconds = 3;

    protected static IReadOnlyList<int> ProtectedFields => ConfigManager.Config.Garden[GardenRules.FirstGarden].ProtectedFields;

    protected virtual bool IsGoalReached => GameManager.Instance.Statistics.GetValueOrDefault(statistic) >= ProtectedFields.Count;

    protected virtual bool WantsHint => true;

    public override bool CheckCompletion()
    {
        if (!IsGoalReached)
        {
            return false;
        }

        // Skipped before the completion, which may start another lesson whose pages would
        // otherwise be cut off.
        Manager.SkipDialog();
        CompletePart();
        return true;
    }

    protected void FieldStep()
    {
        // An empty list does not match and leaves out the preview; with a single field, start and
        // end coincide.
        if (GardenManager.Instance.ActualConfigDataGarden.ProtectedFields is [var first, ..] row)
        {
            var from = FieldManager.Instance.Fields[first].WorldBounds;
            var to = FieldManager.Instance.Fields[row[^1]].WorldBounds;
            Manager.ShowTutorialPreview(to.Size, from.Center, to.Center);
        }

        Later(1, () => MainUI.Instance.ShowQuestText(QuestTextSeconds));
        // Bound before the delays: made after them, it would take on whatever step is current by
        // then and not lapse.
        var hint = AtThisStep(ShowHint);
        Later(HintSeconds, () => InTheGarden(hint));
        Poll(CheckCompletion);
    }

    private void ShowHint()
    {
        if (WantsHint)
        {
            Hint(Page(hintKey));
        }
    }
}
