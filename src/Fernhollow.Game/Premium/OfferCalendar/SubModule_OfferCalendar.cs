/*
 * Posts the overview, free take and WebGL purchase requests and hands their answers to
 * OfferCalendarManager, which holds the state.
 */
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Loading;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.OfferCalendar;

/// <summary>The calls of the offer calendar, whose answers go to its manager.</summary>
public sealed class SubModule_OfferCalendar : SubModule<SubModule_OfferCalendar>
{
    private static OfferCalendarManager Manager => OfferCalendarManager.Instance;

    public void GetOverview() => Post(ApiCalls_OfferCalendar.Overview, Manager.RefreshData, Log.Warning);

    /// <summary>
    /// Keeps the requested offer with the call, so the credit does not depend on what ActiveOffer
    /// is by then.
    /// </summary>
    public void GetFreeCalenderDay(PremiumOffer offer) =>
        Post(ApiCalls_OfferCalendar.Free, answer => Manager.AddFree(offer, answer), error =>
        {
            // AddFree does not run on an error, so the loading screen is closed here.
            FernLoadingService.Instance.HideLoading();
            Log.Error($"Tried to get free: {error}");
        });

    public void BuyWebGL() =>
        Post(ApiCalls_OfferCalendar.WebGLBuy, Manager.WebGLBuy, error => Log.Error($"Tried to buy webgl offer: {error}"));
}
