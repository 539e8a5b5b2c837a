/*
 * Adds the unit's reward event to the preloaded ad and passes on a reward only when its auction is
 * the one this ad follows.
 */
using Fernhollow.Foundation.Adverts.Mediation;

namespace Fernhollow.Foundation.Adverts.Ads;

/// <summary>A video that earns the player a reward.</summary>
public sealed class RewardedVideoAd : PreloadedVideoAd
{
    private readonly OneTimeEvent<Ad, AdPlacement> _reward = new();

    public RewardedVideoAd(IAdUnit unit, string placementId, bool preloaded) : base(unit, placementId, preloaded) =>
        unit.Rewarded += HandleReward;

    public override string AdUnitName => AdUnits.RewardedVideo;

    /// <summary>
    /// Returns the rewarded type, so it must precede OnFailed or OnClosed in a chain, as those
    /// return Ad.
    /// </summary>
    public RewardedVideoAd OnReward(Action<Ad, AdPlacement> listener)
    {
        _reward.Handle(listener);
        return this;
    }

    protected override void Unsubscribe()
    {
        base.Unsubscribe();
        Unit.Rewarded -= HandleReward;
    }

    private void HandleReward(AdPlacement placement, AdInfo info)
    {
        if (IsThisAd(info))
        {
            _reward.Invoke(this, placement);
        }
    }
}
