namespace Fernhollow.Engine.Controls;

/// <summary>A window on content that is longer than itself, moved by wheel and drag. Children go into <see cref="Content"/>.</summary>
/// <remarks>It takes the room that its group can spare. In a group that fits its content, give it a size or a maximum.</remarks>
public class ScrollView : LayoutGroup, IDragHandler, IWheelHandler, IUpdate
{
    public const float WheelStep = 240;

    private const float FlingDamping = 4, WheelDamping = 20;
    private const float RestingSpeed = 10;
    private const float Negligible = 0.5f;

    private float _offset, _velocity, _damping, _draggedThisFrame;
    private bool _isDragged, _isMeasured;

    public ScrollView(Axis direction = Axis.Vertical, Node? content = null)
    {
        Direction = direction;
        HitTarget = ClipsChildren = true;
        Content = content ?? new LinearGroup(direction, "Content")
        {
            Alignment = direction == Axis.Vertical ? Anchor.Top : Anchor.Left,
            StretchChildren = true,
        };
        Content.SetParent(this);
    }

    public Axis Direction { get; }

    /// <summary>What scrolls: a column or row, unless the view was given something else.</summary>
    public Node Content { get; }

    /// <summary>False keeps the player from scrolling.</summary>
    public bool Enabled { get; set; } = true;

    /// <summary>Shown while there is something to scroll. One that has no parent yet is laid along the view's edge.</summary>
    public ScrollBar? Bar
    {
        get;
        set
        {
            field?.ValueChanged.Remove(FollowBar);
            field = value;
            value?.ValueChanged.Add(FollowBar);
            if (value is { Parent: null })
            {
                LayAlongEdge(value);
            }

            ShowOnBar();
        }
    }

    /// <summary>The room beside the content that is kept for the bar, but not while everything fits.</summary>
    public float BarMargin
    {
        get;
        set
        {
            field = value;
            KeepRoomForBar(true);
        }
    }

    /// <summary>How far the content has moved from its start, which is the top or the left.</summary>
    public float Offset => _offset;

    /// <summary>The greatest offset, as of the last layout.</summary>
    public float Range { get; private set; }

    /// <summary>From 0 to 1 in the canvas's own directions: a vertical list starts at 1, a horizontal one at 0.</summary>
    public float NormalizedPosition
    {
        get => Direction == Axis.Vertical ? 1 - Progress : Progress;
        set
        {
            RebuildLayout();
            ScrollTo(Range * (Direction == Axis.Vertical ? 1 - value : value));
        }
    }

    public bool IsMoving => _velocity != 0;

    /// <summary>Called with <see cref="NormalizedPosition"/>.</summary>
    public Listeners<float> Scrolled { get; } = new();

    private float Progress => Range > 0 ? _offset / Range : 0;

    private bool CanScroll => Enabled && Range > 0 && InteractableInScene;

    /// <summary>Jumps to an offset. The content may have been filled in this very frame.</summary>
    public void ScrollTo(float offset)
    {
        RebuildLayout();
        _velocity = 0;
        Move(offset);
    }

    public void ScrollToStart() => ScrollTo(0);

    public void ScrollToEnd() => ScrollTo(float.MaxValue);

    /// <summary>Brings a node of the content as near to the middle as the ends allow.</summary>
    public void CenterOn(Node item)
    {
        RebuildLayout();

        // Not by way of the world: a dialog that is just opening is scaled to nothing.
        var center = item.Rect.Center;
        for (var node = item; node != this; node = node.Parent ?? throw new ArgumentException($"{item} is not in {this}.", nameof(item)))
        {
            center = Vector2.Transform(center, node.LocalToParent);
        }

        ScrollTo(_offset - Along(center - Rect.Center));
    }

    void IDragHandler.OnPotentialDrag(PointerEvent pointer) => _velocity = 0;

    bool IDragHandler.AcceptsDrag(PointerEvent pointer) => CanScroll && Math.Abs(Direction.Of(pointer.Delta)) >= Pointer.DragThreshold / 2;

    void IDragHandler.OnBeginDrag(PointerEvent pointer)
    {
        _isDragged = true;
        _damping = FlingDamping;
        _draggedThisFrame = 0;
    }

    void IDragHandler.OnDrag(PointerEvent pointer)
    {
        var distance = Enabled ? Along(ToLocal(pointer.Position) - ToLocal(pointer.Position - pointer.Delta)) : 0;
        _draggedThisFrame += distance;
        Move(_offset + distance);
    }

