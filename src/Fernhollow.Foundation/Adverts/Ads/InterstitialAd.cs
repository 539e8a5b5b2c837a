using Fernhollow.Foundation.Adverts.Mediation;

namespace Fernhollow.Foundation.Adverts.Ads;

/// <summary>An advert between two scenes, without a reward.</summary>
public sealed class InterstitialAd(IAdUnit unit, string placementId, bool preloaded) : PreloadedVideoAd(unit, placementId, preloaded)
{
    public override string AdUnitName => AdUnits.Interstitial;
}
