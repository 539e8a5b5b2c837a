/*
 * Lays out the calendar popup: the week rows beside today's offer and its buttons, with a reward
 * chest apart from the dialog. The rows, tiles and texts start out empty; SetCalender and SetOffer
 * fill them from the manager's state, and DisplayReward brings up the chest.
 */
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Premium.OfferCalendar;

public sealed partial class UIOfferCalender
{
    private readonly Column _weeks = new() { Spacing = Gap.Tiny };
    private readonly RewardEntry _firstItem = new(), _secondItem = new();
    /// <summary>
    /// Shown together with the second tile, for an offer that is no booster and has more than one
    /// product.
    /// </summary>
    private readonly Icon _plus = new(IconSize.Small, KitArt.Plus);
    private readonly Label _offerName = new(TextStyle.Heading), _available = new(TextStyle.Body);
    private readonly TextButton _buyButton = new BaseButton(style: ButtonStyle.Green).Named("Buy");
    private readonly IconButton _infoButton = new IconButton(KitArt.Info).Named("Info");
    private readonly ChestAnimation _chest = new ChestAnimation().Hidden();
    /// <summary>
    /// Shown while DisplayReward plays the chest; the chest's callback or the next opening hides it
    /// again.
    /// </summary>
    private readonly Node _chestDimmer = PopupLook.Dimmer().Hidden();

    protected override Node Build() => new Node
    {
        new Dialog("OfferCalendar_Header", DialogSize.Large)
        {
            new Split
            {
                _weeks,
                new Section
                {
                    new Label(TextStyle.Hint, "OfferCalendar_Today"),
                    _offerName,
                    new Row { Spacing = Gap.Medium, Children = [_firstItem, _plus, _secondItem] },
                    _available,
                    new ButtonRow { _infoButton, _buyButton },
                },
            },
        }.WithRibbon(Palette.Gold),
        _chestDimmer,
        _chest.At(Anchor.Center),
    }.Fill();
}
