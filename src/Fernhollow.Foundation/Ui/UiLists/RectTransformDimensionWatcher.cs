namespace Fernhollow.Foundation.Ui.UiLists;

/// <summary>Reports when its node has another size than in the frame before.</summary>
public sealed class RectTransformDimensionWatcher : Component, IUpdate
{
    private Vector2 _size;

    public event Action<Node>? EventDimensionsChanged;

    void IUpdate.Update()
    {
        if (_size != Node.Size)
        {
            _size = Node.Size;
            EventDimensionsChanged?.Invoke(Node);
        }
    }
}
