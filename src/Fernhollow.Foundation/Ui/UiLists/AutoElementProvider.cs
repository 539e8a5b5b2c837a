/*
 * Compares the node's children with its own list on each update, announces each new one and then
 * the change as a whole, and switches children on or off when a stretch is asked for.
 */
namespace Fernhollow.Foundation.Ui.UiLists;

/// <summary>Makes its node's children the elements of a list, in the order in which they came.</summary>
public sealed class AutoElementProvider : Component, IListElementProvider, IUpdate
{
    private readonly List<Node> _children = [], _window = [];

    public event Action<Node>? EventComponentInitialized;

    public event Action? EventChildrenChanged;

    public IReadOnlyList<Node> Children => _children;

    public int Count => _children.Count;

    public IReadOnlyList<Node> GetElementsInternal(int index, int amount, bool reInitAll)
    {
        _window.Clear();
        for (var i = 0; i < Count; i++)
        {
            _children[i].Active = i >= index && i < index + amount;
            if (_children[i].Active)
            {
                _window.Add(_children[i]);
            }

            if (reInitAll)
            {
                // Raised for children outside the stretch too.
                EventComponentInitialized?.Invoke(_children[i]);
            }
        }

        return _window;
    }

    void IUpdate.Update()
    {
        // Departed children are removed first: if B leaves A, B, C while D joins, the count stays
        // 3 and alone would hide the swap.
        if (_children.RemoveAll(child => child.Parent != Node) == 0 && Count == Node.Children.Count)
        {
            return;
        }

        // The copy lets a handler add or remove children while the loop runs.
        foreach (var child in Node.Children.Except(_children).ToList())
        {
            _children.Add(child);
            EventComponentInitialized?.Invoke(child);
        }

        EventChildrenChanged?.Invoke();
    }
}
