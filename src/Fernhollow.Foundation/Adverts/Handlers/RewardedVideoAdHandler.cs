/*
 * Supplies the preloading handler with the rewarded video unit and adds that unit's reward event,
 * which is relayed for the whole unit rather than for a single ad.
 */
using Fernhollow.Foundation.Adverts.Ads;
using Fernhollow.Foundation.Adverts.Mediation;
using Fernhollow.Foundation.Services;

namespace Fernhollow.Foundation.Adverts.Handlers;

/// <summary>Loads and shows rewarded videos.</summary>
public sealed class RewardedVideoAdHandler : PreloadAdHandler<RewardedVideoAd>
{
    public event Action<AdPlacement, AdInfo>? EventRewardedVideoAd;

    public override string AdUnit => AdUnits.RewardedVideo;

    protected override IAdUnit Unit => Service.Mediation.RewardedVideo;

    internal override void LogEvents(string kind)
    {
        EventRewardedVideoAd += (placement, info) => Service.LogInfo($"{kind}: EventRewardedVideoAd {info} {placement}");
        base.LogEvents(kind);
    }

    /// <summary>
    /// Runs before StartNetwork is called, so that loads come from this handler, whose status
    /// tracks them.
    /// </summary>
    protected override void InitializeInternal() => Service.Mediation.LoadRewardedVideoManually();

    /// <summary>
    /// IsLoaded is read at this moment; false makes the ad wait for Ready.
    /// </summary>
    protected override RewardedVideoAd SpawnAd(string placementId) => new(Unit, placementId, IsLoaded);

    protected override void SubscribeEvents()
    {
        base.SubscribeEvents();
        Unit.Rewarded += HandleReward;
    }

    protected override void UnsubscribeEvents()
    {
        base.UnsubscribeEvents();
        Unit.Rewarded -= HandleReward;
    }

    private void HandleReward(AdPlacement placement, AdInfo info) => EventRewardedVideoAd?.Invoke(placement, info);
}
