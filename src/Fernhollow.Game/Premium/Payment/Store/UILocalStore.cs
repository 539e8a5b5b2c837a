/*
 * Asks the player to confirm a purchase in the local store and shows what the product contains.
 * LocalStore opens it with a Buy action that records a receipt, waits until the dialog is gone and
 * then looks for that receipt: found, it is delivered; missing, the purchase counts as cancelled.
 * The answer therefore travels through the stored transaction, not through a result of this
 * screen.
 */
using Fernhollow.Foundation.Payment.Billing;
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Premium.Adverts;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Premium.Payment.Store;

/// <summary>Opens <see cref="UILocalStore"/>.</summary>
public sealed record LocalStorePopupData(Product Product, Action Buy) : IPopupData;

/// <summary>The local store's question, which says plainly that no money is charged.</summary>
public sealed partial class UILocalStore : Screen<LocalStorePopupData>
{
    // The screen that sells is still open underneath.
    protected override bool AllowsInputOnClose => false;

    protected override void Initialize()
    {
        _cancelButton.Clicked.Add(OnClickClose);
        _buyButton.Clicked.Add(() =>
        {
            // The receipt has to be stored before the dialog closes, because the store checks for
            // it as soon as the dialog is inactive.
            Data.Buy();
            OnClickClose();
        });
    }

    protected override void OnOpened()
    {
        var name = Data.Product.Id;
        var row = ConfigManager.Config.PaymentPackages.Values.FirstOrDefault(listed => listed.PackageName == name);
        var offer = PaymentManager.OfferPaidBy(name);
        // A package that the payment service doesn't know counts as having no gems, and the offer
        // then supplies name and picture.
        var gems = GameManager.PaymentService.GetPackage(name)?.PaymentItem.Coins ?? 0;

        // Gems are sold under their package's name, whoever comes along with them.
        var goods = gems > 0 ? null : offer;
        _picture.Sprite = goods?.IconSprite ?? row?.IconSprite ?? Art.Get("MainElementsAtlas/icon_gift");
        // Without a usable offer name, a configured package shows its own name and an unlisted one
        // is called a surprise.
        _product.Text = goods?.TranslatedName ?? (row is null ? "LocalStore_Surprise" : name).Translate();
        (_gems.Active, _gems.Label.Text) = (gems > 0, CurrencyHelper.GetAmountFormated(gems));
        _companion.Active = gems > 0 && offer is not null && SpecialDwarfs.IsAdvertised(offer);
        _companion.Text = $"+ {offer?.TranslatedName}";
        _price.Text = "LocalStore_Price".TranslateFormatted(Data.Product.PriceString);
    }
}
