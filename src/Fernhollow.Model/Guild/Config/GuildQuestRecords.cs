namespace Fernhollow.Model.Guild.Config;

/// <summary>A quest that a guild solves together; its rewards are shared.</summary>
public sealed class DataGuildQuests
{
    public int Id { get; init; }
    public int[] Products { get; init; } = [];
    public int[] ProductsAmount { get; init; } = [];
    public int[] RewardCurrencies { get; init; } = [];
    public int[] RewardCurrenciesAmount { get; init; } = [];
    public int? RewardGuildExperience { get; init; }
    public int? RewardGuildMemberSlots { get; init; }
    public int? RandomQuestText { get; init; }
}

/// <summary>One level of the boost on quest points.</summary>
public sealed class DataGuildQuestBoosts
{
    public int Id { get; init; }
    public int Level { get; init; }
    public int Price { get; init; }
    public int DurationHours { get; init; }
    public int BoostPercentage { get; init; }
}

/// <summary>A pool that quest rewards are drawn from.</summary>
public sealed class DataGuildQuestRewardCurrencyPools
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public int Currency { get; init; }
    public int Amount { get; init; }
}
