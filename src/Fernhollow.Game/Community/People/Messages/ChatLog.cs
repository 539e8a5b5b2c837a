using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Community.People;

namespace Fernhollow.Game.Community.People.Messages;

/// <summary>The newest messages of a chat, the last at the bottom and in view.</summary>
public sealed class ChatLog() : RowList<ChatEntry>("Chat_NoMessages")
{
    private readonly List<Action<ChatEntry>> _lines = [];

    /// <param name="lines">Oldest first; each fills a row.</param>
    public void Show(IEnumerable<Action<ChatEntry>> lines)
    {
        var newest = lines.TakeLast(Conversation.MostMessages).ToList();
        _lines.Clear();
        _lines.AddRange(newest);
        Show(_lines, (row, line) => line(row));
        if (ActiveInScene)
        {
            After(Wait.EndOfFrame, ScrollToEnd);
        }
    }

    public void Append(Action<ChatEntry> line) => Show([.. _lines, line]);

    public override void Clear()
    {
        _lines.Clear();
        base.Clear();
    }
}
