namespace Fernhollow.Engine.Controls;

/// <summary>A window on a world that is dragged about and zoomed with the wheel. Children go into <see cref="Content"/>.</summary>
/// <remarks>
/// The wheel glides from one fixed step of scale to the next. Nothing is rasterised on the way: art is stretched from the pixels that
/// it has, and sharpened over the first frames of rest. Still scenery belongs in a <see cref="SceneryLayer"/>.
/// </remarks>
public class PanZoomView : Node, IDragHandler, IWheelHandler, IClickHandler, IUpdate
{
    /// <summary>About how much one notch of the wheel enlarges.</summary>
    private const float StepFactor = 1.2f;

    private const float GlideRate = 22, Arrived = 0.004f;

    private float _zoom = 1, _goal = 1, _notches;
    private Vector2 _focus, _zoomPivot;
    private bool _wasDragged;

    public PanZoomView()
    {
        HitTarget = true;
        Content.SetParent(this);
    }

    /// <summary>The world. Its pivot is the origin of <see cref="Focus"/> and <see cref="Bounds"/>.</summary>
    public Node Content { get; } = new("Content");

    public float MinZoom { get; init; } = 0.5f;

    public float MaxZoom { get; init; } = 2;

    /// <summary>The part of the world that has something to show. The view stays inside it, and zooms in if it must.</summary>
    public Rect? Bounds
    {
        get;
        set
        {
            field = value;
            Zoom = _zoom;
        }
    }

    /// <summary>Gives the nearest point to the wanted one that may lie in the middle of the view.</summary>
    public Func<Vector2, Vector2>? LimitFocus { get; set; }

    /// <summary>The point of the world that lies in the middle of the view.</summary>
    public Vector2 Focus
    {
        get => _focus;
        set
        {
            _focus = LimitFocus?.Invoke(value) ?? value;
            if (Bounds is { } bounds)
            {
                var half = Vector2.Min(Needed / _zoom, bounds.Size) / 2;
                _focus = Vector2.Max(Vector2.Min(_focus, bounds.Max - half), bounds.Min + half);
            }

            PlaceContent();
        }
    }

    /// <summary>Canvas units for one unit of the world. Setting it jumps there, about the middle.</summary>
    public float Zoom
    {
        get => _zoom;
        set
        {
            _zoom = _goal = Math.Clamp(value, LeastZoom, GreatestZoom);
            Focus = _focus;
        }
    }

    public bool IsZooming => _zoom != _goal;

    /// <summary>Called with the point of the world under a press that did not become a drag and that no child took.</summary>
    public Listeners<Vector2> Clicked { get; } = new();

    /// <summary>Called whenever the player pans or turns the wheel.</summary>
    public Listeners Steered { get; } = new();

    /// <summary>The view's size and two pixels all round, so that rounding never uncovers an edge.</summary>
    private Vector2 Needed => Size + new Vector2(4 / Viewport.Current.PixelsPerUnit);

    private float LeastZoom => Needed / Bounds?.Size is { } ratio ? Math.Max(MinZoom, Math.Max(ratio.X, ratio.Y)) : MinZoom;

    private float GreatestZoom => Math.Max(MaxZoom, LeastZoom);

    /// <summary>Brings a node of the content as near to the middle as the bounds allow.</summary>
    public void CenterOn(Node item)
    {
        // Not by way of the canvas: a screen that is just opening may be scaled to nothing.
        var center = item.Rect.Center;
        for (var node = item; node != Content; node = node.Parent ?? throw new ArgumentException($"{item} is not in {this}.", nameof(item)))
        {
            center = Vector2.Transform(center, node.LocalToParent);
        }

        Focus = center;
    }

    /// <summary>Glides some steps in or, if negative, out, while the world stays put under a point of the canvas.</summary>
    public void ZoomBy(int steps, Vector2 about)
    {
        var span = MathF.Log(GreatestZoom / LeastZoom);
        var count = Math.Max(1, MathF.Round(span / MathF.Log(StepFactor)));
        if (span > 0 && steps != 0)
        {
            var step = Math.Clamp(MathF.Round(MathF.Log(_goal / LeastZoom) / span * count) + steps, 0, count);
            _goal = step == count ? GreatestZoom : LeastZoom * MathF.Exp(span * step / count);
            _zoomPivot = ToLocal(about) - Rect.Center;
        }
    }

    void IDragHandler.OnPotentialDrag(PointerEvent pointer) => _wasDragged = false;

    bool IDragHandler.AcceptsDrag(PointerEvent pointer) => InteractableInScene;

    void IDragHandler.OnDrag(PointerEvent pointer)
    {
        _wasDragged = true;
        if (InteractableInScene)
        {
            Focus -= (ToLocal(pointer.Position) - ToLocal(pointer.Position - pointer.Delta)) / _zoom;
            Steered.Invoke();
        }
    }

    void IDragHandler.OnEndDrag(PointerEvent pointer) => _wasDragged = false;

    void IClickHandler.OnClick(PointerEvent pointer)
    {
        if (InteractableInScene && !_wasDragged)
        {
            Clicked.Invoke(Content.ToLocal(pointer.Position));
        }
    }

    bool IWheelHandler.AcceptsWheel(PointerEvent pointer) => InteractableInScene;

    // A touch pad sends fractions of a notch, which add up.
    void IWheelHandler.OnWheel(PointerEvent pointer)
    {
        _notches += pointer.Wheel.Y;
        var steps = (int)_notches;
        _notches -= steps;
        ZoomBy(steps, pointer.Position);
        Steered.Invoke();
    }

    void IUpdate.Update()
    {
        if (IsZooming)
        {
            var held = _focus + _zoomPivot / _zoom;
            var left = MathF.Log(_zoom / _goal) * MathF.Exp(-GlideRate * Time.Delta);
            _zoom = Math.Abs(left) < Arrived ? _goal : _goal * MathF.Exp(left);
            Focus = held - _zoomPivot / _zoom;
        }
    }

    protected override void Adopt(Node child) => Content.Add(child);

    protected override void OnSizeChanged() => Zoom = _zoom;

    // On whole pixels, so that everything in the world moves by the same amount and nothing jitters against the ground.
    private void PlaceContent()
    {
        var pixels = Viewport.Current.PixelsPerUnit;
        Content.Scale = new Vector2(_zoom);
        Content.Position = Vector2.Round(-_focus * _zoom * pixels) / pixels;
    }
}
