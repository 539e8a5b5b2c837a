namespace Fernhollow.Model.Core.Config;

/// <summary>The base tuning values, which can be read before the tables are.</summary>
public class ConfigData
{
    /// <summary>The lowest application version that may use this configuration.</summary>
    public string MinGameVersion { get; init; } = "";

    public int MaxFriendsCount { get; init; }
    public int MarketShowAmount { get; init; }

    /// <summary>In percent of an offer's price.</summary>
    public int MarketFee { get; init; }

    /// <summary>Without the slots that a player has bought.</summary>
    public int MaxMarketOfferCount { get; init; }

    public int MaxContractCount { get; init; }

    /// <summary>In percent of a contract's price.</summary>
    public int ContractFee { get; init; }

    /// <summary>The percent by which a market price may differ from the product's.</summary>
    public int PriceRange { get; init; }

    public int PremiumPriceRange { get; init; }

    /// <summary>The most units of one product that the store offers.</summary>
    public int MaxProducts { get; init; }

    public int SummerStormPrice { get; init; }
    public int FreeSummerStorms { get; init; }
    public int RainbowMax { get; init; }
    public int RainbowCoinPrice { get; init; }
    public bool ShowDonateTip { get; init; }

    /// <summary>How far a market price may lie below or above a base price.</summary>
    public int PriceSpread(int price, bool isPremium) => (int)(price / 100f * (isPremium ? PremiumPriceRange : PriceRange));
}
