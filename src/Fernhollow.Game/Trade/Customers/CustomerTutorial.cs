using Fernhollow.Game.Quests.Tutorial;

namespace Fernhollow.Game.Trade.Customers;

/// <summary>All that the customers ask of the tutorial, and tell it.</summary>
internal static class CustomerTutorial
{
    /// <summary>Nobody comes before the lesson on customers.</summary>
    public static bool AdmitsCustomers => IsComplete || Lesson(TutorialStep.Customer) is { Started: true };

    public static bool IsComplete => Lesson(TutorialStep.Customer) is not { Complete: false };

    public static void NoteOrderShown() => Lesson(TutorialStep.Customer)?.NextStep();

    public static void NoteSale()
    {
        TutorialManager.Instance.HideHighlight();
        if (Lesson(TutorialStep.Storage) is { Complete: true })
        {
            TutorialManager.Instance.TryToStartTutorialPart(TutorialStep.Quest);
        }
    }

    private static ITutorialPart? Lesson(TutorialStep step) => TutorialManager.Instance.TutorialParts.GetValueOrDefault(step);
}
