using Fernhollow.Game.Garden.Picker;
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

    private static TutorialPartStorage? StorageLesson => TutorialManager.PartOf<TutorialPartStorage>();

    /// <summary>The picker has listed what can be planted in the garden in view.</summary>
    public static void NoteOfferedProducts(UIProductSelection picker, IEnumerable<int> productIds)
    {
        if (productIds.Contains(TutorialPartStorage.Lettuce))
        {
            StorageLesson?.OnLettuceOffered(picker);
        }
    }

    public static void NoteSelectedProduct(int productId)
    {
        if (productId == TutorialPartStorage.Lettuce)
        {
            StorageLesson?.OnLettuceChosen();
        }
    }
}
