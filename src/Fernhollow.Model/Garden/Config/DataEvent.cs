namespace Fernhollow.Model.Garden.Config;

/// <summary>A kind of blocker; its id is the state of a field that it blocks.</summary>
public sealed class DataEvent
{
    public int Id { get; init; }

    /// <summary>The lowest player level at which it appears.</summary>
    public int Level { get; init; }

    public int Chance { get; init; }

    /// <summary>The most that the server places in one garden.</summary>
    public int MaxSpawn { get; init; }

    /// <summary>For aphids, the extra value of the spreading check.</summary>
    public int Additional { get; init; }

    public PriceCalculationType PriceCalculation { get; init; }
    public string? PremiumOfferId { get; init; }
    public int Duration { get; init; }
    public int DurationVideo { get; init; }
    public bool RemoveAll { get; init; }
    public bool RemoveAllOnVideo { get; init; }
    public bool AllowVideo { get; init; }
}
