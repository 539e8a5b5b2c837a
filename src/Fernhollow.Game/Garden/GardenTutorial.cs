using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Quests.Tutorial.Parts;

namespace Fernhollow.Game.Garden;

/// <summary>All that the garden asks of the tutorial, and tells it.</summary>
internal static class GardenTutorial
{
    public static bool MayPlantEverywhere => TutorialManager.IsComplete(TutorialStep.Harvest);

    public static bool AllowsClicks => TutorialManager.IsComplete(TutorialStep.Customer);

    public static bool IsGardenCovered => !TutorialManager.IsQuiet;

    /// <summary>The first quest needs the first lettuce. Carrots may go: with their storage full, no field could be freed for it.</summary>
    public static bool AllowsDiscarding(int? productId) =>
        productId != TutorialPartStorage.Lettuce || TutorialManager.IsComplete(TutorialStep.QuestFinish);

    public static void NoteSelectedProduct(int productId)
    {
        if (productId == TutorialPartStorage.Lettuce)
        {
            TutorialManager.Instance.TutorialParts.GetValueOrDefault(TutorialStep.Storage)?.NextStep();
        }
    }
}
