namespace Fernhollow.Foundation.Ui.Dragging;

/// <summary>Keeps the dragged copy under the pointer, and reports when it has come to rest.</summary>
public sealed class DragDropHandle : Component, ILateUpdate
{
    private double _lastTimeMoved;
    private Vector2? _lastDragPosition;

    /// <summary>Raised once for each rest, with the copy's place in the world.</summary>
    public event Action<Vector2>? EventAutoDrop;

    public float AutoDropThreshold { get; init; } = 0.25f;

    public void Follow(PointerEvent pointer) =>
        (Node.WorldPosition, _lastDragPosition, _lastTimeMoved) = (pointer.Position, pointer.Position, Time.Now);

    void ILateUpdate.LateUpdate()
    {
        if (_lastDragPosition is not { } position)
        {
            return;
        }

        Node.WorldPosition = position;
        if (Time.Now - _lastTimeMoved > AutoDropThreshold)
        {
            _lastDragPosition = null;
            EventAutoDrop?.Invoke(position);
        }
    }
}
