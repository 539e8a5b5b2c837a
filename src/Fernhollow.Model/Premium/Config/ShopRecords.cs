using Newtonsoft.Json;

namespace Fernhollow.Model.Premium.Config;

/// <summary>A tab of the premium shop.</summary>
public sealed class DataShopCategory
{
    public string Id { get; init; } = "";
    public string Name { get; init; } = "";
    public bool HideInOverview { get; init; }
    public bool PremiumOnly { get; init; }
    public bool DailyRefresh { get; init; }
    public int? DailyItems { get; init; }
}

/// <summary>How much room the offers of a style take.</summary>
public sealed class DataShopStyles
{
    public int Id { get; init; }
    public ShopStyle Name { get; init; }
    public bool CompleteRow { get; init; }
}

/// <summary>A package of the store as the shop lists it.</summary>
public sealed class DataPaymentPackage
{
    public int Id { get; init; }
    public string PackageName { get; init; } = "";
    public int Currency { get; init; }
    public int PremiumDuration { get; init; }
    public int Icon { get; init; } = 1;
    public bool HideInShop { get; init; }
}

/// <summary>A research card of the booster packs.</summary>
public sealed class DataUpgradeCard
{
    public int Id { get; init; }
    public int Amount { get; init; }

    /// <summary>The end of the card's text key.</summary>
    [JsonProperty("cardName")]
    public string Name { get; init; } = "";

    public UpgradeCardType UpgradeCardType => (UpgradeCardType)Id;
}
