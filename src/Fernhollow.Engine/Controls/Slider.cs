namespace Fernhollow.Engine.Controls;

/// <summary>A value in a range, set by pressing or dragging from left to right. The track is the control less its padding.</summary>
public class Slider : Control, IDragHandler
{
    private float _value;

    public float MinValue { get; private set; }

    public float MaxValue { get; private set; } = 1;

    public bool WholeNumbers
    {
        get;
        set
        {
            field = value;
            Value = _value;
        }
    }

    /// <summary>Kept within the range. Every real change is reported at once, also one made by code.</summary>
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

    public float NormalizedValue => MaxValue > MinValue ? (_value - MinValue) / (MaxValue - MinValue) : 0;

    public Listeners<float> ValueChanged { get; } = new();

    /// <summary>A descendant, made with <c>Fill()</c>, whose right anchor follows the value.</summary>
    public Node? FillNode
    {
        get;
        set
        {
            field = value;
            ShowValue();
        }
    }

    /// <summary>A descendant whose anchors ride on the value.</summary>
    public Node? Handle
    {
        get;
        set
        {
            field = value;
            ShowValue();
        }
    }

    bool IDragHandler.UsesDragThreshold => false;

    private protected override bool KeepsGrip => true;

    /// <summary>Sets both ends together, so that the value is clamped once. An upper end below the lower one gives way to it.</summary>
    public void SetRange(float min, float max)
    {
        (MinValue, MaxValue) = (min, Math.Max(min, max));
        Value = _value;
    }

    public void SetValueWithoutNotify(float value)
    {
        _value = float.IsNaN(value) ? MinValue : Math.Clamp(WholeNumbers ? MathF.Round(value) : value, MinValue, MaxValue);
        ShowValue();
    }

    /// <summary>The world point on the track that stands for a value.</summary>
    public Vector2 PointOf(float value)
    {
        var share = MaxValue > MinValue ? (value - MinValue) / (MaxValue - MinValue) : 0;
        return ToWorld(new Vector2(Rect.Min.X + Padding.Left + share * Room(Axis.Horizontal), Rect.Center.Y));
    }

    bool IDragHandler.AcceptsDrag(PointerEvent pointer) => IsPressed;

    void IDragHandler.OnDrag(PointerEvent pointer) => OnPressed(pointer);

    protected override void OnPressed(PointerEvent pointer)
    {
        if (IsUsable && Room(Axis.Horizontal) > 0)
        {
            Value = float.Lerp(MinValue, MaxValue, (ToLocal(pointer.Position).X - Rect.Min.X - Padding.Left) / Room(Axis.Horizontal));
        }
    }

    private void ShowValue()
    {
        FillNode?.AnchorMax = FillNode.AnchorMax with { X = NormalizedValue };
        if (Handle is { } handle)
        {
            handle.AnchorMin = handle.AnchorMin with { X = NormalizedValue };
            handle.AnchorMax = handle.AnchorMax with { X = NormalizedValue };
        }
    }
}
