namespace Fernhollow.Engine.Scenes;

// Where a node is. All lengths are canvas units, y points up, and a new node is centred in its parent.
public partial class Node
{
    /// <summary>The lower left anchor, as a fraction of the parent. Anchors that lie apart stretch the node with its parent.</summary>
    public Vector2 AnchorMin { get; set => Reanchor(ref field, value); } = Anchor.Center;

    public Vector2 AnchorMax { get; set => Reanchor(ref field, value); } = Anchor.Center;

    /// <summary>The node's own origin, as a fraction of its size; it scales and turns about this point.</summary>
    public Vector2 Pivot { get; set => ChangeLayout(ref field, value); } = Anchor.Center;

    /// <summary>The pivot's distance from the anchors.</summary>
    public Vector2 Position { get; set => Change(ref field, value); }

    /// <summary>How much larger the node is than the space between its anchors.</summary>
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set
        {
            SetOwnSize(Axis.Horizontal, value.X);
            SetOwnSize(Axis.Vertical, value.Y);
        }
    }

    /// <summary>A negative x mirrors.</summary>
    public Vector2 Scale { get; set => Change(ref field, value); } = Vector2.One;

    /// <summary>Degrees, counter-clockwise.</summary>
    public float Rotation { get; set => Change(ref field, value); }

    /// <summary>A shift on top of <see cref="Position"/> that layout leaves alone, for animation.</summary>
    public Vector2 Shift { get; set => Change(ref field, value); }

    /// <summary>Setting a size fixes it: see <see cref="FixedWidth"/>.</summary>
    public Vector2 Size
    {
        get => _size;
        set => SizeDelta = value - AnchorSpan;
    }

    public float Width
    {
        get => _size.X;
        set => SetOwnSize(Axis.Horizontal, value - AnchorSpan.X);
    }

    public float Height
    {
        get => _size.Y;
        set => SetOwnSize(Axis.Vertical, value - AnchorSpan.Y);
    }

    /// <summary>The node's rectangle about its own pivot.</summary>
    public Rect Rect => new(-Pivot * _size, _size);

    /// <summary>The pivot's distance from the parent's pivot.</summary>
    public Vector2 LocalPosition
    {
        get => AnchorPoint + Position;
        set => Position = value - AnchorPoint;
    }

    /// <summary>The pivot's place in the world, whose origin is the middle of the window.</summary>
    public Vector2 WorldPosition
    {
        get => Parent?.ToWorld(LocalPosition) ?? LocalPosition;
        set => LocalPosition = Parent?.ToLocal(value) ?? value;
    }

    public Vector2 WorldCenter => ToWorld(Rect.Center);

    public Rect WorldBounds => Rect.Transformed(LocalToWorld);

    public Matrix3x2 LocalToParent
    {
        get
        {
            var matrix = Matrix3x2.CreateScale(Scale);
            if (Rotation != 0)
            {
                matrix *= Matrix3x2.CreateRotation(float.DegreesToRadians(Rotation));
            }

            matrix.Translation = LocalPosition + Shift;
            return matrix;
        }
    }

    public Matrix3x2 LocalToWorld => Parent is null ? LocalToParent : LocalToParent * Parent.LocalToWorld;

    private Vector2 _size, _sizeDelta;

    private Vector2 AnchorSpan => Parent is null ? default : Parent._size * (AnchorMax - AnchorMin);

    private Vector2 AnchorPoint =>
        Parent is null ? default : Parent._size * (AnchorMin + (AnchorMax - AnchorMin) * Pivot - Parent.Pivot) + AnchorOffset;

    public Vector2 ToWorld(Vector2 local) => Vector2.Transform(local, LocalToWorld);

    /// <summary>A world point about this node's pivot; the pivot itself while the node is scaled to nothing.</summary>
    public Vector2 ToLocal(Vector2 world) => Matrix3x2.Invert(LocalToWorld, out var inverse) ? Vector2.Transform(world, inverse) : default;

    /// <summary>Places the lower left and upper right corners by their distances from the anchors on their side.</summary>
    public void SetOffsets(Vector2 min, Vector2 max)
    {
        SizeDelta = max - min;
        Position = min + SizeDelta * Pivot;
    }

    protected virtual void OnSizeChanged() { }

    private void Reanchor(ref Vector2 anchor, Vector2 next)
    {
        if (Change(ref anchor, next))
        {
            RefreshRect();
            NotifyPlacingChanged();
        }
    }

    private void SetOwnSize(Axis axis, float delta)
    {
        float? size = IsStretched(axis) ? null : delta;
        (FixedWidth, FixedHeight) = axis == Axis.Horizontal ? (size, FixedHeight) : (FixedWidth, size);
        SetSizeDelta(axis.With(_sizeDelta, delta));
    }

    private void SetSizeDelta(Vector2 delta)
    {
        if (Change(ref _sizeDelta, delta))
        {
            RefreshRect();
        }
    }

    private void RefreshRect()
    {
        var size = AnchorSpan + SizeDelta;
        var widthChanged = size.X != _size.X;
        if (!Change(ref _size, size))
        {
            return;
        }

        for (var i = 0; i < _children.Count; i++)
        {
            _children[i].RefreshRect();
        }

        NotifyResized(widthChanged);
        OnSizeChanged();
    }
}
