/*
 * Reports the outcome of a market purchase in a small dialog. Build lays out a description label
 * that starts without text, and OnOpened fills it from the pop-up data, which must therefore
 * already hold the bought amount and the flag.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Trade.Goods;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Market;

/// <summary>Opens <see cref="UIMarketOfferBought"/>.</summary>
public sealed record MarketOfferBoughtPopUpData(MarketItem Item, int AmountBought, bool HasBoughtRequestedAmount) : IPopupData;

/// <summary>Tells how a purchase went.</summary>
public sealed class UIMarketOfferBought : Screen<MarketOfferBoughtPopUpData>
{
    private readonly Label _description = new(TextStyle.Speech);

    public TextButton OkayButton { get; } = new("okay");

    protected override Node Build() => new Dialog("Header_MarketOfferBought", DialogSize.Small)
    {
        new Row { new Spotlight(340) { new Icon(IconSize.Large, Art.Get("IconAtlas/Feature_Market")) } },
        _description,
        new ButtonRow { OkayButton },
    };

    protected override void Initialize()
    {
        AddCloseButtonSound();
        OkayButton.Clicked.Add(OnClickClose);
    }

    protected override void OnOpened()
    {
        // Zero is tested first, so 0 units read as already bought even if the flag is true. With 3
        // units the flag alone decides between the other two texts.
        var key = Data.AmountBought == 0 ? "MarketOffer_Already_Bought"
            : Data.HasBoughtRequestedAmount ? "MarketOffer_Same_Amount"
            : "MarketOffer_Not_Same_Amount";
        // The amount goes in after translation, so each language can place it where it likes.
        _description.Text = key.Translate()
            .Replace("%%AMOUNT%%", $"{CurrencyHelper.GetAmountFormated(Data.AmountBought)} {Data.Item.SpriteTag}");
    }
}
