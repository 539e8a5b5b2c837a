namespace Fernhollow.Game.Ui.Widgets;

/// <summary>A scrolling list that reuses its rows, and says so when it has none. Only one row at a time has its buttons unfolded.</summary>
public class RowList<TRow> : ScrollArea where TRow : Node, new()
{
    private readonly List<TRow> _rows = [];
    private SubButtonBase? _unfolded;

    /// <param name="emptyKey">What the list says while it has no rows.</param>
    public RowList(string? emptyKey = null)
    {
        Empty = Add(new EmptyMessage(emptyKey).Hidden());
        this.Grow();
    }

    /// <summary>The rows that are shown.</summary>
    public List<TRow> Rows => _rows.FindAll(row => row.Active);

    protected EmptyMessage Empty { get; }

    public void Show<TItem>(IEnumerable<TItem> items, Action<TRow, TItem> fill)
    {
        _rows.ForEach(row => row.Active = false);
        foreach (var (index, item) in items.Index())
        {
            var row = index < _rows.Count ? _rows[index] : AddRow();
            row.Active = true;
            fill(row, item);
        }

        ShowWhetherEmpty();
    }

    /// <summary>Shows nothing at all, as while a list is loading.</summary>
    public virtual void Clear()
    {
        _rows.ForEach(row => row.Active = false);
        Empty.Active = false;
        ScrollToStart();
    }

    protected virtual TRow CreateRow(int index) => new();

    protected void ShowWhetherEmpty() => Empty.Active = !_rows.Exists(row => row.Active);

    private TRow AddRow()
    {
        var row = Add(CreateRow(_rows.Count).Stretch().Grow(0));
        _rows.Add(row);
        if (row is SubButtonBase folding)
        {
            folding.EventButtonsCollapsed += _ => _unfolded = _unfolded == folding ? null : _unfolded;
            folding.EventButtonsUnfolded += _ =>
            {
                _unfolded?.Toggle();
                _unfolded = folding;
                After(Wait.EndOfFrame, () => CenterOn(row));
            };
        }

        return row;
    }
}
