using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Model.Attractions.Config;

/// <summary>A production and the product that it feeds on.</summary>
public sealed class DataSnailProductions
{
    public int Id { get; init; }
    public int ProductId { get; init; }
    public int? UnlockedByQuestId { get; init; }
}

/// <summary>A production garden that can be bought.</summary>
public sealed class DataSnailProductionGardens
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public int? SCPrice { get; init; }
    public int? HCPrice { get; init; }
}

/// <summary>One level of a production and the price of reaching it.</summary>
public sealed class DataSnailProductionLevels
{
    public int Id { get; init; }
    public int ProductId { get; init; }
    public int Level { get; init; }
    public int NeededProductAmount { get; init; }
    public int DurationHours { get; init; }
    public int PointsPerMinute { get; init; }
    public int UpgradePriceSC { get; init; }
    public int UpgradePriceHC { get; init; }
}

/// <summary>The price of a locked slot.</summary>
public sealed class DataSnailProductionLockedSlots
{
    public int Id { get; init; }
    public int GardenId { get; init; }
    public int Currency { get; init; }
    public int CurrencyAmount { get; init; }
}

/// <summary>A quest of the snail production line.</summary>
public sealed class DataSnailProductionQuests : DataSingleProductQuest;
