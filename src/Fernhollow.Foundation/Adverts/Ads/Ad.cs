using Fernhollow.Foundation.Adverts.Mediation;

namespace Fernhollow.Foundation.Adverts.Ads;

/// <summary>One showing of an advert: it picks its own events out of the network's and reports each of them once.</summary>
public abstract class Ad
{
    private readonly OneTimeEvent<Ad> _opened = new(), _closed = new(), _canceled = new(), _ended = new();
    private readonly OneTimeEvent<Ad, AdError> _showFailed = new();

    protected Ad(IAdUnit unit, string placementId)
    {
        (Unit, PlacementId) = (unit, placementId);
        unit.Opened += HandleOpened;
        unit.Closed += HandleClosed;
        unit.ShowFailed += HandleShowFailed;
    }

    public string PlacementId { get; }

    /// <summary>Null until the advert has recognised its first event.</summary>
    public AdInfo? Info { get; private set; }

    public bool IsShowing { get; private set; }

    public abstract string AdUnitName { get; }

    protected IAdUnit Unit { get; }

    public Ad OnOpened(Action<Ad> listener) => Listen(_opened, listener);

    public Ad OnClosed(Action<Ad> listener) => Listen(_closed, listener);

    public Ad OnCanceled(Action<Ad> listener) => Listen(_canceled, listener);

    /// <summary>The last event, however the advert went.</summary>
    public Ad OnEnded(Action<Ad> listener) => Listen(_ended, listener);

    public virtual Ad OnFailed(Action<Ad, AdError> listener)
    {
        _showFailed.Handle(listener);
        return this;
    }

    public abstract void Start();

    public void End()
    {
        // First, since a listener may preload the next advert, which this one must not take for its own.
        Unsubscribe();
        _ended.Invoke(this);
    }

    public void InvokeCanceled()
    {
        _canceled.Invoke(this);
        End();
    }

    public override string ToString() => $"{GetType().Name}({PlacementId})";

    protected virtual void Unsubscribe()
    {
        Unit.Opened -= HandleOpened;
        Unit.Closed -= HandleClosed;
        Unit.ShowFailed -= HandleShowFailed;
    }

    /// <summary>The advert adopts the first auction of its kind that it hears of, and follows only that one.</summary>
    protected bool IsThisAd(AdInfo info)
    {
        if (Info is null && string.Equals(info.AdUnit, AdUnitName, StringComparison.OrdinalIgnoreCase))
        {
            Info = info;
        }

        return IronSourceAdInfoComparer.Instance.Equals(Info, info);
    }

    protected Ad Listen(OneTimeEvent<Ad> happening, Action<Ad> listener)
    {
        happening.Handle(listener);
        return this;
    }

    private void HandleOpened(AdInfo info)
    {
        if (IsThisAd(info))
        {
            IsShowing = true;
            _opened.Invoke(this);
        }
    }

    private void HandleClosed(AdInfo info)
    {
        if (IsThisAd(info))
        {
            IsShowing = false;
            _closed.Invoke(this);
            End();
        }
    }

    private void HandleShowFailed(AdError error, AdInfo info)
    {
        if (IsThisAd(info))
        {
            _showFailed.Invoke(this, error);
            End();
        }
    }
}
