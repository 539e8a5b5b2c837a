namespace Fernhollow.Model.Attractions.Config;

/// <summary>A level of the mine and the layers of a run through it.</summary>
public sealed class DataMineLevels
{
    public int Id { get; init; }
    public int Level { get; init; }
    public int[] Layers { get; init; } = [];
    public int CooldownMinutes { get; init; }
    public int StartPriceSC { get; init; }
    public int StartPriceHC { get; init; }

    /// <summary>The time limit of a run; 0 for none.</summary>
    public int MaxDurationMinutes { get; init; }

    public string Skin { get; init; } = "";
}

/// <summary>A layer of the mine: its time, and the bounds of its needs and rewards.</summary>
public sealed class DataMineLayers
{
    public int Id { get; init; }
    public int DurationMinutes { get; init; }
    public int MinNeededDropAmount { get; init; }
    public int MaxNeededDropAmount { get; init; }
    public int MinRewardSC { get; init; }
    public int MaxRewardSC { get; init; }
    public string? RewardOffer { get; init; }
    public float OfferChance { get; init; }
}

/// <summary>What opens a level of the mine.</summary>
public sealed class DataMineUnlocks
{
    public int Id { get; init; }
    public int Level { get; init; }
    public int UserLevel { get; init; }
    public int SC { get; init; }
    public int HC { get; init; }

    /// <summary>The quest that opens the level in place of a purchase; 0 for none.</summary>
    public int QuestId { get; init; }
}
