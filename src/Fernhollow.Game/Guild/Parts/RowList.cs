using Fernhollow.Game.Ui.Widgets;

namespace Fernhollow.Game.Guild.Parts;

/// <summary>A scrolling list that reuses its rows and hides those left over. Of rows with fold-out buttons only one is unfolded.</summary>
public sealed class RowList<TRow> : ScrollArea where TRow : Node, new()
{
    private readonly List<TRow> _rows = [];
    private readonly EmptyMessage? _empty;
    private SubButtonBase? _unfolded;

    /// <param name="emptyKey">What the list says while it has no rows.</param>
    public RowList(string? emptyKey = null)
    {
        _empty = emptyKey is null ? null : Add(new EmptyMessage(emptyKey).Stretch().Hidden());
        this.Grow();
    }

    public IEnumerable<TRow> Rows => _rows.Where(row => row.Active);

    public void Show<TItem>(IEnumerable<TItem> items, Action<TRow, TItem> fill)
    {
        Clear();
        foreach (var (index, item) in items.Index())
        {
            var row = index < _rows.Count ? _rows[index] : AddRow();
            row.Active = true;
            fill(row, item);
        }

        _empty?.Active = !Rows.Any();
    }

    /// <summary>Shows nothing at all, while an answer is awaited.</summary>
    public void Clear()
    {
        _rows.ForEach(row => row.Active = false);
        _empty?.Active = false;
    }

    private TRow AddRow()
    {
        var row = Add(new TRow().Stretch());
        if (row is SubButtonBase folding)
        {
            folding.EventButtonsUnfolded += _ =>
            {
                _unfolded?.Toggle();
                _unfolded = folding;
            };
            folding.EventButtonsCollapsed += _ => _unfolded = _unfolded == folding ? null : _unfolded;
        }

        _rows.Add(row);
        return row;
    }
}
