namespace Fernhollow.Foundation.Ui.Popups;

/// <summary>Owns everything shown above the scene: it pools the pop-ups, places them on layers and knows which are open.</summary>
public sealed partial class PopupModule : Component, IPopupModule
{
    private readonly OrderedDictionary<PopupTemplate, List<IPopup>> _pools = [];
    private readonly List<IPopup> _opened = [];

    public event Action<IPopup>? EventPopupOpened;

    public event Action<IPopup>? EventPopupClosed;

    public event Action<IPopup>? EventPopupClosing;

    public int CurrentMaxLayer { get; private set; }

    public IPopup? CurrentPopup { get; private set; }

    /// <summary>The opened pop-ups, in opening order.</summary>
    public IReadOnlyList<IPopup> OpenedPopups => _opened;

    public IEnumerable<IPopup> ActivePopups => _pools.Values.SelectMany(pool => pool).Where(popup => popup.Node.Active);

    public void OnRegister() => CurrentMaxLayer = 0;

    public void OnGameInitialized() => AdoptExistingLayers();

    public void Dispose()
    {
        _pools.Clear();
        _opened.Clear();
        _layers.Clear();
    }

    /// <summary>Opens a pooled instance of the template, or a new one when none is free.</summary>
    /// <remarks><paramref name="closeOthers"/> drops the pop-ups of that layer (all, without one) at once, unannounced.</remarks>
    public IPopup OpenPopup(
        PopupTemplate? template, IPopupData? data, int? layer = null, bool closeOthers = false, bool requireClickblocker = true)
    {
        if (closeOthers)
        {
            _opened.FindAll(other => layer is null || other.Layer == layer).ForEach(OnPopupClosed);
        }

        if (template is null)
        {
            throw new InvalidOperationException("Popup prefab is null! Did you maybe forget assigning a reference?");
        }

        CurrentMaxLayer = Math.Max(CurrentMaxLayer, layer ?? CurrentMaxLayer);
        var popup = _pools.GetValueOrDefault(template)?.Find(pooled => !pooled.Node.Active && !_opened.Contains(pooled));
        var number = layer ?? (popup is null ? _opened.Max(other => other.Layer) : null) ?? 0;
        var parent = ShowLayerBlocker(number, requireClickblocker);
        popup ??= Instantiate(template);
        popup.Node.SetParent(parent);

        // A reused pop-up keeps its old place among its siblings, which may be behind the one that opens it.
        popup.Node.BringToFront();
        OpenPopupInstance(popup, data, number);
        return popup;
    }

    public void ClosePopup(IPopup instance) => instance.OnClickClose();

    public void CloseCurrentPopup() => CurrentPopup?.OnClickClose();

    public void CloseAllPopups() => CloseAllPopups(ClosePopup);

    public void DestroyPopup(IPopup instance)
    {
        if (_opened.Contains(instance))
        {
            OnPopupClosed(instance);
        }

        foreach (var pool in _pools.Values)
        {
            pool.Remove(instance);
        }

        instance.Node.Destroy();
    }

    /// <summary>The first opened pop-up of exactly this class.</summary>
    public T? GetPopupOfType<T>() where T : class, IPopup => (T?)_opened.Find(popup => popup.GetType() == typeof(T));

    public bool IsPopupActive<T>() where T : class, IPopup => GetPopupOfType<T>() is { Node.ActiveInScene: true };

    /// <summary>Closes the pop-ups from the newest to the oldest, passing over those that an earlier one took with it.</summary>
    internal void CloseAllPopups(Action<IPopup> close)
    {
        foreach (var popup in Enumerable.Reverse(_opened).ToList().Where(_opened.Contains))
        {
            close(popup);
        }
    }

    private IPopup Instantiate(PopupTemplate template)
    {
        var popup = template.Instantiate().Get<IPopup>() ?? throw new InvalidOperationException("No popup component on prefab!!");
        _pools.TryAdd(template, []);
        _pools[template].Add(popup);
        popup.EventClosed += OnPopupClosed;
        if (popup is IAnimatedPopup animated)
        {
            animated.EventClosing += closing => EventPopupClosing?.Invoke(closing);
        }

        return popup;
    }

    private void OpenPopupInstance(IPopup popup, IPopupData? data, int layer)
    {
        _opened.Add(popup);
        popup.Layer = layer;
        CurrentPopup = popup;
        popup.Node.Active = true;
        popup.OnOpen(data);
        EventPopupOpened?.Invoke(popup);
    }

    private void OnPopupClosed(IPopup popup)
    {
        // Hiding a pop-up in its closing animation makes it report the end of that closing, which must not count twice.
        if (!_opened.Remove(popup))
        {
            return;
        }

        CurrentPopup = _opened.Where(other => other.Layer >= 0).MaxBy(other => other.Layer);
        CurrentMaxLayer = CurrentPopup?.Layer ?? 0;
        popup.Node.Active = false;
        if (popup.Layer is { } layer && !_opened.Exists(other => other.Layer == layer))
        {
            HideLayerBlocker(layer);
        }

        EventPopupClosed?.Invoke(popup);
    }
}
