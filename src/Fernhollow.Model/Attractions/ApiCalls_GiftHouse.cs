using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Premium;

namespace Fernhollow.Model.Attractions;

/// <summary>The calls of the gift house.</summary>
public static class ApiCalls_GiftHouse
{
    public static readonly Call<None, GiftHouseOverview> Overview = new("api/gifthouse/overview");
    public static readonly Call<GiftHouseSendData, GiftHouseSendResponse> Send = new("api/gifthouse/send", "PartnerId");
    public static readonly Call<None, None> SendRefresh = new("api/gifthouse/send/refresh");
    public static readonly Call<None, None> LoginCollect = new("api/gifthouse/login/collect");
    public static readonly Call<GiftHouseRedeemCodeData, GiftHouseCodeRedeemResponse> RedeemCode = new("api/gifthouse/redeem/code", "Code");
    public static readonly Call<None, None> ReferralCollect = new("api/gifthouse/referral/collect");
}

/// <summary>The player's progress in the gift house. Times are seconds since 1970.</summary>
public sealed record GiftHouseOverview
{
    public int LastLogin { get; set; }
    public int LoginProgress { get; set; }
    public int LastHCSend { get; set; }
    public int VideoProgress { get; set; }
    public int LastReferral { get; set; }

    /// <summary>How long it is until the next gift can be sent; zero or less if it can.</summary>
    public TimeSpan SendWait(FernConfigData config, DateTime now) => Wait(LastHCSend, config.GifthouseSendCooldown, now);

    /// <summary>How long it is until the next invitation is rewarded; zero or less if it is.</summary>
    public TimeSpan ReferralWait(FernConfigData config, DateTime now) => Wait(LastReferral, config.GifthouseReferralCooldown, now);

    private static TimeSpan Wait(int last, int days, DateTime now) => DateTime.UnixEpoch.AddSeconds(last).AddDays(days) - now;
}

/// <summary>The receiver of a gift.</summary>
public sealed record GiftHouseSendData(string PartnerId);

/// <summary>The name of the receiver of a gift.</summary>
public sealed record GiftHouseSendResponse(string? Username);

/// <summary>A gift code, as it was typed.</summary>
public sealed record GiftHouseRedeemCodeData(string Code);

/// <summary>The goods of a gift code.</summary>
public sealed record GiftHouseCodeRedeemResponse(PremiumBuyResponseData? Content);
