using Fernhollow.Model.Core.Config;

namespace Fernhollow.Model.Trade;

/// <summary>A product or a herb, as something that players trade.</summary>
public readonly record struct MarketItem(MarketItemType Type, int Id)
{
    public bool IsHerb => Type == MarketItemType.Herb;

    public static MarketItem Product(int id) => new(MarketItemType.Product, id);

    public bool IsIn(FernConfigData config) => IsHerb ? config.Herbs.ContainsKey(Id) : config.Products.ContainsKey(Id);

    /// <summary>The base price of one unit, and the least and the most that a seller may ask.</summary>
    public (int Min, int Base, int Max) Prices(FernConfigData config) => IsHerb
        ? (config.Herbs[Id].GetMinPrice(config), config.Herbs[Id].Price, config.Herbs[Id].GetMaxPrice(config))
        : (config.Products[Id].GetMinPrice(config), config.Products[Id].Price, config.Products[Id].GetMaxPrice(config));
}

/// <summary>What client and server must conclude alike about trade between players.</summary>
public static class TradeRules
{
    /// <summary>In single precision, by which some fees fall one short of the exact figure: 420 at 15 percent gives 62.</summary>
    public static int Fee(long total, int percent) => (int)(total / 100f * percent);

    public static string WireName(this MarketItemType type) => $"{type}".ToLowerInvariant();

    public static string WireName(this MarketPriceType type) => $"{type}".ToLowerInvariant();
}
