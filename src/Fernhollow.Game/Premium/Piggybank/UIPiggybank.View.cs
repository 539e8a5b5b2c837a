/*
 * Builds the piggy bank dialog: the picture and the fill bar, a section with the bonus timer and
 * the boxes of a group, and the buy button below. Nodes that change later are kept in fields, so
 * that RefreshWindow can refill them without building the tree again. Box makes one button per box
 * and appends its checkmark to _checkmarks, whose order ShowGroup relies on.
 */
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Piggybank;

public sealed partial class UIPiggybank
{
    private const float PiggySide = 520, BoxSide = 160;

    private readonly ProgressBar _fill = new(84) { Shade = Palette.Blue };
    private readonly Badge _full = new Badge("Piggybank_Full".Translate(), Palette.Gold).At(Anchor.TopRight, y: -Gap.Large);
    private readonly Label _info = new(TextStyle.Body), _group = new(TextStyle.Heading), _bonus = new(TextStyle.Strong);
    private readonly Label _timer = new Label(TextStyle.Amount).OneLine().Wide(290);
    private readonly ListRow _timePart = new() { Plate = Plate.CardSpecial };
    private readonly Row _boxes = new() { Spacing = Gap.Small };
    /// <summary>
    /// The checkmark at index i belongs to box i + 1, because Build numbers the boxes upwards and
    /// Box appends as it goes.
    /// </summary>
    private readonly List<Icon> _checkmarks = [];
    private readonly TextButton _buyButton = new BaseButton(style: ButtonStyle.Green).Named("Buy");

    /// <summary>
    /// Meant to run once per instance, since a second run would append another set of checkmarks to
    /// the list.
    /// </summary>
    protected override Node Build() => new Dialog("Header_Piggybank")
    {
        new Split
        {
            new Column
            {
                new Spotlight(PiggySide) { new Sunbeams(), new Image(Art.Get("PremiumAtlas/Piggybank")).Sized(PiggySide), _full },
                _fill.Wide(PiggySide + Gap.Huge),
            },
            new Section
            {
                _info,
                _timePart.With(_bonus.Left().Grow(), _timer),
                new Divider(),
                _group,
                _boxes.With([.. Enumerable.Range(1, PiggybankRules.BoxesInGroup).Select(Box)]),
                new Label(TextStyle.Hint, "Piggybank_FreeDescription"),
            },
        },
        new ButtonRow { _buyButton },
    }.WithRibbon(Palette.Blue);

    private PlainButton Box(int number)
    {
        // The last box of a group is the free one. In a group of 5, that would be box 5.
        var isFree = number == PiggybankRules.BoxesInGroup;
        var picture = new Image(Art.Get(isFree ? "PremiumAtlas/Offer_Gift" : "IconAtlas/Feature_Piggybank")).Sized(BoxSide);
        _checkmarks.Add(picture.Add(new Icon(IconSize.Small, KitArt.Done).At(Anchor.BottomRight)));
        if (isFree)
        {
            picture.Add(new Label(TextStyle.Caption, "Piggybank_Free").OneLine().At(Anchor.Bottom));
        }

        var button = new PlainButton { picture }.Named($"Box {number}");
        // A click on a box only explains it; opening goes through _buyButton.
        button.Clicked.Add(() =>
            Tell("header_piggybank", (isFree ? "piggybank_description_freebox" : "piggybank_description_paidboxes").Translate()));
        return button;
    }
}
