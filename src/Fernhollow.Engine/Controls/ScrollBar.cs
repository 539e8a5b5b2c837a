namespace Fernhollow.Engine.Controls;

/// <summary>The way that a handle moves as its value rises.</summary>
public enum TrackDirection { LeftToRight, RightToLeft, BottomToTop, TopToBottom }

/// <summary>A handle on a track, with a value from 0 to 1. A press beside the handle fetches it.</summary>
public class ScrollBar : Control, IDragHandler
{
    // In a very long list the handle must still be large enough to grab.
    private const float LeastHandleSize = 0.08f;

    private float _value, _grip;

    public TrackDirection Direction { get; set => Reshow(ref field, value); }

    /// <summary>The handle's share of the track.</summary>
    public float HandleSize { get; set => Reshow(ref field, Math.Clamp(value, LeastHandleSize, 1)); } = 0.2f;

    /// <summary>A descendant, made with <c>Fill()</c>, whose anchors the bar moves.</summary>
    public Node? Handle { get; set => Reshow(ref field, value); }

    /// <summary>Every real change is reported at once, also one made by code.</summary>
    public float Value
    {
        get => _value;
        set
        {
            var previous = _value;
            SetValueWithoutNotify(value);
            if (_value != previous)
            {
                ValueChanged.Invoke(_value);
            }
        }
    }

    public Listeners<float> ValueChanged { get; } = new();

    bool IDragHandler.UsesDragThreshold => false;

    private protected override bool KeepsGrip => true;

    private Axis Axis => Direction is TrackDirection.LeftToRight or TrackDirection.RightToLeft ? Axis.Horizontal : Axis.Vertical;

    private float HandleStart => Oriented(_value) * (1 - HandleSize);

    public void SetValueWithoutNotify(float value) => Reshow(ref _value, float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1));

    bool IDragHandler.AcceptsDrag(PointerEvent pointer) => IsPressed;

    void IDragHandler.OnDrag(PointerEvent pointer) => Follow(pointer);

    protected override void OnPressed(PointerEvent pointer)
    {
        var grip = ShareAt(pointer) - HandleStart;
        _grip = grip >= 0 && grip <= HandleSize ? grip : HandleSize / 2;
        Follow(pointer);
    }

    private void Follow(PointerEvent pointer)
    {
        if (IsUsable && HandleSize < 1)
        {
            Value = Oriented((ShareAt(pointer) - _grip) / (1 - HandleSize));
        }
    }

    private float ShareAt(PointerEvent pointer) => Axis.Of((ToLocal(pointer.Position) - Rect.Min) / Size);

    private float Oriented(float share) => Direction is TrackDirection.RightToLeft or TrackDirection.TopToBottom ? 1 - share : share;

    private void Reshow<T>(ref T value, T next)
    {
        if (Change(ref value, next) && Handle is { } handle)
        {
            handle.AnchorMin = Axis.With(Vector2.Zero, HandleStart);
            handle.AnchorMax = Axis.With(Vector2.One, HandleStart + HandleSize);
        }
    }
}
