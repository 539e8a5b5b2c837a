/*
 * Draws one market offer as a row that can be refilled: the constructor builds the controls and
 * wires the clicks, and SetMarketEntry later fills them from an offer and decides which buttons
 * appear. The click handlers read ActualMarketOffer at the moment of the click, so they act on the
 * offer shown last. Clicks go to MarketManager for popups and product searches, or to the open
 * UIMarket for a seller's offers. Headings builds its captions from the same widths as the rows,
 * which keeps them above their columns.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Game.Trade.Goods;
using Fernhollow.Game.Trade.Store;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Market;

/// <summary>One offer in a list. Goods and seller lead to more of theirs, and the price buys; one's own can be withdrawn.</summary>
public sealed class MarketEntry : ListRow
{
    private const float TileSide = 140, NameWidth = 420;

    private readonly StoreTile _tile = new(TileSide);
    private readonly Label _name = new Label(TextStyle.Strong).Left().OneLine();
    private readonly Label _amount = new Label(TextStyle.Heading).OneLine();
    private readonly CoinAmount _ownPrice = new();

    private readonly Icon _customerWanted =
        new Icon(IconSize.Tiny, Art.Get("MainElementsAtlas/icon_customer")).At(Anchor.TopRight, Gap.Small, Gap.Tiny);

    public MarketEntry()
    {
        Spacing = Gap.Small;
        // Outside landscape the name is left out, and Headings leaves NameWidth out of the product
        // column to match.
        _name.Active = Landscape;

        // There is no room for the longest names on one line.
        SellerButton.Label.Literal().AtMost(Landscape ? 540 : 250).Wrap = true;
        this.With(
            ProductButton.With(_tile.With(_customerWanted)),
            _name.Wide(NameWidth),
            _amount.Wide(AmountWidth),
            new Row { SellerButton, RemoveButton }.Grow(),
            new Row { PriceButton.Wide(PriceWidth), _ownPrice }.Wide(PriceWidth));

        ProductButton.Sounds(SoundName.ButtonRect).Clicked.Add(() => MarketManager.Instance.ChooseSearchProduct(ActualMarketOffer.Item));
        SellerButton.Sounds(SoundName.ButtonRect).Clicked.Add(() => UIMarket.Shown?.RefreshSearchSeller(ActualMarketOffer));
        PriceButton.Sounds(SoundName.ButtonRect).Clicked.Add(() => MarketManager.OpenUIMarketBuy(ActualMarketOffer));
        RemoveButton.Sounds(SoundName.ButtonRect).Clicked.Add(() => MarketManager.Instance.OpenRevoke(ActualMarketOffer));
    }

    /// <summary>
    /// Starts as an empty offer, so that the click handlers have an object to read before the first
    /// SetMarketEntry.
    /// </summary>
    public MarketOffer ActualMarketOffer { get; private set; } = new();

    public PlainButton ProductButton { get; } = new();

    public LinkButton SellerButton { get; } = new();

    public TextButton PriceButton { get; } = new TextButton(icon: SpriteService.IconOf(CurrencyIds.Money)).Compact();

    public TextButton RemoveButton { get; } = new TextButton("market_remove_offer", ButtonStyle.Red).Compact();

    private static bool Landscape => GameSettings.Current.Landscape;

    private static float AmountWidth => Landscape ? 220 : 150;

    private static float PriceWidth => Landscape ? 300 : 220;

    /// <summary>The captions that stand above a list's columns.</summary>
    public static Row Headings(bool withSeller) => new Row
    {
        Spacing = Gap.Small,
        Padding = new Insets(Gap.Medium, 0, Gap.Medium + Gap.Small, 0),
        Children =
        [
            Heading("Market_Row_Product").Left().Wide(TileSide + (Landscape ? Gap.Small + NameWidth : 0)),
            Heading("Market_Row_Amount").Wide(AmountWidth),
            Heading(withSeller ? "Market_Row_Seller" : null).Grow(),
            Heading("Market_Row_Price").Wide(PriceWidth),
        ],
    };

    public void SetMarketEntry(MarketOffer offer)
    {
        var item = offer.Item;
        var isOwn = offer.UserId == GameManager.User.Id;
        ActualMarketOffer = offer;
        Interactable = !TutorialManager.IsUnderWay(TutorialStep.Market);
        _tile.Show(item);
        _name.Text = item.TranslatedName;
        _amount.Text = CurrencyHelper.GetAmountFormated(offer.ItemAmount);
        SellerButton.Label.Text = offer.UserData.UserName;
        // Herbs are ruled out first, because the lookup asks for products by id and would take a
        // herb's id for a product's.
        _customerWanted.Active = !item.IsHerb && CustomerOrders.IsWanted(NeededType.Product, item.Id);

        _ownPrice.Show(offer.PriceAmount);
        PriceButton.Text = CurrencyHelper.GetAmountFormated(offer.PriceAmount);
        // The same test on the item's level governs the buy button in UIMarketBuy.
        PriceButton.Interactable = item.Held.Level > 0;
        // Seller and remove button share one cell, price button and plain price another. Of each
        // pair just one is active: the player's own offers show the remove button and a price that
        // cannot be clicked.
        SellerButton.Active = PriceButton.Active = !isOwn;
        RemoveButton.Active = _ownPrice.Active = isOwn;

        // The results of a search have no place among the player's own offers.
        ProductButton.Enabled = UIMarket.Shown?.TabSystem.TabIndex == UIMarket.SearchTab;
    }

    private static Label Heading(string? key) => new Label(TextStyle.Hint, key).OneLine();
}
