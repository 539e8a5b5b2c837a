namespace Fernhollow.Game.Ui.Kit;

/// <summary>The house style for code that dresses things at run time.</summary>
public static class StyleHelper
{
    public static Color RedColor => Palette.Lacking;

    public static Color NormalColor => Color.White;

    public static Color DarkColor => Palette.Ink;

    /// <summary>Sets a button's look and makes the action its only listener.</summary>
    public static void SetButton(this StyledButton button, ButtonStyle style, Action? action)
    {
        button.Style = style;
        button.Clicked.Set(action);
    }

    /// <summary>The outline that a material tag of a rich text names.</summary>
    public static Color? OutlineOf(string material) => material.Split(' ') switch
    {
        [_, "OutlineBrown", ..] => Palette.Ink,
        [_, "OutlineGold", ..] => Color.Rgb(0x9a5c0a),
        [_, "OutlineGreen", ..] => Color.Rgb(0x2c611a),
        [_, "OutlineBlue", ..] => Color.Rgb(0x1c5488),
        [_, "OutlinePink", ..] => Color.Rgb(0x8c2a66),
        _ => null,
    };
}
