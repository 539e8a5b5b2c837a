using Newtonsoft.Json;

namespace Fernhollow.Model.Park.Config;

/// <summary>A contest and the time it runs.</summary>
public sealed class DataParkContest
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public DateTime Start { get; init; }
    public DateTime End { get; init; }
    public string PointsIcon { get; init; } = "";
    public ParkContestType ContestType { get; init; }
    public string? TranslationString { get; init; }

    /// <summary>What its texts are named after: a theme of its own, or else its type.</summary>
    [JsonIgnore]
    public string Theme => string.IsNullOrEmpty(TranslationString) ? $"{ContestType}" : TranslationString;
}

/// <summary>What a contest pays at a number of points.</summary>
public sealed class DataParkContestRewards
{
    public int Id { get; init; }
    public int ContestId { get; init; }
    public int NeededPoints { get; init; }
    public int RewardItemId { get; init; }
    public int Amount { get; init; }
    public ParkContestRewardTyp RewardType { get; init; }
    public string? OfferId { get; init; }
}

/// <summary>A kind of contest reward by name.</summary>
public sealed class DataParkContestRewardTypes
{
    public int Id { get; init; }
    public string Type { get; init; } = "";
}

/// <summary>The points that a counted action earns in a contest.</summary>
public sealed class DataContestData
{
    public int Id { get; init; }
    public int ContestId { get; init; }
    public int CurrencyAmount { get; init; }
    public string? AdditionalParam { get; init; }
}

/// <summary>The crop of a garden contest; it grows for a number of seconds.</summary>
public sealed class DataGardenContest
{
    public int Id { get; init; }
    public int ContestId { get; init; }
    public int Duration { get; init; }
    public int HarvestXP { get; init; }
    public string ProductName { get; init; } = "";
}

/// <summary>The bonus that a mini contest gives while it runs.</summary>
public sealed class DataMiniContestData
{
    public int Id { get; init; }
    public int ContestId { get; init; }
    public MiniEventRewardType RewardType { get; init; }
    public int BonusPercentage { get; init; }

    /// <summary>The name of the only biome in which the bonus applies; empty for all.</summary>
    public string? AdditionalParam { get; init; }
}

/// <summary>The share of spent premium currency that is paid back from a threshold on.</summary>
public sealed class DataCashback
{
    public int Id { get; init; }
    public int MinCoins { get; init; }
    public int Percentage { get; init; }
}

/// <summary>A fair and the time it runs.</summary>
public sealed class DataFairHouse
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public DateTime Start { get; init; }
    public DateTime End { get; init; }
    public FairHouseType Type { get; init; }
}
