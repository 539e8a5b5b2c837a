/*
 * Builds the panel on which fields are picked for a boost: a wooden frame around a sheet of paper
 * with the count, a question and the answers. The constructor calls Build once and animates the
 * result, while SetText keeps the texts current.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Fields;

namespace Fernhollow.Game.Garden.Boost;

public sealed partial class BoostFieldsUI
{
    private const float Rim = 22;

    private readonly Label _text = new Label(TextStyle.Strong).Left();
    private readonly Label _counter = new Label(TextStyle.Amount).OneLine();
    private readonly TextButton _yesButton = new TextButton("boostField_yes").Compact();
    private readonly TextButton _noButton = new TextButton("boostField_no", ButtonStyle.Red).Compact();
    private readonly IconButton _closeButton = new(KitArt.Close, ButtonStyle.Red, side: 110) { Name = "Close" };
    /// <summary>
    /// Held as a field because SetText hides the whole row while no field is chosen.
    /// </summary>
    private readonly Row _confirmation = new() { Spacing = Gap.Medium };

    private Panel Build()
    {
        // Read once, so the panel keeps the layout it was built with.
        var landscape = GameSettings.Current.Landscape;
        var question = new Row { Spacing = Gap.Medium, Children = [new Icon(IconSize.Medium, FieldArt.Boost), _counter, _text.Grow()] };
        // In landscape the question takes the spare width beside the buttons; in portrait it sits
        // above them without growing.
        var paper = new Panel(Plate.Paper, landscape ? Axis.Horizontal : Axis.Vertical)
        {
            Padding = new Insets(Gap.Huge, Gap.Medium),
            Children = [question.Stretch().Grow(landscape ? 1 : 0), _confirmation.With(_noButton, _yesButton)],
        };

        // It keeps clear of the bed: on the path above it, or in portrait over the buttons below it.
        return new Panel(Plate.Wood) { HitTarget = true, Padding = new Insets(Rim, Rim, Rim, Rim + Gap.Small) }
            .With(paper.Stretch(), _closeButton.IgnoreLayout().At(Anchor.TopRight, Anchor.Center, -Gap.Large, -Gap.Medium))
            .Wide(landscape ? 1750 : 1044)
            .At(Anchor.Bottom, y: landscape ? 1330 : Gap.Small);
    }
}
