/*
 * Turns a scroll position into placed elements. Init attaches a provider, and from then on each
 * change of Position, count or size runs UpdateElementsPosition, which asks the provider for the
 * elements around the viewport, places them and then raises the events. Rebuild does the same and
 * also announces the counts. Until Init has run there is no provider, and the list counts as
 * empty.
 */
namespace Fernhollow.Foundation.Ui.UiLists;

/// <summary>The geometry of a scroll list, and the placing of the elements that are in view.</summary>
public sealed partial class ScrollListView
{
    private IListElementProvider? _elementProvider;
    private float _position;
    private int _lastElementIndex, _lastPageIndex;

    public event Action<float>? EventPositionChanged;

    /// <summary>The number of elements or of pages may have changed.</summary>
    public event Action<int, int>? EventSizeChanged;

    public event Action<int>? EventElementIndexChanged;

    public event Action<int>? EventPageIndexChanged;

    /// <summary>Whether elements are made as wide as their cells.</summary>
    public bool ControlElementWidth { get; set; }

    public bool ControlElementHeight { get; set; }

    /// <summary>From 0 at the start to 1 at the end, and beyond them while the list is pulled too far.</summary>
    public float Position
    {
        get => _position;
        set
        {
            _position = value;
            UpdateElementsPosition(rebuildAll: false);
        }
    }

    /// <summary>The first element of the line nearest to the viewport's start.</summary>
    public int ElementIndex => GetVisualIndex(_position);

    /// <summary>
    /// Rounding moves the index on about halfway through a page: 1.6 gives page 2.
    /// </summary>
    public int PageIndex => (int)MathF.Round(GetFloatingPointPageIndex(_position));

    public void UpdateElementsPosition(bool rebuildAll)
    {
        // The choice of elements is clamped but the scroll offset below is not, so a list pulled
        // past its end keeps its elements and shifts them.
        var first = GetElementIndex(Math.Clamp(_position, 0, 1));
        // One line more than fits, as lines may be cut at both ends: a viewport of 250 with steps
        // of 100 gives 4 lines. The last lines are capped by what remains after first.
        var amount = Math.Min(ElementsSide * (int)MathF.Ceiling(ViewportLength / ElementDistanceForward + 1), TotalElementCount - first);
        var elements = _elementProvider?.GetElementsInternal(first, Math.Max(amount, 0), rebuildAll) ?? [];
        var scroll = _position * GetScrollRangeLength();
        for (var i = 0; i < elements.Count; i++)
        {
            // Centres the line: three elements get the factors 1, 0 and -1. This relies on first
            // being the start of a line.
            var side = ((ElementsSide - 1) / 2f - i % ElementsSide) * ScrollDirection.Across.Of(ElementDistance);
            var place = ScrollDirection.With(new Vector2(side), LinePosition((first + i) / ElementsSide) - scroll);
            elements[i].Position = Reverse ? -place : place;
        }

        EventPositionChanged?.Invoke(_position);
        Report(ref _lastElementIndex, ElementIndex, EventElementIndexChanged);
        Report(ref _lastPageIndex, PageIndex, EventPageIndexChanged);
    }

    internal void Init(IListElementProvider provider)
    {
        ViewportLength = ViewportLength > 0 ? ViewportLength : LengthOfLines(ElementsForward);
        // Detaching comes first because the same provider may be passed again, and its elements
        // would otherwise be set up twice.
        _elementProvider?.EventComponentInitialized -= SetUpElement;
        (_elementProvider as AutoElementProvider)?.EventChildrenChanged -= OnCountChanged;
        _elementProvider = provider;
        provider.EventComponentInitialized += SetUpElement;
        (provider as AutoElementProvider)?.EventChildrenChanged += OnCountChanged;
        _position = Math.Clamp(Reverse ? 1 - _position : _position, 0, 1);
        OnCountChanged();
    }

    internal void Rebuild(bool rebuildAll)
    {
        UpdateElementsPosition(rebuildAll);
        EventSizeChanged?.Invoke(TotalElementCount, TotalPageCount);
    }

    /// <summary>
    /// Raises the event only on a change. The last indices start at 0, so a list that opens at its
    /// start reports nothing.
    /// </summary>
    private static void Report(ref int last, int index, Action<int>? changed)
    {
        if (last != index)
        {
            last = index;
            changed?.Invoke(index);
        }
    }

    private void OnCountChanged() => Rebuild(rebuildAll: false);

    private void SetUpElement(Node element)
    {
        // Anchors and pivot sit on the edge where the list starts, centred across it, because
        // UpdateElementsPosition measures its places from there.
        element.AnchorMin = element.AnchorMax = element.Pivot = ScrollDirection.With(Anchor.Center, Reverse ? 1 : 0);
        if (ControlElementWidth)
        {
            element.Width = DynamicCellSize.X;
        }

        if (ControlElementHeight)
        {
            element.Height = DynamicCellSize.Y;
        }
    }
}
