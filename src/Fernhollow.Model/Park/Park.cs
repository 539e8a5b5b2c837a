namespace Fernhollow.Model.Park;

/// <summary>One park of a player, as it is laid out.</summary>
public sealed class Park
{
    public string Id { get; init; } = "";

    public int ParkConfigId { get; init; }

    public float Popularity { get; init; }

    /// <summary>That of all the owner's parks together, which decides how fast the well fills.</summary>
    public float TotalPopularity { get; init; }

    public List<int> BoughtExtensions { get; init; } = [];

    /// <summary>A cell that is not listed has the park's base ground and no path.</summary>
    public List<ParkCell> Cells { get; init; } = [];

    public List<ParkDecoration> Decorations { get; init; } = [];

    public List<ParkDecoration> ContestDecorations { get; init; } = [];
}

/// <summary>The path and the ground of a cell, by their ids; 0 is none.</summary>
public sealed record ParkCell(int X, int Y, int Path, int Ground);

/// <summary>A decoration that stands in a park, with its lowest cell.</summary>
public sealed record ParkDecoration(string Id, int Decoration, int X, int Y, bool IsMirrored)
{
    /// <summary>When a contest decoration next has a pin to collect.</summary>
    public DateTime? NextPin { get; init; }
}

/// <summary>The player's wishing well, which all their parks share.</summary>
public sealed class ParkWishingWell
{
    public int Level { get; set; } = 1;

    public DateTime LastUpdate { get; set; }

    /// <summary>The coins in it at <see cref="LastUpdate"/>.</summary>
    public float CurrentValue { get; set; }

    public int Storage { get; set; }

    public int? ParkRangerLevel { get; set; }

    /// <summary>The coins in it at a later time, fractions included.</summary>
    public float ValueAt(DateTime now, int coinsPerHour) =>
        Math.Min(Storage, CurrentValue + (float)(Math.Max(0, (now - LastUpdate).TotalHours) * coinsPerHour));

    /// <summary>Books what has flowed in, which must happen before its rate or its size changes.</summary>
    public void Settle(DateTime now, int coinsPerHour)
    {
        CurrentValue = ValueAt(now, coinsPerHour);
        LastUpdate = now;
    }
}
