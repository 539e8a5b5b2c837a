namespace Fernhollow.Foundation.Ui.Dragging;

/// <summary>A node or component that dragged items can be dropped on.</summary>
public interface IDropTarget
{
    void OnDropped(DragDropItem droppedItem, PointerEvent eventData);

    void OnPointerEnter(DragDropItem droppedItem, PointerEvent eventData);

    /// <summary>The item left, or its drag ended over the target.</summary>
    void OnPointerExit(DragDropItem droppedItem, PointerEvent eventData);
}

/// <summary>A drop target that passes on what happens to it.</summary>
public interface IDropEventTarget : IDropTarget
{
    event Action<DragDropItem, PointerEvent>? EventPointerEnter;

    event Action<DragDropItem, PointerEvent>? EventPointerExit;

    event Action<DragDropItem, PointerEvent>? EventDroppedItem;
}
