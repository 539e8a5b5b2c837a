using Fernhollow.Foundation.Ui.Images;

namespace Fernhollow.Foundation.Ui.Helpers;

/// <summary>A control's colour in each of its states.</summary>
public sealed record ColorBlock
{
    public Color Normal { get; init; } = Color.White;

    public Color Highlighted { get; init; } = Color.White;

    public Color Pressed { get; init; } = Color.White;

    /// <summary>For a toggle that is on.</summary>
    public Color Selected { get; init; } = Color.White;

    public Color Disabled { get; init; } = Color.Gray;

    public float ColorMultiplier { get; init; } = 1;

    public float FadeDuration { get; init; } = 0.1f;
}

/// <summary>Tints the first image of the control that carries it by the control's state.</summary>
public sealed class ButtonTint : Component, ILateUpdate
{
    private Color? _shown;

    public ColorBlock Colors { get; set; } = new();

    void ILateUpdate.LateUpdate()
    {
        var color = Node switch
        {
            Control { State: ControlState.Disabled } => Colors.Disabled,
            Control { State: ControlState.Pressed } => Colors.Pressed,
            Control { State: ControlState.Hovered } => Colors.Highlighted,
            Toggle { IsOn: true } => Colors.Selected,
            _ => Colors.Normal,
        };
        color = color.MultiplyBrightness(Colors.ColorMultiplier);
        if (color != _shown)
        {
            Node.Find<Image>()?.TintTo(color, _shown is null ? 0 : Colors.FadeDuration);
            _shown = color;
        }
    }
}
