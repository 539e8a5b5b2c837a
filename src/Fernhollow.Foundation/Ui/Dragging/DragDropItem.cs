namespace Fernhollow.Foundation.Ui.Dragging;

/// <summary>Lets the player drag a copy of its node over the screen and drop it on an <see cref="IDropTarget"/>.</summary>
public class DragDropItem : Component, IDragHandler
{
    /// <summary>The parent of the copy; by default the scene's root.</summary>
    public Node? DragDropRoot { get; set; }

    /// <summary>How far the pointer travels before the copy is made.</summary>
    public float DragDropThreshold { get; set; } = 1;

    /// <summary>How many seconds the copy rests before <see cref="OnAutoDrop"/>.</summary>
    public float AutoDropThreshold { get; set; } = 0.25f;

    public bool AllowHorizontalDrag { get; set; } = true;

    public bool AllowVerticalDrag { get; set; } = true;

    public Vector2? DragStartPosition { get; private set; }

    /// <summary>The copy, while there is one.</summary>
    public DragDropHandle? DragPointer { get; protected set; }

    public IDropTarget? CurrentDropTarget { get; private set; }

    public virtual bool UsesDragThreshold => true;

    protected virtual Node Original => Node;

    public virtual void OnBeginDrag(PointerEvent pointer) => DragStartPosition = pointer.Position;

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (DragPointer is not null)
        {
            OnPointerDrag(pointer);
        }
        else if (DragStartPosition is { } start && IsFar(start - pointer.Position))
        {
            DragPointer = InstantiateHandle(pointer.Position);
        }
    }

    public virtual void OnEndDrag(PointerEvent pointer) => Drop(pointer);

    /// <summary>Moves the copy, and tells the targets that it enters and leaves.</summary>
    public void OnPointerDrag(PointerEvent pointer)
    {
        if (DragPointer is not null)
        {
            DragPointer.Follow(pointer);
            Hover(pointer.Target?.FindAbove<IDropTarget>(), pointer);
        }
    }

    /// <summary>Makes the copy, right on top of the original.</summary>
    public virtual DragDropHandle InstantiateHandle(Vector2 position)
    {
        var root = DragDropRoot ?? Scene.Root;
        var copy = root.Add(new Likeness(Original) { IgnoresLayout = true, Alpha = Original.Alpha });
        copy.WorldPosition = Original.WorldPosition;
        copy.Scale = root.ToLocal(Original.ToWorld(Vector2.One)) - root.ToLocal(Original.ToWorld(Vector2.Zero));
        var handle = copy.Add(new DragDropHandle { AutoDropThreshold = AutoDropThreshold });
        handle.EventAutoDrop += OnAutoDrop;
        return handle;
    }

    protected override void OnCreate() => Node.HitTarget = true;

    protected override void OnDisable() => Cancel(default);

    protected virtual void OnDrop(PointerEvent pointer) => pointer.Target?.FindAbove<IDropTarget>()?.OnDropped(this, pointer);

    protected virtual void OnAutoDrop(Vector2 position) { }

    protected bool IsFar(Vector2 travel) =>
        new Vector2(AllowHorizontalDrag ? travel.X : 0, AllowVerticalDrag ? travel.Y : 0).Length() >= DragDropThreshold;

    /// <summary>Ends the drag, with a drop if it came as far as a copy.</summary>
    protected void Drop(PointerEvent pointer)
    {
        var wasLifted = DragPointer is not null;
        Cancel(pointer);
        if (wasLifted)
        {
            OnDrop(pointer);
        }
    }

    protected void Cancel(PointerEvent pointer)
    {
        Hover(null, pointer);
        DragPointer?.Node.Destroy();
        (DragPointer, DragStartPosition) = (null, null);
    }

    private void Hover(IDropTarget? target, PointerEvent pointer)
    {
        if (target != CurrentDropTarget)
        {
            CurrentDropTarget?.OnPointerExit(this, pointer);
            CurrentDropTarget = target;
            target?.OnPointerEnter(this, pointer);
        }
    }
}
