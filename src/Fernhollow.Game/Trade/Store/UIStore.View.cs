/*
 * Declares the store's controls and lays them out. Both tabs' contents are always in the tree,
 * below a shared heading and the balances, and the screen's logic shows one of them at a time.
 */
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Selection;

namespace Fernhollow.Game.Trade.Store;

public sealed partial class UIStore
{
    private readonly Dialog _dialog = new("StoreHeader", DialogSize.Large);
    /// <summary>
    /// Holds everything but the dialog's own frame, so switching its Interactable off blocks tabs,
    /// products and offers together.
    /// </summary>
    private readonly Section _counter = new Section { Spacing = Gap.Small }.Grow();
    private readonly CurrencyInfoPart _balances = new();
    private readonly Label _category = new Label(TextStyle.Heading).Left().OneLine();
    private readonly Label _countdown = new Label(TextStyle.Hint).OneLine();
    private readonly Section _productContent = new Section { Spacing = Gap.Small }.Grow(), _premiumContent = new Section().Grow();
    /// <summary>
    /// Emptied and refilled whenever the premium offers are refreshed.
    /// </summary>
    private readonly ScrollArea _offers = new();

    public ChangeTabSystem TabSystem { get; } = new();

    public DropDownMenu DropDownMenu { get; } = new();

    /// <summary>
    /// Cells are made blank here and receive their product through SetButton when the list is
    /// drawn.
    /// </summary>
    public CellList<StoreProductButton> Products { get; } =
        new(() => new StoreProductButton(), 400) { CellBreadth = Landscape ? 330 : 280 };

    protected override Node Build() => _dialog.With(
        _counter.With(
            TabSystem,
            new Split { Spacing = Gap.Small, Children = [new Section { _category }, _balances] },
            _productContent.With(new Split { Spacing = Gap.Small, Children = [DropDownMenu, new Section { _countdown }] }, Products),
            _premiumContent.With(new Label(TextStyle.Body, "PremiumPlants_Description").Left(), _offers.Grow())));
}
