namespace Fernhollow.Game.Garden;

/// <summary>All that the garden asks of the tutorial, and tells it.</summary>
internal static class GardenTutorial
{
    // TODO(tutorial): the Harvest part is complete.
    public static bool MayPlantEverywhere => true;

    // TODO(tutorial): the Customer part is complete.
    public static bool AllowsClicks => true;

    // TODO(tutorial): the tutorial overlay does not count as a screen, unless it shows a speech bubble.
    public static bool IsGardenCovered => Core.GameManager.PopUpModule.ActivePopups.Any();

    public static void NoteSelectedProduct(int productId)
    {
        // TODO(tutorial): product 2 takes the Storage part one step on, unless it is complete.
    }
}
