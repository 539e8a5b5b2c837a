/*
 * Lays out the bank: the balances on top, then the special offers, the plain offers and the
 * billionaire offer with its coin counter. All that can be bought sits inside _counter, so that
 * the screen can lock it as one during an exchange. Refresh fills the two offer containers, which
 * start out empty.
 */
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Premium.Bank;

public sealed partial class UIBank
{
    private readonly CurrencyInfoPart _balances = new();
    private readonly Section _counter = new(), _specialOffers = new();
    private readonly Split _offers = new() { Spacing = Gap.Small };
    private readonly Label _billionaireCoins = new Label(TextStyle.Number).OneLine();
    private readonly CurrencyButton _billionaireButton = new CurrencyButton().Compact().Named("Billionaire");
    private readonly Panel _billionaireOffer = new(Plate.Well, Landscape ? Axis.Horizontal : Axis.Vertical) { Spacing = Gap.Medium };

    protected override Node Build()
    {
        var counter = new Panel(Plate.Track) { Padding = new Insets(Gap.Medium, Gap.Tiny), Children = [_billionaireCoins] };
        var owned = new ProductIcon(IconSize.Small, CurrencyIds.BillionairCoins);
        _billionaireOffer.With(
            new Row { Spacing = Gap.Medium, Children = [owned, new Label(TextStyle.Strong, "Bank_Billionaire"), counter] },
            _billionaireButton);
        _counter.With(_specialOffers, _offers, _billionaireOffer);
        // Only portrait, where the parts need more height, gets a scroll area. The balances stay
        // outside it and so remain in view.
        Node body = Landscape ? _counter : new ScrollArea(content: _counter);
        return new Dialog("Header_Bank") { _balances, body }.WithRibbon(Palette.Gold);
    }
}
