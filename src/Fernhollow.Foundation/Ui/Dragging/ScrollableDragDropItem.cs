using Fernhollow.Foundation.Ui.Swiping;

namespace Fernhollow.Foundation.Ui.Dragging;

/// <summary>An item of a list, on which one press scrolls the list, clicks the item, or lifts it out by a pull or a long hold.</summary>
public class ScrollableDragDropItem : DragDropItem, IPointerDownHandler, IPointerUpHandler, IUpdate
{
    // An item that is let go this near to its place was put back.
    private const float PutBackRange = 20;

    private PointerEvent? _press;
    private Vector2 _pressDelta;
    private float _heldSeconds, _travel;

    public event Action<ScrollableDragDropItem>? EventClicked;

    public event Action<ScrollableDragDropItem, PointerEvent>? EventDropped;

    /// <summary>By default the nearest list above the item.</summary>
    public IScrollable? Scrollable { get; set; }

    /// <summary>What the copy looks like; by default the whole item.</summary>
    public Node? DragItem { get; set; }

    /// <summary>The seconds after the press before a pull can lift the item.</summary>
    public float DragMinDelay { get; set; }

    /// <summary>The seconds of holding still that lift the item; 0 for never.</summary>
    public float AutoDragTimer { get; set; }

    /// <summary>How far the pointer may travel and still count as held still.</summary>
    public float AutoDragThreshold { get; set; } = 5;

    /// <summary>How far press and release may lie apart in a click.</summary>
    public float ClickLeashRange { get; set; } = 5;

    /// <summary>Switching this off calls a running drag off.</summary>
    public bool EnableDragging
    {
        get;
        set
        {
            field = value;
            if (!value && _press is { } press)
            {
                _press = null;
                Cancel(press);
            }
        }
    }

    public override bool UsesDragThreshold => !EnableDragging;

    protected override Node Original => DragItem ?? Node;

    private bool IsLongPress => EnableDragging && AutoDragTimer > 0 && _heldSeconds >= AutoDragTimer && _travel <= AutoDragThreshold;

    public virtual void OnPointerDown(PointerEvent pointer)
    {
        _press = pointer;
        _pressDelta = pointer.Position - Node.WorldPosition;
        _heldSeconds = 0;
        _travel = 0;
        Scrollable?.OnPointerDown(pointer);
    }

    public override void OnBeginDrag(PointerEvent pointer) { }

    public override void OnDrag(PointerEvent pointer)
    {
        if (DragPointer is not null)
        {
            OnPointerDrag(pointer);
            return;
        }

        Scrollable?.OnDrag(pointer);
        _travel += pointer.Delta.Length();
        if (EnableDragging && _press is not null && _heldSeconds >= DragMinDelay && IsFar(Pull(pointer)))
        {
            StartDrag(pointer);
        }
    }

    public override void OnEndDrag(PointerEvent pointer) { }

    public virtual void OnPointerUp(PointerEvent pointer)
    {
        var isClick = _press is not null && DragPointer is null && !IsLongPress
            && Vector2.Distance(pointer.PressPosition, pointer.Position) < ClickLeashRange;
        _press = null;
        Scrollable?.OnPointerUp(pointer);
        if (isClick)
        {
            OnClick();
        }
        else if (Pull(pointer).Length() > PutBackRange)
        {
            Drop(pointer);
        }
        else
        {
            Cancel(pointer);
        }
    }

    /// <summary>Lifts the item out of the list, which lets go.</summary>
    public virtual void StartDrag(PointerEvent pointer)
    {
        DragPointer ??= InstantiateHandle(pointer.Position);
        Scrollable?.OnPointerUp(pointer);
    }

    public override DragDropHandle InstantiateHandle(Vector2 position)
    {
        var handle = base.InstantiateHandle(position);
        handle.Node.WorldPosition = position;
        return handle;
    }

    public virtual void Update()
    {
        _heldSeconds += Time.Delta;
        if (_press is { } press && DragPointer is null && IsLongPress)
        {
            StartDrag(press);
        }
    }

    protected virtual void OnClick() => EventClicked?.Invoke(this);

    protected override void OnCreate()
    {
        base.OnCreate();
        Scrollable ??= Node.FindAbove<IScrollable>();
    }

    protected override void OnDisable()
    {
        if (_press is { } press)
        {
            _press = null;
            Drop(press with { Position = Pointer.Position, Target = Pointer.Target });
        }

        base.OnDisable();
    }

    protected override void OnDrop(PointerEvent pointer)
    {
        if (EnableDragging)
        {
            EventDropped?.Invoke(this, pointer);
            base.OnDrop(pointer);
        }
    }

    /// <summary>How far the pointer is from the spot that it took hold of, which moves along while the list scrolls.</summary>
    private Vector2 Pull(PointerEvent pointer) => _pressDelta + Node.WorldPosition - pointer.Position;
}
