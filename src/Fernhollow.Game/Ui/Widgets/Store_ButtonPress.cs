namespace Fernhollow.Game.Ui.Widgets;

/// <summary>A plus or minus button that moves a slider while it is held, by more with every second.</summary>
public sealed class Store_ButtonPress : IconButton
{
    private readonly HoldToRepeat _repeat;

    public Store_ButtonPress(Slider slider, ButtonAction buttonType)
        : base(buttonType == ButtonAction.Increase ? KitArt.Plus : KitArt.Minus, side: 116)
    {
        var sign = buttonType == ButtonAction.Increase ? 1 : -1;
        _repeat = Add(new HoldToRepeat(() => slider.Value += sign * Increment * ((int)Pointer.HeldSeconds + 1)));
    }

    /// <summary>The ways that the button can move its slider.</summary>
    public enum ButtonAction { Increase, Decrease }

    public float Increment { get; set; } = 1;

    /// <summary>Seconds between the steps.</summary>
    public float Intervall
    {
        get => _repeat.Interval;
        set => _repeat.Delay = _repeat.Interval = value;
    }
}
