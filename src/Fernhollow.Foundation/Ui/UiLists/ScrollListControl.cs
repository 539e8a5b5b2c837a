using System.Diagnostics.CodeAnalysis;

namespace Fernhollow.Foundation.Ui.UiLists;

/// <summary>A paged grid that scrolls and snaps, over its own children or over recycled elements for a data list.</summary>
/// <remarks>Given a size, it shows as many cells as fit; left to fit its content, it is one page large.</remarks>
public partial class ScrollListControl : Node, ILateUpdate
{
    [SuppressMessage("Performance", "CA1859", Justification = "A pooled provider takes its place.")]
    private IListElementProvider _provider;
    private bool _dimensionsChanged;

    public ScrollListControl()
    {
        HitTarget = true;
        TrChildren = new Node("Content") { ClipsChildren = true }.Fill();
        TrChildren.SetParent(this);
        _provider = TrChildren.Add(new AutoElementProvider());
        TrChildren.Add(new RectTransformDimensionWatcher()).EventDimensionsChanged += _ => _dimensionsChanged = true;
        View.EventPositionChanged += ShowOnScrollbar;
        View.EventSizeChanged += (_, _) => RefreshControls();
        View.EventPageIndexChanged += _ => RefreshButtons();
        View.EventElementIndexChanged += _ => RefreshButtons();
    }

    public ScrollListView View { get; } = new();

    /// <summary>The viewport, which holds the elements. Children added to the list go here.</summary>
    public Node TrChildren { get; }

    public int Count => _provider.Count;

    public bool UsesAutoProvider => _provider is AutoElementProvider;

    /// <summary>Whether the cells of a page follow from the list's size, and not the size from them.</summary>
    public bool AutoElementCount => FixedWidth is not null || FixedHeight is not null || AnchorMin != AnchorMax || Growth > 0;

    /// <summary>Shows data. An element is initialised whenever it comes into view, and may have shown another item before.</summary>
    public void Init<TPrefab, TData>(
        Func<TPrefab> prefab, IReadOnlyList<TData> data, Action<TPrefab, TData> onInit, Action<TPrefab>? onCreated = null)
        where TPrefab : Node
    {
        if (_provider is not PooledListElementProvider<TPrefab, TData> pooled)
        {
            (_provider as Component)?.DestroyNow();
            (_provider as IDisposable)?.Dispose();
            _provider = pooled = new PooledListElementProvider<TPrefab, TData>();
        }

        pooled.Init(prefab, data, TrChildren, onInit, onCreated);
        View.Init(pooled);
    }

    /// <summary>Applies changed settings of the view at once.</summary>
    public void RefreshLayout()
    {
        TrChildren.Fill(View.Padding);
        InvalidateLayout();
        RebuildLayout();
        FollowSize();
    }

    void ILateUpdate.LateUpdate()
    {
        if (_dimensionsChanged)
        {
            FollowSize();
        }
    }

    protected override void Adopt(Node child) => TrChildren.Add(child);

    protected override void OnCreate() => TrChildren.Fill(View.Padding);

    protected override void OnStart()
    {
        if (UsesAutoProvider)
        {
            View.Init(_provider);
        }

        HookControls();
    }

    protected override LayoutSize MeasureWidth() => Measure(Axis.Horizontal);

    protected override LayoutSize MeasureHeight() => Measure(Axis.Vertical);

    // Counts that follow the size must not bear on it in turn.
    private LayoutSize Measure(Axis axis) => AutoElementCount
        ? new LayoutSize(0, axis.Of(View.Padding) + axis.Of(View.CellSize + View.ElementMargin))
        : new LayoutSize(View.PageExtent(axis), View.PageExtent(axis));

    private void FollowSize()
    {
        _dimensionsChanged = false;
        if (TrChildren is not { Width: > 0, Height: > 0 })
        {
            return;
        }

        if (AutoElementCount)
        {
            View.UpdateViewportElementCount(TrChildren.Size);
        }

        View.OnDimensionsChanged(TrChildren.Size);
        View.Rebuild(rebuildAll: true);
    }
}
