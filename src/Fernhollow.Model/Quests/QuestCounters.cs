namespace Fernhollow.Model.Quests;

/// <summary>The counters of a quest, spelled as their keys.</summary>
public enum QuestAdditionalData
{
    customers,
}

/// <summary>A running quest that counts what the player does for it.</summary>
public interface IQuestCounters
{
    Dictionary<string, int>? AdditionalData { get; set; }
}

/// <summary>Reads and raises the counters of a quest.</summary>
public static class QuestCounters
{
    private const string Customers = nameof(QuestAdditionalData.customers);

    extension(IQuestCounters quest)
    {
        public int CustomersServed => quest.AdditionalData?.GetValueOrDefault(Customers) ?? 0;

        public void CountCustomer() => (quest.AdditionalData ??= [])[Customers] = quest.CustomersServed + 1;
    }
}
