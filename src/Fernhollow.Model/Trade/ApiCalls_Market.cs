using Fernhollow.Model.Core;
using Newtonsoft.Json;

namespace Fernhollow.Model.Trade;

/// <summary>The calls of the market, where players sell products and herbs to each other.</summary>
public static class ApiCalls_Market
{
    public static readonly Call<MarketAddData, MarketOfferIdData> Add = new("api/market/v2/add", nameof(MarketAddData.ItemId));
    public static readonly Call<MarketSearchData, MarketOffers> Search = new("api/market/v2/search");
    public static readonly Call<MarketBuyData, MarketBuyResponseData> Buy = new("api/market/v2/buy", nameof(MarketBuyData.EntryId));

    public static readonly Call<MarketOfferIdData, MarketRevokeResponseData> Revoke =
        new("api/market/v2/revoke", nameof(MarketOfferIdData.EntryId));

    public static readonly Call<None, MarketOffers> Get = new("api/market/v2/get");
    public static readonly Call<None, MarketOffers> Newest = new("api/market/v2/newest");
}

/// <summary>A new offer. The two kinds travel as their names in lower case, and the price is that of one unit.</summary>
public sealed record MarketAddData(
    string ItemType, int ItemId, int ItemAmount, string PriceType, int PriceId, int PriceAmount, bool IsBuyOrder)
{
    public static MarketAddData Of(MarketItem item, int amount, int price) =>
        new(item.Type.WireName(), item.Id, amount, MarketPriceType.Currency.WireName(), CurrencyIds.Money, price, IsBuyOrder: false);
}

/// <summary>What the offers must match; null matches all.</summary>
public sealed record MarketSearchData(string? ItemType = null, int? ItemId = null, bool? IsBuyOrder = null, string? UserId = null)
{
    public static MarketSearchData For(MarketItem item) => new(item.Type.WireName(), item.Id);
}

/// <summary>Asks for some units of an offer.</summary>
public sealed record MarketBuyData(string EntryId, int Amount);

/// <summary>Names an offer.</summary>
public sealed record MarketOfferIdData(string EntryId);

/// <summary>The units that were sold: fewer than asked for, or none, if another buyer was quicker.</summary>
public sealed record MarketBuyResponseData(int AmountBought);

/// <summary>The unsold units, which are free to use again.</summary>
public sealed record MarketRevokeResponseData(int ReturnedAmount);

/// <summary>Units of one item at a price each.</summary>
public sealed record MarketOffer
{
    /// <summary>The name of the notification that follows a sale.</summary>
    public const string PendingEarnings = "market_pending_earnings";

    public string Id { get; init; } = "";

    /// <summary>The seller.</summary>
    public string UserId { get; init; } = "";

    public MarketItemType ItemType { get; init; }
    public int ItemId { get; init; }

    /// <summary>The units still offered.</summary>
    public int ItemAmount { get; set; }

    public MarketPriceType PriceType { get; init; }
    public int PriceAmount { get; init; }
    public int PriceId { get; init; } = CurrencyIds.Money;
    public bool IsBuyOrder { get; init; }
    public UserData UserData { get; init; } = new();
    public DateTime Created { get; init; }

    [JsonIgnore]
    public MarketItem Item => new(ItemType, ItemId);
}

/// <summary>A list of offers. With the player's own comes, once, what they have sold and earned since the last such list.</summary>
public sealed record MarketOffers(List<MarketOffer> Entries)
{
    public Dictionary<MarketItemType, Dictionary<int, int>> ItemsToUnlock { get; init; } = [];
    public Dictionary<MarketPriceType, Dictionary<int, long>> Earnings { get; init; } = [];
}
