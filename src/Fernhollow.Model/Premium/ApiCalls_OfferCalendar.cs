using Fernhollow.Model.Core;

namespace Fernhollow.Model.Premium;

/// <summary>The calls of the offer calendar. None names an offer: the server takes today's.</summary>
public static class ApiCalls_OfferCalendar
{
    public static readonly Call<None, OfferCalendarOverviewResponseData> Overview =
        new("api/calendar/overview") { IsRefresh = true };
    public static readonly Call<None, PremiumBuyResponse> Free = new("api/calendar/free");
    public static readonly Call<None, PremiumBuyResponse> WebGLBuy = new("api/calendar/webgl");
}

/// <summary>Whether a calendar runs, today's takes so far, and the start of its store packages' names.</summary>
public sealed record OfferCalendarOverviewResponseData(bool Active, int Amount, string PackageBase);
