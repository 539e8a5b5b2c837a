/*
 * Lays out the small dialog that sells a faster end to a blocker's removal. The three nodes held
 * as fields change after building: OnOpened gives _helper its sprite, and RefreshTimerAndPrice
 * fills _timer and _buyButton; the rest is fixed here.
 */
using Fernhollow.Game.Ui.Currency;

namespace Fernhollow.Game.Garden.Blockers.Screens;

public sealed partial class UISkipEvent
{
    private readonly Icon _helper = new(IconSize.Huge);
    private readonly Label _timer = new Label(TextStyle.Heading).OneLine();
    private readonly CurrencyButton _buyButton = new CurrencyButton().Named("Skip");

    protected override Node Build() => new Dialog("Header_SkipGardenHelper", DialogSize.Small)
    {
        new Split
        {
            new Spotlight { _helper },
            new Section
            {
                new Label(TextStyle.Body, "Description_SkipEvent"),
                new Card
                {
                    new Label(TextStyle.Hint, "Description_TimerHeader"),
                    new Row { Spacing = Gap.Small, Children = [new Icon(IconSize.Tiny, KitArt.Clock), _timer] },
                },
            },
        },
        new ButtonRow { _buyButton },
    }.WithRibbon(Palette.Blue);
}
