namespace Fernhollow.Game.Community.People.Users;

/// <summary>A scrolling list of players in which one row at a time shows its buttons, and which says so when it is empty.</summary>
public sealed class UserList : ScrollArea
{
    private readonly List<UserEntry> _rows = [];
    private readonly EmptyMessage _empty = new EmptyMessage().Hidden();
    private UserEntry? _unfolded;

    public UserList() => Add(_empty);

    /// <summary>The rows that are shown.</summary>
    public List<UserEntry> Rows => _rows.FindAll(row => row.Active);

    /// <param name="emptyKey">What the list says while it has no rows.</param>
    public void Show<T>(IEnumerable<T> items, Action<UserEntry, T> fill, string emptyKey)
    {
        _rows.ForEach(row => row.Active = false);
        foreach (var (index, item) in items.Index())
        {
            var row = index < _rows.Count ? _rows[index] : AddRow();
            row.Active = true;
            fill(row, item);
        }

        _empty.Label.Text = emptyKey.Translate();
        ShowWhetherEmpty();
    }

    /// <summary>Shows nothing at all, as while a list is loading.</summary>
    public void Clear()
    {
        _rows.ForEach(row => row.Active = false);
        _empty.Active = false;
        ScrollToStart();
    }

    private void ShowWhetherEmpty() => _empty.Active = !_rows.Exists(row => row.Active);

    private UserEntry AddRow()
    {
        var row = Add(new UserEntry { Index = _rows.Count });
        _rows.Add(row);
        row.Dismissed += ShowWhetherEmpty;
        row.EventButtonsCollapsed += _ => _unfolded = _unfolded == row ? null : _unfolded;
        row.EventButtonsUnfolded += _ =>
        {
            _unfolded?.Toggle();
            _unfolded = row;
            After(Wait.EndOfFrame, () => CenterOn(row));
        };
        return row;
    }
}
