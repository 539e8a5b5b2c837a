using Fernhollow.Foundation.Ui.Images;

namespace Fernhollow.Foundation.Ui.Helpers;

/// <summary>Derives all of a button's colours from one.</summary>
public static class ButtonExtensions
{
    private const float HighlightedSaturation = 0.55f, PressedBrightness = 0.7f;

    public static void SetColor(this Button button, Color color)
    {
        var tint = button.Get<ButtonTint>() ?? button.Add(new ButtonTint());
        tint.Colors = tint.Colors with
        {
            Normal = color,
            Highlighted = color.DeNormalizeHSV(HighlightedSaturation, 1).ToRgb().WithAlpha(1),
            Pressed = color.DeNormalizeHSV(1, PressedBrightness).ToRgb().WithAlpha(1),
            Selected = color,
        };
    }
}
