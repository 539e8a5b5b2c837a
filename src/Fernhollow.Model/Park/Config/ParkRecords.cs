namespace Fernhollow.Model.Park.Config;

/// <summary>A park and its rectangle on the grid.</summary>
public sealed class DataPark
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public int StartX { get; init; }
    public int StartY { get; init; }
    public int Width { get; init; }
    public int Height { get; init; }
    public int Setting { get; init; }
    public bool Visitor { get; init; }
    public bool Free { get; init; }
    public int Currency { get; init; }
    public int Price { get; init; }
    public int BaseGround { get; init; }
}

/// <summary>One step of raising how many of a decoration may be bought.</summary>
public sealed class DataParkLimitIncrease : ITwoPrices
{
    public int Id { get; init; }
    public int IncreaseAmount { get; init; }
    public int? Currency { get; init; }
    public int? CurrencyAmount { get; init; }
    public int? HardCurrency { get; init; }
    public int? HardCurrencyAmount { get; init; }
}

/// <summary>A popularity level and the coins an hour that it brings to the wishing well.</summary>
public sealed class DataParkPopularity
{
    public int Id { get; init; }
    public int Level { get; init; }
    public int Popularity { get; init; }
    public int Currency { get; init; }
    public int Amount { get; init; }
}

/// <summary>A level of the wishing well and the price of upgrading it.</summary>
public sealed class DataParkWishingWellStorage
{
    public int Id { get; init; }
    public int Level { get; init; }
    public int Storage { get; init; }
    public int Currency { get; init; }
    public int Amount { get; init; }
    public string SkinName { get; init; } = "";
}

/// <summary>Something that is sold for a plain currency, a premium one, or either.</summary>
public interface ITwoPrices
{
    int? Currency { get; }

    int? CurrencyAmount { get; }

    int? HardCurrency { get; }

    int? HardCurrencyAmount { get; }
}