    void IDragHandler.OnEndDrag(PointerEvent pointer) => _isDragged = false;

    bool IWheelHandler.AcceptsWheel(PointerEvent pointer) => CanScroll && !_isDragged;

    // The speed is the one that dies down after exactly the notches' distance.
    void IWheelHandler.OnWheel(PointerEvent pointer)
    {
        _velocity = (_damping == WheelDamping ? _velocity : 0) + (pointer.Wheel.X - pointer.Wheel.Y) * WheelStep * WheelDamping;
        _damping = WheelDamping;
    }

    void IUpdate.Update()
    {
        // Not while laying out, when the widths have already been handed out; and not before, or a long list would be laid out twice.
        if (_isMeasured)
        {
            KeepRoomForBar(Range > 0);
        }

        if (_isDragged && Time.Delta > 0)
        {
            _velocity = float.Lerp(_velocity, _draggedThisFrame / Time.Delta, 1 - MathF.Exp(-WheelDamping * Time.Delta));
            _draggedThisFrame = 0;
        }
        else if (!_isDragged && _velocity != 0)
        {
            var slowed = _velocity * MathF.Exp(-_damping * Time.Delta);
            var goal = _offset + (_velocity - slowed) / _damping;
            _velocity = Math.Abs(slowed) < RestingSpeed || goal < 0 || goal > Range ? 0 : slowed;
            Move(goal);
        }
    }

    protected override void Adopt(Node child) => Content.Add(child);

    protected override LayoutSize Measure(Axis axis)
    {
        var (min, preferred, _) = Content.Wanted(axis);
        return new LayoutSize(axis == Direction ? 0 : min, preferred, Flexible: 1);
    }

    protected override void Arrange(Axis axis)
    {
        if (axis == Direction)
        {
            var beyond = Content.Wanted(axis).Preferred - Room(axis);
            Range = beyond > Negligible ? beyond : 0;
            _isMeasured = true;
            Move(_offset);
        }
        else
        {
            var breadth = Content.FixedSize(axis) ?? Room(axis);
            Place(Content, axis, StartOffset(axis, breadth), breadth);
        }

        OnViewChanged();
    }

    /// <summary>Another stretch of the content may have come into view.</summary>
    protected virtual void OnViewChanged() { }

    private protected override void OnAvailabilityChanged() => _velocity = 0;

    /// <summary>How much a movement of the content adds to the offset.</summary>
    private float Along(Vector2 movement) => Direction == Axis.Vertical ? movement.Y : -movement.X;

    private void Move(float offset)
    {
        var moved = Change(ref _offset, Math.Clamp(offset, 0, Range));
        Place(Content, Direction, StartOffset(Direction, Room(Direction)) - _offset, Room(Direction) + Range);
        ShowOnBar();
        if (moved)
        {
            OnViewChanged();
            Scrolled.Invoke(NormalizedPosition);
        }
    }

    private void FollowBar(float progress)
    {
        _velocity = 0;
        Move(Enabled ? progress * Range : _offset);
    }

    private void KeepRoomForBar(bool isShown)
    {
        if (BarMargin > 0)
        {
            var margin = isShown ? BarMargin : 0;
            Padding = Direction == Axis.Vertical ? new Insets(0, 0, margin, 0) : new Insets(0, 0, 0, margin);
        }
    }

    private void ShowOnBar()
    {
        if (Bar is { } bar)
        {
            bar.Active = Range > 0;
            bar.HandleSize = Range > 0 ? Room(Direction) / (Room(Direction) + Range) : 1;
            bar.SetValueWithoutNotify(Progress);
        }
    }

    private void LayAlongEdge(ScrollBar bar)
    {
        var isVertical = Direction == Axis.Vertical;
        bar.Direction = isVertical ? TrackDirection.TopToBottom : TrackDirection.LeftToRight;
        (bar.AnchorMin, bar.AnchorMax) = isVertical ? (Anchor.BottomRight, Anchor.TopRight) : (Anchor.BottomLeft, Anchor.BottomRight);
        bar.Pivot = isVertical ? Anchor.Right : Anchor.Bottom;
        bar.SetParent(this);
        bar.TakeSize(Direction, Direction.Of(Size));
    }
}
