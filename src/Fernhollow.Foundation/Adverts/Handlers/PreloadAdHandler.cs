/*
 * Tracks the next ad through NotLoaded, Loading and Loaded, and starts loads on the occasions its
 * strategy names: network start, the end of an ad, or a failed load. Preload moves the state to
 * Loading, and the unit's Ready or LoadFailed event settles it. Show does not require Loaded,
 * since an ad that is not loaded yet waits for Ready by itself. When a shown ad ends, the state
 * falls back to NotLoaded and the cycle can begin again.
 */
using Fernhollow.Foundation.Adverts.Ads;
using Fernhollow.Foundation.Adverts.Mediation;
using Fernhollow.Foundation.Services;

namespace Fernhollow.Foundation.Adverts.Handlers;

/// <summary>When a handler loads its next advert without being asked.</summary>
[Flags]
public enum PreloadStrategy { None = 0, OnInitialize = 1, AfterAd = 2, AfterFailedLoad = 4, Always = -1 }

/// <summary>How far a handler's next advert has come.</summary>
public enum PreloadStatus { NotLoaded, Loading, Loaded }

/// <summary>Tells that an advert has become available, or no longer is.</summary>
public delegate void AdAvailabilityDelegate(AdInfo? info, bool available);

/// <summary>A handler that keeps an advert loaded ahead of time.</summary>
public abstract class PreloadAdHandler<TAd> : AdHandler<TAd> where TAd : PreloadedVideoAd
{
    private const float RetrySeconds = 10;

    private PreloadStatus _status;

    public event AdAvailabilityDelegate? EventAdLoadedChanged;

    public event Action<AdInfo>? EventAdReady;

    public PreloadStrategy Strategy { get; init; }

    public bool IsLoaded => _status == PreloadStatus.Loaded;

    public bool IsLoading => _status == PreloadStatus.Loading;

    public override void Initialize()
    {
        base.Initialize();
        // Always is -1, which has all bits set, so it passes each of these flag tests.
        if (Strategy.HasFlag(PreloadStrategy.OnInitialize))
        {
            // Loading needs a started network; if it has started already, the event calls Preload
            // at once.
            Service.InitializedEvent.Handle(Preload);
        }
    }

    public void Preload()
    {
        if (!CanLoad())
        {
            return;
        }

        // A second load is refused while one is running or a loaded ad is waiting to be shown.
        if (_status != PreloadStatus.NotLoaded)
        {
            Service.LogError($"{this} was already {_status}");
            return;
        }

        _status = PreloadStatus.Loading;
        Unit.Load();
    }

    public override TAd? Show(string? placementId = null)
    {
        var ad = base.Show(placementId);
        // With Loading, the new ad waits for the load in progress; with Loaded, it is shown
        // without another.
        if (ad is not null && _status == PreloadStatus.NotLoaded)
        {
            Unit.Load();
        }

        // The service added its own OnEnded listener during base.Show, so CurrentAd is already
        // cleared when HandleAdEnded runs.
        ad?.OnEnded(HandleAdEnded);
        return ad;
    }

    /// <summary>Writes every event of this handler to the service's log.</summary>
    internal virtual void LogEvents(string kind)
    {
        EventAdClosed += info => Service.LogInfo($"{kind}: EventAdClosed {info}");
        EventAdFailed += (info, error) => Service.LogInfo($"{kind}: EventAdFailed {info} {error}");
        EventAdOpened += info => Service.LogInfo($"{kind}: EventAdOpened {info}");
        EventAdReady += info => Service.LogInfo($"{kind}: EventAdReady {info}");
        EventAdLoadedChanged += (info, available) => Service.LogInfo($"{kind}: EventAdLoadedChanged {info} {available}");
    }

    protected override void SubscribeEvents()
    {
        base.SubscribeEvents();
        Unit.Ready += HandleReady;
        Unit.LoadFailed += HandleLoadFailed;
    }

    protected override void UnsubscribeEvents()
    {
        base.UnsubscribeEvents();
        Unit.Ready -= HandleReady;
        Unit.LoadFailed -= HandleLoadFailed;
    }

    private void HandleReady(AdInfo info)
    {
        _status = PreloadStatus.Loaded;
        EventAdLoadedChanged?.Invoke(info, true);
        EventAdReady?.Invoke(info);
    }

    private void HandleLoadFailed(AdError error)
    {
        Service.LogError($"{this} failed to load ad: {error}");
        _status = PreloadStatus.NotLoaded;
        if (Strategy.HasFlag(PreloadStrategy.AfterFailedLoad))
        {
            Service.CallDelayed(Retry, RetrySeconds);
        }
    }

    private void Retry()
    {
        // The end of an advert may have started another load meanwhile.
        if (_status == PreloadStatus.NotLoaded)
        {
            Preload();
        }
    }

    private void HandleAdEnded(Ad ad)
    {
        // Must come before Preload, which would otherwise refuse.
        _status = PreloadStatus.NotLoaded;
        // Info is null if the ad ended before recognising an event, for example when a preloaded
        // one is declined at the consent question.
        EventAdLoadedChanged?.Invoke(ad.Info, false);
        if (Strategy.HasFlag(PreloadStrategy.AfterAd))
        {
            Preload();
        }
    }
}
