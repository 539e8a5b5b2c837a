using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Quests.Tutorial.Parts;

namespace Fernhollow.Game.Garden;

/// <summary>All that the garden asks of the tutorial, and tells it.</summary>
internal static class GardenTutorial
{
    public static bool MayPlantEverywhere => TutorialManager.IsComplete(TutorialStep.Harvest);

    public static bool AllowsClicks => TutorialManager.IsComplete(TutorialStep.Customer);

    /// <summary>A player who threw the first lettuce away would have none to plant, and could never finish the first quest.</summary>
    public static bool AllowsDiscarding => TutorialManager.IsComplete(TutorialStep.QuestFinish);

    public static bool IsGardenCovered => !TutorialManager.IsQuiet;

    public static void NoteSelectedProduct(int productId)
    {
        if (productId == TutorialPartStorage.Lettuce)
        {
            TutorialManager.Instance.TutorialParts.GetValueOrDefault(TutorialStep.Storage)?.NextStep();
        }
    }
}
