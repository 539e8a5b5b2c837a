/*
 * Joins two conditions, started and loaded, through a one-time event: Start adds a listener that
 * shows the unit, and the event fires from the constructor for a preloaded ad or on the unit's
 * Ready otherwise. Whichever condition comes second triggers the show. A failed load ends the ad
 * without showing it.
 */
using Fernhollow.Foundation.Adverts.Mediation;

namespace Fernhollow.Foundation.Adverts.Ads;

/// <summary>An advert that plays as soon as it is both started and loaded.</summary>
public abstract class PreloadedVideoAd : Ad
{
    private readonly OneTimeEvent<Ad> _loaded = new();
    private readonly OneTimeEvent<Ad, AdError> _loadFailed = new();

    protected PreloadedVideoAd(IAdUnit unit, string placementId, bool preloaded) : base(unit, placementId)
    {
        WasPreloaded = Loaded = preloaded;
        if (preloaded)
        {
            // No listener exists yet, but the event remembers, so a later Start shows the ad at
            // once.
            _loaded.Invoke(this);
        }

        unit.Ready += HandleReady;
        unit.LoadFailed += HandleLoadFailed;
    }

    public bool Loaded { get; private set; }

    public bool WasPreloaded { get; }

    public Ad OnLoaded(Action<Ad> listener) => Listen(_loaded, listener);

    public override Ad OnFailed(Action<Ad, AdError> listener)
    {
        // One listener serves both failures, of loading and of showing.
        _loadFailed.Handle(listener);
        return base.OnFailed(listener);
    }

    public override void Start() => OnLoaded(_ => Unit.Show(PlacementId));

    protected override void Unsubscribe()
    {
        base.Unsubscribe();
        Unit.Ready -= HandleReady;
        Unit.LoadFailed -= HandleLoadFailed;
    }

    private void HandleReady(AdInfo info)
    {
        if (IsThisAd(info))
        {
            Loaded = true;
            _loaded.Invoke(this);
        }
    }

    // A failed load names no auction, so it fails every live advert of the kind.
    private void HandleLoadFailed(AdError error)
    {
        _loadFailed.Invoke(this, error);
        End();
    }
}
