namespace Fernhollow.Foundation.Ui.UiLists;

// The measures of the grid. "Forward" is along the list and "side" across it; a line is the elements side by side.
public sealed partial class ScrollListView
{
    private const float AlmostWhole = 0.999999f;

    private Vector2 _expandedCellOffset;

    public Axis ScrollDirection { get; set; }

    /// <summary>Starts the list at the top or right, in place of the bottom or left.</summary>
    public bool Reverse { get; set; }

    public int ElementsCountX { get; set; } = 3;

    public int ElementsCountY { get; set; } = 1;

    public Vector2 CellSize { get; set; } = new(100);

    public bool AutoExpandCellWidth { get; set; }

    public bool AutoExpandCellHeight { get; set; }

    public Vector2 Spacing { get; set; }

    /// <summary>Added to every step from cell to cell, and at both ends.</summary>
    public Vector2 ElementMargin { get; set; }

    /// <summary>With automatic counts, turns what the viewport has to spare into <see cref="PageSpacing"/>.</summary>
    public bool AutoPageSpacing { get; set; }

    public float PageSpacing { get; set; }

    public Insets Padding { get; set; }

    public float ViewportLength { get; private set; }

    /// <summary>The share of a page's last line that lies outside the viewport; negative if there is room to spare.</summary>
    public float ViewportElementForwardPadding { get; private set; }

    public int ElementsForward => CountAlong(ScrollDirection);

    public int ElementsSide => CountAlong(ScrollDirection.Across);

    /// <summary>The elements of one page.</summary>
    public int VisibleElements => ElementsCountX * ElementsCountY;

    public int TotalElementCount => _elementProvider?.Count ?? 0;

    public int TotalForwardElementCount => (TotalElementCount - 1) / ElementsSide + 1;

    public int TotalPageCount => (TotalElementCount - 1) / VisibleElements + 1;

    public Vector2 DynamicCellSize => CellSize + _expandedCellOffset;

    /// <summary>The step from cell to cell.</summary>
    public Vector2 ElementDistance => ElementDistanceBase + _expandedCellOffset;

    public Vector2 ElementDistanceBase => CellSize + Spacing + ElementMargin;

    public float PageLength => PageSpacing + ElementDistanceForward * ElementsForward;

    /// <summary>The share of the last page's lines that hold elements.</summary>
    public float LastPageFillRate => ((TotalElementCount - 1) % VisibleElements + ElementsSide) / ElementsSide / (float)ElementsForward;

    private float ElementDistanceForward => ScrollDirection.Of(ElementDistance);

    public float GetListLength() => LengthOfLines(TotalForwardElementCount) + PageSpacing * (TotalPageCount - 1);

    public float GetScrollRangeLength() => Math.Max(GetListLength() - ViewportLength, 0);

    /// <summary>How far the list scrolls, in lines.</summary>
    public float GetScrollRange() =>
        VisibleElements < TotalElementCount ? ViewportElementForwardPadding + (TotalElementCount - VisibleElements - 1) / ElementsSide + 1
        : ElementsSide * (ElementsForward - 1) >= TotalElementCount ? 0
        : Math.Clamp(ViewportElementForwardPadding % 1, 0, 1);

    /// <summary>The position at which an item starts the viewport; 0 in a list that fits.</summary>
    public float GetNormalizedForwardPosition(int item) =>
        GetScrollRangeLength() is > 0 and var range ? LinePosition(item / ElementsSide) / range : 0;

    /// <summary>The length of one page with the padding around it.</summary>
    internal float PageExtent(Axis axis) => axis.Of(Padding) + axis.Of(ElementDistance) * CountAlong(axis) - axis.Of(Spacing);

    internal void OnDimensionsChanged(Vector2 size)
    {
        _expandedCellOffset = new Vector2(Expansion(Axis.Horizontal), Expansion(Axis.Vertical));
        ViewportLength = ScrollDirection.Of(size);

        float Expansion(Axis axis) => Expands(axis) ? axis.Of(size + Spacing) / CountAlong(axis) - axis.Of(ElementDistanceBase) : 0;
    }

    internal void UpdateViewportElementCount(Vector2 size)
    {
        (ElementsCountX, ElementsCountY) = (Fitting(Axis.Horizontal), Fitting(Axis.Vertical));
        var step = ElementDistanceForward;
        var fills = Expands(ScrollDirection);
        var rest = fills ? 0 : ScrollDirection.Of(size) % step;
        PageSpacing = AutoPageSpacing ? rest : PageSpacing;
        ViewportElementForwardPadding = fills ? 0 : (step - rest) / step - (AutoPageSpacing ? 1 : 0);

        int Fitting(Axis axis) => Math.Max(1, (int)(axis.Of(size + Spacing) / axis.Of(ElementDistanceBase)))
            + (axis == ScrollDirection && !AutoPageSpacing && !Expands(axis) ? 1 : 0);
    }

    private int CountAlong(Axis axis) => axis == Axis.Horizontal ? ElementsCountX : ElementsCountY;

    private bool Expands(Axis axis) => axis == Axis.Horizontal ? AutoExpandCellWidth : AutoExpandCellHeight;

    private float LengthOfLines(int lines) =>
        ElementDistanceForward * (lines - 1) + ScrollDirection.Of(2 * ElementMargin + DynamicCellSize);

    private float LinePosition(int line) =>
        ElementDistanceForward * line + ScrollDirection.Of(ElementMargin) + PageSpacing * (line / ElementsForward);

    // The spacing after a page counts as that page's end.
    private float GetFloatingPointPageIndex(float position)
    {
        var pages = Math.Max(position, 0) * GetScrollRangeLength() / PageLength;
        var within = Math.Min(PageLength * (pages % 1) / (PageLength - PageSpacing), AlmostWhole);
        return Math.Min((int)pages + within, Math.Max(TotalPageCount - 1, 0));
    }

    private float GetFloatingPointIndex(float position) => GetFloatingPointPageIndex(position) * VisibleElements;

    private int GetElementIndex(float position) => LineStart((int)GetFloatingPointIndex(position));

    private int GetVisualIndex(float position) => LineStart((int)MathF.Round(GetFloatingPointIndex(position) + (ElementsSide - 1) / 2f));

    private int LineStart(int index) => index / ElementsSide * ElementsSide;
}
