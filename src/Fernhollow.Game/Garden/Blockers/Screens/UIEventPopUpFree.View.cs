/*
 * Puts the two removal cards, the row for clearing the whole garden, the protection offer and the
 * gift into one dialog. All of them are built at once, and Fill and ShowGift then choose which of
 * the last three is seen by switching Active.
 */
using Fernhollow.Game.Premium.Shop.Entries;
using Fernhollow.Game.Ui.Currency;

namespace Fernhollow.Game.Garden.Blockers.Screens;

public sealed partial class UIEventPopUpFree
{
    private readonly Dialog _dialog = new(size: DialogSize.Medium);
    private readonly RemovalCard _slow = new("Slow removal", Plate.Card), _quick = new("Quick removal", Plate.CardPremium);
    private readonly CurrencyButton _allButton = new CurrencyButton().Compact().Named("Remove all");
    private readonly ListRow _removeAllContent = new() { Plate = Plate.CardSpecial };
    private readonly Section _protection = new() { Spacing = Gap.Small };
    private readonly OfferEntryProtection _offerEntry = new();
    private readonly FreeOfferPanel _freeOffer = new();

    protected override Node Build() => _dialog.With(
        new Row { Spacing = Gap.Medium, Children = [_slow, _quick] },
        _removeAllContent.With(
            new Icon(IconSize.Medium, Art.Get("Buffs/clearAll")),
            new Label(TextStyle.Body, "EventUI_RemoveAllBlocker").Left().Grow(),
            _allButton),
        _protection.With(new Label(TextStyle.Heading, "premiumoffer_begruessungspaket"), _offerEntry),
        _freeOffer);
}
