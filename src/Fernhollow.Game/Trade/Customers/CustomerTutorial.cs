using Fernhollow.Game.Core;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Quests.Tutorial.Parts;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Customers;

/// <summary>All that the customers ask of the tutorial, and tell it.</summary>
internal static class CustomerTutorial
{
    /// <summary>Nobody comes before the lesson on customers.</summary>
    public static bool AdmitsCustomers => IsComplete || TutorialManager.IsUnderWay(TutorialStep.Customer);

    /// <summary>The lesson is about one customer. Whoever came before she is served would look just like her.</summary>
    public static bool AdmitsOnlyOne => !IsComplete && GameManager.User.CustomersServed == 0;

    public static bool IsComplete => TutorialManager.IsComplete(TutorialStep.Customer);

    public static void NoteOrderShown() => TutorialManager.PartOf<TutorialPartCustomer>()?.OnOrderShown();

    public static void NoteSale()
    {
        if (TutorialManager.IsComplete(TutorialStep.Storage))
        {
            TutorialManager.Instance.TryToStartTutorialPart(TutorialStep.Quest);
        }
    }
}
