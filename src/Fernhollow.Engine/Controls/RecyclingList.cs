namespace Fernhollow.Engine.Controls;

/// <summary>A scrolling list or grid of equal cells that keeps only those in view, and fills them anew as they come round.</summary>
/// <param name="create">Makes an empty cell.</param>
/// <param name="cellLength">A cell's height in a vertical list, its width in a horizontal one.</param>
/// <param name="direction">The way that the list scrolls.</param>
public class RecyclingList<TCell>(Func<TCell> create, float cellLength, Axis direction = Axis.Vertical)
    : ScrollView(direction, new Node("Content")) where TCell : Node
{
    private readonly Dictionary<int, TCell> _live = [];
    private readonly List<TCell> _spare = [];
    private Action<TCell, int>? _fill;

    /// <summary>Makes the list a grid, with as many cells of at least this breadth abreast as fit.</summary>
    public float? CellBreadth { get; set => ChangeLayout(ref field, value); }

    public int Count { get; private set; }

    /// <summary>The cells in view, in the order of their items.</summary>
    public IReadOnlyList<TCell> LiveCells => [.. _live.OrderBy(pair => pair.Key).Select(pair => pair.Value)];

    private int Abreast => CellBreadth is { } breadth ? Math.Max(1, (int)((Room(Direction.Across) + Spacing) / (breadth + Spacing))) : 1;

    private float Step => cellLength + Spacing;

    /// <summary>Shows items, at the present offset as far as that still exists. The list keeps a copy of them.</summary>
    public void Show<TItem>(IEnumerable<TItem> items, Action<TCell, TItem> fill)
    {
        var copy = items.ToList();
        Reload(copy.Count, (cell, index) => fill(cell, copy[index]));
    }

    /// <summary>Shows a number of items. A cell is filled whenever it comes into view, and may have shown another item before.</summary>
    public void Reload(int count, Action<TCell, int> fill)
    {
        (Count, _fill) = (count, fill);
        Reload();
    }

    /// <summary>Fills the cells in view again.</summary>
    public void Reload()
    {
        _spare.AddRange(_live.OrderByDescending(pair => pair.Key).Select(pair => pair.Value));
        _live.Clear();
        FitContent();
        RebuildLayout();
        OnViewChanged();
    }

    /// <summary>The cell of an item, if it is in view.</summary>
    public TCell? CellAt(int index) => _live.GetValueOrDefault(index);

    /// <summary>Brings an item to the start of the view, or to its middle.</summary>
    public void ScrollToIndex(int index, bool centered = false)
    {
        RebuildLayout();
        ScrollTo(index / Abreast * Step - (centered ? (Room(Direction) - cellLength) / 2 : 0));
    }

    protected override LayoutSize Measure(Axis axis) =>
        axis != Direction && CellBreadth is { } breadth ? new LayoutSize(breadth, breadth, 1) : base.Measure(axis);

    protected override void OnViewChanged()
    {
        FitContent();
        var start = Offset - StartOffset(Direction, Room(Direction));
        var first = Math.Max(0, (int)(start / Step)) * Abreast;
        var end = Math.Min(Count, (int)MathF.Ceiling((start + Direction.Of(Size)) / Step) * Abreast);
        foreach (var (index, cell) in _live)
        {
            if (index < first || index >= end)
            {
                _live.Remove(index);
                _spare.Add(cell);
            }
        }

        for (var index = first; index < Math.Min(end, Count); index++)
        {
            ShowCell(index);
        }

        _spare.ForEach(static cell => cell.Active = false);
    }

    private void FitContent()
    {
        var length = Math.Max(0, (Count + Abreast - 1) / Abreast * Step - Spacing);
        (Content.MinWidth, Content.MinHeight) = Direction == Axis.Horizontal ? (length, 0f) : (0f, length);
    }

    private void ShowCell(int index)
    {
        var isNew = !_live.TryGetValue(index, out var cell);
        cell ??= _live[index] = TakeSpare();

        var (line, lane) = Math.DivRem(index, Abreast);
        var breadth = Math.Max(0, (Room(Direction.Across) + Spacing) / Abreast - Spacing);
        cell.Size = Direction.With(new Vector2(breadth), cellLength);
        var corner = Direction.With(new Vector2(lane * (breadth + Spacing)), line * Step);
        cell.Position = new Vector2(corner.X + cell.Width * cell.Pivot.X, -corner.Y - cell.Height * (1 - cell.Pivot.Y));
        if (isNew)
        {
            cell.Active = true;
            Log.Guard((Fill: _fill, cell, index), static call => call.Fill?.Invoke(call.cell, call.index));
        }
    }

    private TCell TakeSpare()
    {
        if (_spare is [.., var spare])
        {
            _spare.RemoveAt(_spare.Count - 1);
            return spare;
        }

        var cell = create();
        cell.AnchorMin = cell.AnchorMax = Anchor.TopLeft;
        return Content.Add(cell);
    }
}
