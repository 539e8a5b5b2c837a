/*
 * Lays out the camper's offer as a dialog of three rows: the offer's picture beside its texts and
 * goods, a card for the field that becomes free, and the price line. Most of the nodes kept here
 * start empty and get their content from OnOpened and ShowPrice.
 */
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Rewards;

namespace Fernhollow.Game.Garden.Blockers.Screens;

public abstract partial class BlockerOfferScreen
{
    private readonly Icon _offerIcon = new(IconSize.Huge), _fieldIcon = new(IconSize.Medium), _oldPriceIcon = new(IconSize.Tiny);
    private readonly Label _headline = new(TextStyle.Heading), _description = new(TextStyle.Body);
    private readonly RewardRow _goods = new();
    private readonly Badge _discount = new();
    private readonly OldPrice _oldPrice = new();
    private readonly CurrencyButton _buyButton = new CurrencyButton().Named("Buy");

    protected override Node Build() => new Dialog("TentBlockerHeader")
    {
        new Split { new Spotlight(Landscape ? 560 : 440) { _offerIcon }, new Section { _headline, _description, _goods } },
        new ListRow
        {
            Plate = Plate.CardSpecial,
            Children = [_fieldIcon, FreeField(), Bonus()],
        },
        new Row { Spacing = Gap.Small, Children = [_oldPriceIcon, _oldPrice, new Spacer(Gap.Small), _buyButton.With(_discount)] },
    }.WithRibbon(Palette.Gold);

    /// <summary>
    /// Its two texts depend on the kind of garden, not on the offer, so they are set from the
    /// constructor's keys and are not touched when the screen opens.
    /// </summary>
    private Section FreeField() => new()
    {
        Spacing = Gap.Tiny,
        Children =
        [
            new Label(TextStyle.Strong, fieldHeaderKey).Left(),
            new Label(TextStyle.Hint, fieldDescriptionKey).Left(),
        ],
    };

    private static Badge Bonus() => new Badge("blockeroffer_bonus".Translate(), Palette.Green).At(Anchor.TopRight, -Gap.Medium, Gap.Medium);
}
