namespace Fernhollow.Engine.Controls;

/// <summary>A control whose value follows the pointer along a track, from the press to the release.</summary>
public abstract class TrackControl : Control, IDragHandler
{
    private float _value;

    /// <summary>Kept within the control's range. Every real change is reported at once, also one made by code.</summary>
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

    /// <summary>A descendant whose anchors the value moves.</summary>
    public Node? Handle { get; set => Reshow(ref field, value); }

    bool IDragHandler.UsesDragThreshold => false;

    private protected override bool KeepsGrip => true;

    public void SetValueWithoutNotify(float value)
    {
        _value = Confine(value);

        // Also for an unchanged value, whose place moves with the range.
        ShowValue();
    }

    bool IDragHandler.AcceptsDrag(PointerEvent pointer) => IsPressed;

    void IDragHandler.OnDrag(PointerEvent pointer) => Follow(pointer);

    protected override void OnPressed(PointerEvent pointer) => Follow(pointer);

    /// <summary>The nearest value that the control can hold.</summary>
    private protected abstract float Confine(float value);

    /// <summary>The value that the pointer's place stands for; null while the track has no room to move in.</summary>
    private protected abstract float? ValueAt(PointerEvent pointer);

    private protected abstract void ShowValue();

    private protected void Reshow<T>(ref T setting, T next)
    {
        if (Change(ref setting, next))
        {
            ShowValue();
        }
    }

    private void Follow(PointerEvent pointer)
    {
        if (IsUsable && ValueAt(pointer) is { } value)
        {
            Value = value;
        }
    }
}
