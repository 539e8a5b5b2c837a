using Fernhollow.Model.Core;
using Newtonsoft.Json;

namespace Fernhollow.Model.Premium;

/// <summary>The calls of the premium shop and of the gifts that are offers too.</summary>
public static class ApiCalls_Premium
{
    public static readonly Call<PremiumOverviewRequestData, PremiumOverviewData> PremiumOverview =
        new("api/premium/overview") { IsRefresh = true };
    public static readonly Call<PremiumBuyData, PremiumBuyResponse> PremiumBuy = new("api/premium/buy", nameof(PremiumBuyData.OfferId));

    public static readonly Call<PremiumBuyData, None> PremiumBuyToInventory =
        new("api/premium/buytoinventory", nameof(PremiumBuyData.OfferId));

    public static readonly Call<BlockerPaymentData, BlockerPaymentResponse> BlockerPayment = new(
        "api/premium/process/offer",
        nameof(BlockerPaymentData.OfferId), nameof(BlockerPaymentData.GardenId), nameof(BlockerPaymentData.FieldId))
    {
        IsRefresh = true,
    };

    public static readonly Call<None, BoosterLogResponseData> BoosterLog = new("api/premium/boosterlog");
    public static readonly Call<FreeOfferData, FreeOfferResponseData> FreeOfferCollect =
        new("api/free/collect", nameof(FreeOfferData.ConfigId));
    public static readonly Call<None, AbsenceBonusResponseData> AbsenceBonusCollect = new("api/absence/collect");
    public static readonly Call<None, DailyLoginOverviewResponseData> DailyLoginOverview =
        new("api/dailylogin/overview") { IsRefresh = true };
    public static readonly Call<None, DailyLoginCollectResponseData> DailyLoginCollect = new("api/dailylogin/collect");
}

/// <summary>Asks for the catalogue.</summary>
public sealed record PremiumOverviewRequestData(bool IsWebgl = false);

/// <summary>The whole catalogue, with this player's last purchases.</summary>
public sealed record PremiumOverviewData([property: JsonProperty("offers")] PremiumOffer[] Offers);

/// <summary>Buys the tier <paramref name="Amount"/> of an offer; garden and field name the tent that the offer clears.</summary>
public sealed record PremiumBuyData(
    string OfferId, int Currency, int Amount,
    int? GardenId = null, int? FieldId = null, bool IsMonsterGarden = false, bool IsWebgl = false);

/// <summary>The goods of a purchase, one element for each booster.</summary>
public sealed record PremiumBuyResponse(PremiumBuyResponseData[] Items);

/// <summary>Clears the tent whose offer was paid for with money.</summary>
public sealed record BlockerPaymentData(string OfferId, string? DateString, int? GardenId, int? FieldId);

/// <summary>The fields that a paid removal changed.</summary>
public sealed record BlockerPaymentResponse(BlockerPaymentResponseData[] Blockers);

/// <summary>A field after a paid removal.</summary>
public sealed record BlockerPaymentResponseData(int FieldId, int State, DateTime? StartTime = null, int? ProductId = null);

/// <summary>Collects a free offer of the configuration.</summary>
public sealed record FreeOfferData(int ConfigId);

/// <summary>The goods of a free offer.</summary>
public sealed record FreeOfferResponseData(PremiumBuyResponseData Items);

/// <summary>The goods that welcome a player back.</summary>
public sealed record AbsenceBonusResponseData(PremiumBuyResponseData Items);

/// <summary>The goods of today's gift.</summary>
public sealed record DailyLoginCollectResponseData(PremiumBuyResponseData Items);

/// <summary>The cycle of daily gifts by day, from 1, and how far the player has come.</summary>
public sealed record DailyLoginOverviewResponseData(DateTime LastCollect, Dictionary<int, PremiumOffer> Offers)
{
    public int DaysCollected { get; set; }
}

/// <summary>The boosters that the player opened last, newest first.</summary>
public sealed record BoosterLogResponseData(BoosterContentData[] Boosters);

/// <summary>One opened booster.</summary>
public sealed record BoosterContentData(PremiumBuyResponseData Content, DateTime Date, string OfferId);
