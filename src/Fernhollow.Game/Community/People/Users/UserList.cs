using Fernhollow.Game.Ui.Widgets;

namespace Fernhollow.Game.Community.People.Users;

/// <summary>A list of players, whose rows may dismiss themselves.</summary>
public sealed class UserList : RowList<UserEntry>
{
    /// <param name="emptyKey">What the list says while it has no rows.</param>
    public void Show<T>(IEnumerable<T> items, Action<UserEntry, T> fill, string emptyKey)
    {
        Empty.Label.Text = emptyKey.Translate();
        Show(items, fill);
    }

    protected override UserEntry CreateRow(int index)
    {
        var row = new UserEntry { Index = index };
        row.Dismissed += ShowWhetherEmpty;
        return row;
    }
}
