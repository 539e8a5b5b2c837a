/*
 * Lays out the rating dialog with a row of figures over a row of stars, both made from the same
 * list of names.
 */
using Fernhollow.Game.Ui.Widgets;

namespace Fernhollow.Game.Services.Rating;

public sealed partial class UIRating
{
    /// <summary>
    /// Its length sets the highest rating, and a figure and a star with the same index belong
    /// together. A sixth name would also need a text for Description_Rating_6Star.
    /// </summary>
    private static readonly string[] s_cast = ["Pip", "Hazel", "Fenno", "Orlinda", "Marlow"];

    private readonly Dialog _dialog = new Dialog("Header_Rating_Rate", DialogSize.Small).WithRibbon(Palette.Gold);
    private readonly Figure[] _npcs = [.. s_cast.Select(rig => new Figure(rig, loop: "idle"))];
    private readonly RatingStar[] _stars = [.. s_cast.Select(_ => new RatingStar())];
    private readonly Label _text = new Label(TextStyle.Body).AtLeast(height: 150);
    private readonly TextButton _declineButton = new("Button_Rating_Decline", ButtonStyle.Normal);
    private readonly TextButton _rateButton = new("Description_Rating_Rate");

    /// <summary>
    /// The negative spacing lets the figures overlap, more so when upright, where there is less
    /// width.
    /// </summary>
    protected override Node Build() => _dialog.With(
        new Panel(Plate.Disc, Axis.Horizontal) { Spacing = Landscape ? -70 : -125, Padding = Gap.Small }.With([.. _npcs]),
        new Row { Spacing = Gap.Medium }.With([.. _stars]),
        _text,
        new ButtonRow { _declineButton, _rateButton });
}
