/*
 * Lays out the shop's dialog, with the balances above a counter that holds the tabs, cashback
 * banner, sold-out message and shelves. The rest of the class fills these and switches them on or
 * off.
 */
using Fernhollow.Game.Park.Contests;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Selection;

namespace Fernhollow.Game.Premium.Shop;

public sealed partial class UIPremiumShop
{
    private const float MinorBalanceWidth = 300;

    private readonly CurrencyInfoPart _mainBalances = new() { Spacing = Gap.Tiny }, _otherBalances = new() { Spacing = Gap.Tiny };
    private readonly ChangeTabSystem _tabs = new();
    private readonly OfferShelves _shelves = new();
    private readonly EmptyMessage _allBought = new EmptyMessage("all_offer_bought").Hidden();
    /// <summary>
    /// Its Interactable flag locks everything inside it at once while a purchase is pending.
    /// </summary>
    private readonly Section _counter = new();
    private readonly CashbackBanner _cashback = new();

    protected override Node Build() => new Dialog("PremiumShop_Header", DialogSize.Large)
    {
        new Split { Spacing = Gap.Tiny, Children = [_mainBalances, _otherBalances] },
        _counter.With(_tabs, _cashback, _allBought, _shelves).Grow(),
    }.WithRibbon(Palette.Blue);
}
