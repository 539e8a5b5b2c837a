/*
 * Presents the friend package as a card in the shop, with price, description and remaining stock.
 * SetEntry takes only the package from its entry and lets OnSale find the matching offer; a click
 * leaves the shop for the package's own popup, which receives that offer.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Premium.Shop.Entries;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Premium.Config;

namespace Fernhollow.Game.Guild.Gifts;

/// <summary>The shop's card for the friend package.</summary>
public sealed class GuildMemberCurrencyOffer : OfferEntry
{
    private readonly Label _inStock = new Label(TextStyle.Small).Left();

    public GuildMemberCurrencyOffer() : base(Ui.Kit.Plate.CardSpecial, completeRow: true)
    {
        InfoButton.Active = false;
        Details.Add(_inStock);
    }

    /// <summary>The offer that sells the package now, unless the player has bought all that they may.</summary>
    public static PremiumOffer? OnSale(DataPaymentPackage package) =>
        SubModule_Premium.Instance.GetOffersOfCategory((int)ShopCategory.FriendOffers, checkIfPossible: false)?.FirstOrDefault(offer =>
            offer.PaymentPackage == package.Id && offer.IsAvailable() && offer.AdmitsLevel(GameManager.User.Level)
            && UIGuildMemberCurrencyPopup.BuysRemaining(offer) > 0);

    public override void SetEntry(IOfferEntryData entryData)
    {
        // Both an offer and its store price are required, so the card also hides while the price
        // is unknown.
        if (OnSale(((OfferEntryDataPayment)entryData).PaymentPackage) is not { StorePrice: { } price } offer)
        {
            Active = false;
            return;
        }

        Picture.Sprite = offer.IconSprite;
        Header.Text = "popup_guildmembercurrency_title".Translate();
        // The wording comes from the popup, so card and popup state the stock alike.
        _inStock.Text = UIGuildMemberCurrencyPopup.StockText(offer);
        ShowDescription("offer_guildmembercurrency_info".Translate());
        ShowAction(price.Text, ButtonStyle.Green, () =>
        {
            // The shop, if open, is closed before the popup opens in its place.
            UIPremiumShop.Opened?.OnClickClose();
            GameManager.OpenPopup<UIGuildMemberCurrencyPopup>(new UiGuildMemberCurrencyPopupData(offer), closeOthers: true);
        });
    }
}
