namespace Fernhollow.Game.Ui.Kit;

/// <summary>The house style for code that dresses things at run time.</summary>
public static class StyleHelper
{
    public static Color RedColor => Palette.Lacking;

    public static Color NormalColor => Color.White;

    public static Color DarkColor => Palette.Ink;

    // The outlines of texts.
    public static Color BrownOutlineMaterial => Palette.Ink;
    public static Color GoldOutline => Color.Rgb(0x9a5c0a);
    public static Color GreenOutline => Color.Rgb(0x2c611a);
    public static Color BlueOutline => Color.Rgb(0x1c5488);
    public static Color PinkOutline => Color.Rgb(0x8c2a66);

    /// <summary>Sets a button's look and makes the action its only listener.</summary>
    public static void SetButton(this StyledButton button, ButtonStyle style, Action? action)
    {
        button.SetButtonStyle(style);
        button.Clicked.Set(action);
    }

    /// <summary>The outline that a material tag of a rich text names.</summary>
    public static Color? OutlineOf(string material) => material.Split(' ') switch
    {
        [_, "OutlineBrown", ..] => BrownOutlineMaterial,
        [_, "OutlineGold", ..] => GoldOutline,
        [_, "OutlineGreen", ..] => GreenOutline,
        [_, "OutlineBlue", ..] => BlueOutline,
        [_, "OutlinePink", ..] => PinkOutline,
        _ => null,
    };
}
