/*
 * Declares the controls of the market screen and nests them into one dialog. The create form, the
 * own list and the search list are siblings in that tree, and UIMarket.ShowTab activates one of
 * them at a time and decides what the footer shows. Build only arranges; clicks and events are
 * wired in UIMarket.Initialize.
 */
using Fernhollow.Game.Trade.Goods;
using Fernhollow.Game.Trade.Store;
using Fernhollow.Game.Ui.Selection;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Trade.Market;

public sealed partial class UIMarket
{
    private readonly Dialog _dialog = new("Header_Market");
    private readonly Label _offerCount = new Label(TextStyle.Strong).OneLine();
    private readonly ButtonRow _footer = new();
    private readonly ScrollArea _createArea = new ScrollArea().Grow();
    private readonly Section _ownArea = new Section { Spacing = Gap.Small }.Grow();
    private readonly Row _ownHeadings = MarketEntry.Headings(withSeller: false);
    private readonly Row _searchHeadings = MarketEntry.Headings(withSeller: true);
    private readonly Section _searchArea = new Section { Spacing = Gap.Small }.Grow();
    private readonly StoreTile _searchTile = new(120);
    /// <summary>
    /// Takes the place of _searchTile when a list is not about one product; BeginSearch shows one
    /// or the other, and both have the same size.
    /// </summary>
    private readonly Image _searchImage = new Image(Art.Get("MainElementsAtlas/icon_Produktsuche")).Sized(120);
    private readonly Label _searchTitle = new Label(TextStyle.Strong).Left().OneLine().Literal();
    /// <summary>
    /// Stands outside MyOffers, so it can stay visible when that list is empty.
    /// </summary>
    private readonly Label _earned = new Label(TextStyle.Strong).OneLine();
    /// <summary>
    /// Lies on the refresh button and replaces its icon while SetRefreshTime counts a pause down.
    /// </summary>
    private readonly Label _refreshTimer = new Label(TextStyle.Number).OneLine().Hidden();

    public ChangeTabSystem TabSystem { get; } = new();

    /// <summary>
    /// The form is given the very method by which AddMarketEntry works out the fee it charges, so
    /// the two follow one rule.
    /// </summary>
    public NewContractData CreateOfferData { get; } = new(
        Art.Get("City/Market"), ProductSelectionType.MarketAdd, "MarketFee", "Button_CreateOffer", Submodule_Market.CalculateMarketFee);

    public RowList<MarketEntry> MyOffers { get; } = new("Market_NoOwnOffers");

    public RowList<MarketEntry> Offers { get; } = new("Market_NoOffers");

    public CardButton ChooseProductButton { get; } = new(Axis.Horizontal);

    public IconButton RefreshButton { get; } = new(Art.Get("MainElementsAtlas/icon_refresh"), side: 150);

    /// <summary>
    /// The form's Send button is placed in the footer, outside _createArea, so ShowTab has to
    /// switch it separately.
    /// </summary>
    protected override Node Build() => _dialog.With(
        TabSystem,
        _createArea.With(CreateOfferData),
        _ownArea.With(_earned, _ownHeadings, MyOffers),
        _searchArea.With(
            new Row
            {
                Spacing = Gap.Medium,
                Children =
                [
                    ChooseProductButton.With(_searchImage, _searchTile, _searchTitle.Grow(), new Icon(IconSize.Tiny, KitArt.Down)).Grow(),
                    RefreshButton.With(_refreshTimer),
                ],
            },
            _searchHeadings,
            Offers),
        _footer.With(new Pill { new Icon(IconSize.Tiny, Art.Get("MainElementsAtlas/icon_markt")), _offerCount }, CreateOfferData.Send));
}
