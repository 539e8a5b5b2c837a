/*
 * Supplies the preloading handler with the interstitial unit and passes IsLoaded to each new ad,
 * so that one already loaded need not wait for Ready.
 */
using Fernhollow.Foundation.Adverts.Ads;
using Fernhollow.Foundation.Adverts.Mediation;

namespace Fernhollow.Foundation.Adverts.Handlers;

/// <summary>Loads and shows interstitials.</summary>
public sealed class InterstitialAdHandler : PreloadAdHandler<InterstitialAd>
{
    public override string AdUnit => AdUnits.Interstitial;

    protected override IAdUnit Unit => Service.Mediation.Interstitial;

    protected override InterstitialAd SpawnAd(string placementId) => new(Unit, placementId, IsLoaded);
}
