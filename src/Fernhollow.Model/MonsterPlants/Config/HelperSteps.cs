using Fernhollow.Model.Core;

namespace Fernhollow.Model.MonsterPlants.Config;

/// <summary>What reaching a level takes, and how strongly and for how many minutes a dwarf or a bee works there.</summary>
public abstract class HelperLevelStep
{
    public int Id { get; init; }
    public int Level { get; init; }
    public int SCPrice { get; init; }
    public int BoostAmount { get; init; }
    public int BoostCooldown { get; init; }

    /// <summary>The copies that reaching the level uses up.</summary>
    public abstract int Copies();
}

/// <summary>The price of a dwarf's or a bee's boost level, and the strength it adds.</summary>
public abstract class HelperBoostStep
{
    public int Id { get; init; }
    public int Level { get; init; }
    public int? SCPrice { get; init; }
    public int? HCPrice { get; init; }
    public int BoostIncrease { get; init; }

    /// <summary>A step with a premium price is sold for that alone.</summary>
    public (int Currency, int Amount) Price() =>
        HCPrice is > 0 and { } premium ? (CurrencyIds.Premium, premium) : (CurrencyIds.Money, Math.Max(SCPrice ?? 0, 0));
}

/// <summary>What a kind of dwarf and a kind of bee have in common.</summary>
public abstract class DataHelper
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public int? FavouriteProduct { get; init; }
    public int? FavouriteBonusPercent { get; init; }
    public int Rarity { get; init; }

    /// <summary>What a strength is worth on top when it works for a product.</summary>
    public int FavouriteBonus(int productId, int strength) =>
        productId == FavouriteProduct ? strength * (FavouriteBonusPercent ?? 0) / 100 : 0;
}
