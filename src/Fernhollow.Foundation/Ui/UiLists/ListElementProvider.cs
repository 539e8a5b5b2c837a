namespace Fernhollow.Foundation.Ui.UiLists;

/// <summary>Makes elements from a template for the items of a data list.</summary>
public abstract class ListElementProvider<TElement, TData> : IListElementProvider where TElement : Node
{
    private readonly List<TElement> _window = [];
    private Func<TElement>? _create;
    private Action<TElement, TData>? _onInit;

    public event Action<Node>? EventComponentInitialized;

    public IReadOnlyList<TData> Data { get; private set; } = [];

    /// <summary>One slot for each item, empty while the item has no element.</summary>
    public TElement?[] Elements { get; protected set; } = [];

    public int Count => Elements.Length;

    /// <summary>Binds data. A changed item shows at the next refresh; a list whose length changes must be bound again.</summary>
    public void Init(
        Func<TElement> prefab, IReadOnlyList<TData> data, Node parent, Action<TElement, TData> onInit, Action<TElement>? onCreated)
    {
        (Data, _onInit) = (data, onInit);
        _create = () =>
        {
            var element = parent.Add(prefab());
            onCreated?.Invoke(element);
            return element;
        };
        Resize(Data.Count);
    }

    public IReadOnlyList<TElement> GetElements(int index, int amount, bool reInitAll)
    {
        EnsureElements(index, amount, reInitAll);
        _window.Clear();
        for (var i = index; i < index + amount; i++)
        {
            _window.Add(ElementAt(i));
        }

        return _window;
    }

    IReadOnlyList<Node> IListElementProvider.GetElementsInternal(int index, int amount, bool reInitAll) =>
        GetElements(index, amount, reInitAll);

    protected virtual void Resize(int count)
    {
        foreach (var surplus in Elements.Skip(count))
        {
            surplus?.Destroy();
        }

        var elements = Elements;
        Array.Resize(ref elements, count);
        Elements = elements;
    }

    /// <summary>Fills the slots of a stretch.</summary>
    protected abstract void EnsureElements(int index, int amount, bool reInitAll);

    protected TElement CreateElement() => _create?.Invoke() ?? throw new InvalidOperationException("No data has been bound.");

    protected void InitElement(int index)
    {
        _onInit?.Invoke(ElementAt(index), Data[index]);
        EventComponentInitialized?.Invoke(ElementAt(index));
    }

    private TElement ElementAt(int index) => Elements[index] ?? throw new InvalidOperationException($"Item {index} has no element.");
}
