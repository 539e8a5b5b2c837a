namespace Fernhollow.Model.Garden.Config;

/// <summary>The price and time of removing one blocker in one biome.</summary>
public abstract class DataEventPrice
{
    public int Id { get; init; }
    public int Biome { get; init; }
    public int Event { get; init; }
    public int CurrencySC { get; init; }
    public int PriceSC { get; init; }
    public int CurrencyHC { get; init; }
    public int PriceHC { get; init; }
    public int Duration { get; init; }
    public int DurationVideo { get; init; }
}

/// <summary>The price of a player's n-th removal of a kind of blocker.</summary>
public sealed class DataEventCountPrice : DataEventPrice
{
    public int Count { get; init; }
}

/// <summary>The price of removing a kind of blocker at a player level.</summary>
public sealed class DataEventLevelPrice : DataEventPrice
{
    public int Level { get; init; }
}
