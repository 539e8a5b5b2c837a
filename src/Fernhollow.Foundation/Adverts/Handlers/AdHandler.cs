/*
 * Turns a request to show into an ad object and relays the network unit's events for its kind to
 * outside listeners. The service calls BindService, then Initialize, which hooks the unit's events
 * until the service is destroyed. Show checks the placement and the service's state, lets the
 * subclass spawn the ad and hands it to the service, which starts it once the player permits. The
 * events here cover the whole unit, whereas an Ad follows a single auction.
 */
using Fernhollow.Foundation.Adverts.Ads;
using Fernhollow.Foundation.Adverts.Mediation;
using Fernhollow.Foundation.Services;

namespace Fernhollow.Foundation.Adverts.Handlers;

/// <summary>Shows the adverts of one kind.</summary>
public interface IAdHandler<out TAd> where TAd : Ad
{
    /// <returns>The advert, or null when none can be shown.</returns>
    TAd? Show(string? placementId = null);
}

/// <summary>Looks after one kind of advert for the <see cref="VideoAdService"/> and reports the network's events for it.</summary>
public abstract class AdHandler<TAd> : IAdHandler<TAd> where TAd : Ad
{
    private VideoAdService? _service;

    public event Action<AdInfo>? EventAdOpened;

    public event Action<AdInfo>? EventAdClosed;

    public event Action<AdInfo, AdError>? EventAdFailed;

    public string DefaultPlacementId { get; init; } = "";

    /// <summary>
    /// Follows the unit's Opened and Closed events, so it is still false while an ad loads or waits
    /// for consent.
    /// </summary>
    public bool IsShowingAd { get; private set; }

    public abstract string AdUnit { get; }

    protected VideoAdService Service => _service ?? throw new InvalidOperationException($"{this} is not bound to a service.");

    protected abstract IAdUnit Unit { get; }

    public void BindService(VideoAdService service)
    {
        service.LogInfo($"Found component: {this}");
        _service = service;
    }

    public virtual void Initialize()
    {
        Service.LogInfo($"Initializing {this}");
        // Runs before the events are hooked up, and before the service starts the network.
        InitializeInternal();
        SubscribeEvents();
        Service.WhenDestroyed(UnsubscribeEvents);
    }

    public virtual TAd? Show(string? placementId = null)
    {
        placementId = string.IsNullOrEmpty(placementId) ? DefaultPlacementId : placementId;
        if (placementId.Length == 0)
        {
            Log.Error("Cannot call AdHandler.Show without placement id without defining default placement id");
            return null;
        }

        if (!CanLoad())
        {
            return null;
        }

        Service.LogInfo($"Spawn ad {placementId}");
        var ad = SpawnAd(placementId);
        // May show the ad before returning; listeners the caller adds afterwards still hear past
        // events, because OneTimeEvent replays them.
        Service.TryShowAd(ad);
        return ad;
    }

    public override string ToString() => GetType().Name;

    protected virtual void InitializeInternal() { }

    protected abstract TAd SpawnAd(string placementId);

    protected virtual void SubscribeEvents()
    {
        Unit.Opened += HandleOpened;
        Unit.Closed += HandleClosed;
        Unit.ShowFailed += HandleShowFailed;
    }

    protected virtual void UnsubscribeEvents()
    {
        Unit.Opened -= HandleOpened;
        Unit.Closed -= HandleClosed;
        Unit.ShowFailed -= HandleShowFailed;
    }

    protected bool CanLoad()
    {
        // An unbound handler is reported and refused here instead of throwing, as the Service
        // property would.
        if (_service is null)
        {
            Log.Error(VideoAdService.NotInitialized);
        }

        return _service?.CheckAdCanBeLoaded() ?? false;
    }

    private void HandleOpened(AdInfo info)
    {
        IsShowingAd = true;
        EventAdOpened?.Invoke(info);
    }

    private void HandleClosed(AdInfo info)
    {
        IsShowingAd = false;
        EventAdClosed?.Invoke(info);
    }

    private void HandleShowFailed(AdError error, AdInfo info)
    {
        Service.LogError($"{this} failed to show ad: {error}\r\n{info}");
        EventAdFailed?.Invoke(info, error);
    }
}
