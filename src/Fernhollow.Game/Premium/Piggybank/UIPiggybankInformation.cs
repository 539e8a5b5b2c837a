/*
 * Builds a small dialog from a picture and two translated texts, whose keys UIPiggybank also uses
 * when a box is clicked, so a changed translation shows in both places.
 */
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Premium.Piggybank;

/// <summary>Explains the piggy bank in fixed words.</summary>
public sealed class UIPiggybankInformation : Screen
{
    protected override Node Build() => new Dialog("Header_Piggybank", size: DialogSize.Small)
    {
        new Row { new Icon(IconSize.Large, Art.Get("PremiumAtlas/Piggybank")) },
        new Label(TextStyle.Body, "piggybank_description_paidboxes"),
        new Label(TextStyle.Strong, "piggybank_description_freebox"),
    }.WithRibbon(Palette.Blue);

    protected override void Initialize() => AddCloseButtonSound();
}
