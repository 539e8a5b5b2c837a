namespace Fernhollow.Foundation.Ui.UiLists;

/// <summary>Keeps only the elements in view, and reuses those that left it, the latest first.</summary>
public sealed class PooledListElementProvider<TElement, TData> : ListElementProvider<TElement, TData>, IDisposable where TElement : Node
{
    private readonly Stack<TElement> _pool = [];
    private int _start, _end;

    /// <summary>Destroys every element.</summary>
    public void Dispose()
    {
        Resize(0);
        while (_pool.TryPop(out var element))
        {
            element.Destroy();
        }
    }

    protected override void Resize(int count)
    {
        MoveWindow(0, 0);
        Elements = new TElement?[count];
    }

    protected override void EnsureElements(int index, int amount, bool reInitAll)
    {
        MoveWindow(index, index + amount);
        for (var i = index; i < index + amount; i++)
        {
            if (Elements[i] is null || reInitAll)
            {
                var element = Elements[i] ?? (_pool.TryPop(out var spare) ? spare : CreateElement());
                element.Active = true;
                Elements[i] = element;
                InitElement(i);
            }
        }
    }

    // Only the last window is searched, so that a long list costs no more than a short one.
    private void MoveWindow(int start, int end)
    {
        for (var i = _start; i < _end; i++)
        {
            if ((i < start || i >= end) && Elements[i] is { } element)
            {
                element.Active = false;
                Elements[i] = null;
                _pool.Push(element);
            }
        }

        (_start, _end) = (start, end);
    }
}
