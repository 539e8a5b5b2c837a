/*
 * Teaches watering: Pip's page leads to the inherited FieldStep, and completion shows one more
 * page before the crops are hurried on. The goal also counts as reached when the protected fields
 * have all ripened.
 */
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;
using static Fernhollow.Game.Quests.Tutorial.TutorialDialog;

namespace Fernhollow.Game.Quests.Tutorial.Parts;

/// <summary>The player waters the first row, and Pip makes it ripen at once.</summary>
public sealed class TutorialPartWater() : FieldLesson("FieldsWatered", "Tutorial_Water_01_05")
{
    private const int GrowthSpurtSeconds = 60;

    protected override Action[] Steps => [() => InTheGarden(() => Say(Page("Tutorial_Water_01_04", NextStep))), FieldStep];

    // What has ripened can no longer be watered.
    protected override bool IsGoalReached =>
        base.IsGoalReached || ProtectedFields.All(id => FieldManager.Instance.Fields[id].FieldState == FieldState.Finished);

    public override void CompletePart()
    {
        base.CompletePart();
        // EndAction hangs on this page, so the rain and the harvest lesson wait until the player
        // leaves it.
        Say(Page("Tutorial_Water_01_06", EndAction));
    }

    private static void EndAction()
    {
        SubModule_Garden.Instance.StartSummerStorm(CurrencyIds.Money, 0);
        FieldManager.ReduceProcessTime(GrowthSpurtSeconds, showTimeEffect: false);
        // Asked for after the growing time is cut, so that the harvest lesson finds the shortened
        // times.
        Manager.TryToStartTutorialPart(TutorialStep.Harvest);
    }
}
