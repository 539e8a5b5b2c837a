namespace Fernhollow.Engine.Controls;

/// <summary>A value in a range, set by pressing or dragging from left to right. The track is the control less its padding.</summary>
public class Slider : TrackControl
{
    public float MinValue { get; private set; }

    public float MaxValue { get; private set; } = 1;

    public bool WholeNumbers
    {
        get;
        set
        {
            field = value;
            ConfineAgain();
        }
    }

    public float NormalizedValue => ShareOf(Value);

    /// <summary>A descendant, made with <c>Fill()</c>, whose right anchor follows the value.</summary>
    public Node? FillNode { get; set => Reshow(ref field, value); }

    private float TrackStart => Rect.Min.X + Padding.Left;

    private float TrackLength => Room(Axis.Horizontal);

    /// <summary>Sets both ends together, so that the value is clamped once. An upper end below the lower one gives way to it.</summary>
    public void SetRange(float min, float max)
    {
        (MinValue, MaxValue) = (min, Math.Max(min, max));
        ConfineAgain();
    }

    /// <summary>The world point on the track that stands for a value.</summary>
    public Vector2 PointOf(float value) => ToWorld(new Vector2(TrackStart + ShareOf(value) * TrackLength, Rect.Center.Y));

    private protected override float Confine(float value) =>
        float.IsNaN(value) ? MinValue : Math.Clamp(WholeNumbers ? MathF.Round(value) : value, MinValue, MaxValue);

    private protected override float? ValueAt(PointerEvent pointer) =>
        TrackLength > 0 ? float.Lerp(MinValue, MaxValue, (ToLocal(pointer.Position).X - TrackStart) / TrackLength) : null;

    private protected override void ShowValue()
    {
        FillNode?.AnchorMax = FillNode.AnchorMax with { X = NormalizedValue };
        Handle?.AnchorMin = Handle.AnchorMin with { X = NormalizedValue };
        Handle?.AnchorMax = Handle.AnchorMax with { X = NormalizedValue };
    }

    private void ConfineAgain() => Value = Confine(Value);

    private float ShareOf(float value) => MaxValue > MinValue ? (value - MinValue) / (MaxValue - MinValue) : 0;
}
