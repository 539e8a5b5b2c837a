namespace Fernhollow.Engine.Controls;

/// <summary>The way that a handle moves as its value rises.</summary>
public enum TrackDirection { LeftToRight, RightToLeft, BottomToTop, TopToBottom }

/// <summary>A handle, made with <c>Fill()</c>, on a track, with a value from 0 to 1. A press beside the handle fetches it.</summary>
public class ScrollBar : TrackControl
{
    // In a very long list the handle must still be large enough to grab.
    private const float LeastHandleSize = 0.08f;

    private float _grip;

    public TrackDirection Direction { get; set => Reshow(ref field, value); }

    /// <summary>The handle's share of the track.</summary>
    public float HandleSize { get; set => Reshow(ref field, Math.Clamp(value, LeastHandleSize, 1)); } = 0.2f;

    private Axis Axis => Direction is TrackDirection.LeftToRight or TrackDirection.RightToLeft ? Axis.Horizontal : Axis.Vertical;

    private float HandleStart => Oriented(Value) * (1 - HandleSize);

    protected override void OnPressed(PointerEvent pointer)
    {
        var grip = ShareAt(pointer) - HandleStart;
        _grip = grip >= 0 && grip <= HandleSize ? grip : HandleSize / 2;
        base.OnPressed(pointer);
    }

    private protected override float Confine(float value) => float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);

    private protected override float? ValueAt(PointerEvent pointer) =>
        HandleSize < 1 ? Oriented((ShareAt(pointer) - _grip) / (1 - HandleSize)) : null;

    private protected override void ShowValue()
    {
        Handle?.AnchorMin = Axis.With(Vector2.Zero, HandleStart);
        Handle?.AnchorMax = Axis.With(Vector2.One, HandleStart + HandleSize);
    }

    private float ShareAt(PointerEvent pointer) => Axis.Of((ToLocal(pointer.Position) - Rect.Min) / Size);

    private float Oriented(float share) => Direction is TrackDirection.RightToLeft or TrackDirection.TopToBottom ? 1 - share : share;
}
