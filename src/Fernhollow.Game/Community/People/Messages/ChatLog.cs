using Fernhollow.Model.Community.People;

namespace Fernhollow.Game.Community.People.Messages;

/// <summary>The newest messages of a chat, the last at the bottom and in view. Its rows are used again and again.</summary>
public sealed class ChatLog : ScrollArea
{
    private readonly List<ChatEntry> _rows = [];
    private readonly List<Action<ChatEntry>> _lines = [];
    private readonly EmptyMessage _empty = new EmptyMessage("Chat_NoMessages").Hidden();

    public ChatLog() => Add(_empty);

    /// <summary>The rows that are shown, oldest first.</summary>
    public List<ChatEntry> Rows => _rows.FindAll(row => row.Active);

    /// <summary>Shows nothing at all, as while the messages are loading.</summary>
    public void Clear()
    {
        Show([]);
        _empty.Active = false;
    }

    /// <param name="lines">Oldest first; each fills a row.</param>
    public void Show(IEnumerable<Action<ChatEntry>> lines)
    {
        var newest = lines.TakeLast(Conversation.MostMessages).ToList();
        _lines.Clear();
        _lines.AddRange(newest);
        while (_rows.Count < _lines.Count)
        {
            _rows.Add(Add(new ChatEntry()));
        }

        foreach (var (index, row) in _rows.Index())
        {
            row.Active = index < _lines.Count;
            _lines.ElementAtOrDefault(index)?.Invoke(row);
        }

        _empty.Active = _lines.Count == 0;
        if (ActiveInScene)
        {
            After(Wait.EndOfFrame, ScrollToEnd);
        }
    }

    public void Append(Action<ChatEntry> line) => Show([.. _lines, line]);
}
