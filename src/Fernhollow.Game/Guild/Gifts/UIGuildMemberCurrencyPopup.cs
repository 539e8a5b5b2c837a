/*
 * Sells a single PremiumOffer and keeps its stock and time left up to date. Initialize wires the
 * button and a ticker, OnOpened fills in what stays fixed for the offer, and Refresh redraws what
 * changes, on the ticker and after a payment. The same Refresh closes the popup once the offer can
 * no longer be bought. OnClickBuy and HandlePayment lock and free the button around a sale.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Guild.Gifts;

/// <summary>An offer with a line for the buyer and one for their guild mates.</summary>
public sealed record UiGuildMemberCurrencyPopupData(PremiumOffer Offer) : IPopupData;

/// <summary>Sells the friend package, until its time is up or the player has bought all that they may.</summary>
public sealed class UIGuildMemberCurrencyPopup : Screen<UiGuildMemberCurrencyPopupData>
{
    private readonly Icon _picture = new(IconSize.Huge);
    private readonly IconAmount _amountPlayer = new(), _amountGuildMembers = new();
    private readonly Label _noGuild = new(TextStyle.Hint, "popup_guildmembercurrency_noguild");
    private readonly Label _stock = new Label(TextStyle.Strong).OneLine(), _timer = new Label(TextStyle.Strong).OneLine();
    private readonly TextButton _buy = new() { Name = "Buy" };

    private PremiumOffer Offer => Data.Offer;

    /// <summary>
    /// An offer without a limit counts as one that may be bought once, and a product missing from
    /// BoughtProducts as bought zero times. A limit of 3 with 1 bought leaves 2.
    /// </summary>
    public static int BuysRemaining(PremiumOffer offer) =>
        (offer.MaxBuyAmount ?? 1) - (GameManager.User.BoughtProducts.GetValueOrDefault(offer.Id)?.Count ?? 0);

    public static string StockText(PremiumOffer offer) =>
        "offercalendar_remaining".Translate().Replace("{amount}", $"{BuysRemaining(offer)}");

    protected override Node Build() => new Dialog("popup_guildmembercurrency_title").WithRibbon(Palette.Blue).With(
        new Split
        {
            new Spotlight { _picture },
            new Section
            {
                new ListRow { new Label(TextStyle.Strong, "popup_guildmembercurrency_playerget").Left().Grow(), _amountPlayer },
                new ListRow { new Label(TextStyle.Strong, "popup_guildmembercurrency_guildget").Left().Grow(), _amountGuildMembers },
                _noGuild,
                new Row { Spacing = Gap.Large, Children = [_stock, new Pill { new Icon(IconSize.Tiny, KitArt.Clock), _timer }] },
            },
        },
        new ButtonRow { _buy });

    protected override void Initialize()
    {
        _buy.Clicked.Add(OnClickBuy);
        Add(new SecondTicker(Refresh));
    }

    protected override void OnOpened()
    {
        _picture.Sprite = Offer.IconSprite;
        _buy.Text = Offer.StorePrice?.Text ?? "";
        _buy.Interactable = true;
        _noGuild.Active = !GameManager.User.HasGuild;
        ShowLine(_amountPlayer, PremiumProductType.Currencies);
        ShowLine(_amountGuildMembers, PremiumProductType.GuildMemberCurrencies);
        Refresh();
    }

    private void ShowLine(IconAmount shown, PremiumProductType type)
    {
        // Takes the first product of the type; an offer with none shows no picture and the amount
        // 0.
        var line = Offer.Products.FirstOrDefault(product => product.Type == type);
        shown.Icon.Sprite = line?.IconSprite;
        shown.Label.Text = $"{line?.Amount ?? 0}";
    }

    private void Refresh()
    {
        // OnOpened ends here too, so an offer that is already used up, out of time or without a
        // store price closes straight after opening.
        if (BuysRemaining(Offer) < 1 || !Offer.IsAvailable() || Offer.StorePrice is null)
        {
            OnClickClose();
            return;
        }

        _stock.Text = StockText(Offer);
        _timer.Text = TimeHelper.GetTimeString(TimeType.OnlyThree, Offer.CurrentAvailability().To);
    }

    /// <summary>
    /// Buy's answer is turned round: true locks the button until HandlePayment frees it, false
    /// leaves it ready for another try.
    /// </summary>
    private void OnClickBuy() => _buy.Interactable = !new OfferSale(Offer).Buy(_ => HandlePayment());

    private void HandlePayment()
    {
        // The payment may be settled after the popup has gone, and then there is nothing left to
        // redraw.
        if (ActiveInScene)
        {
            _buy.Interactable = true;
            Refresh();
        }
    }
}
