using Fernhollow.Model.Core;
using Newtonsoft.Json;

namespace Fernhollow.Model.Guild.Config;

/// <summary>A guild contest; without both dates it never runs.</summary>
public sealed class DataGuildContests
{
    public int Id { get; init; }
    public DateTime? Start { get; init; }
    public DateTime? End { get; init; }
    public int MapId { get; init; }
}

/// <summary>A contest board; positions are indexes into its fields.</summary>
public sealed class DataGuildContestMap
{
    public int Id { get; init; }
    public int[] Fields { get; init; } = [];
    public int[] HCUnlocks { get; init; } = [];
    public int[] HCUnlockAmounts { get; init; } = [];

    /// <summary>For a position, the positions from which a path leads to it.</summary>
    [JsonConverter(typeof(UnlockConverter))]
    public Dictionary<int, int[]> UnlockChain { get; init; } = [];
}

/// <summary>A kind of field on a contest board.</summary>
public sealed class DataGuildContestField
{
    public int Id { get; init; }
    public GuildContestFieldType FieldType { get; init; }
    public FieldDirection Direction { get; init; }
    public int MaxAmount { get; init; }
    public int CooldownMinutes { get; init; }
    public int ProductId { get; init; }
    public CurrenciesEnum Currency { get; init; }
    public int DropType { get; init; }
    public int Points { get; init; }
}

/// <summary>A rung of the contest ladder.</summary>
public sealed class DataGuildContestRanks
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public int RewardBoostPercentage { get; init; }
    public int MinPoints { get; init; }
}
