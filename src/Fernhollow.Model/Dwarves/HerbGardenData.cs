namespace Fernhollow.Model.Dwarves;

/// <summary>The herb garden as the server tells it.</summary>
public sealed record HerbGardenData
{
    public int GardenId { get; init; }
    public HerbFieldData[] Fields { get; init; } = [];
    public int[] BoostedFields { get; init; } = [];
}

/// <summary>What is on one field of the herb garden.</summary>
public sealed record HerbFieldData
{
    public int FieldId { get; init; }
    public int? HerbId { get; init; }
    public DateTime? StartTime { get; init; }

    /// <summary>The growth state, or from 1000 up the blocker.</summary>
    public int State { get; init; }

    /// <summary>The end of the blocker's removal.</summary>
    public DateTime? EventEnd { get; init; }

    public int? PremiumBlockerId { get; init; }
}
