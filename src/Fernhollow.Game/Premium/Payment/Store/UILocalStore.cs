using Fernhollow.Foundation.Payment.Billing;
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Premium.Offers;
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
            Data.Buy();
            OnClickClose();
        });
    }

    protected override void OnOpened()
    {
        var name = Data.Product.Id;
        var row = ConfigManager.Config.PaymentPackages.Values.FirstOrDefault(listed => listed.PackageName == name);
        var offer = PaymentManager.OfferPaidBy(name);
        _picture.Sprite = offer?.IconSprite ?? row?.IconSprite ?? Art.Get("MainElementsAtlas/icon_gift");
        _product.Text = offer?.TranslatedName ?? (row is null ? "LocalStore_Surprise" : name).Translate();
        _price.Text = "LocalStore_Price".TranslateFormatted(Data.Product.PriceString);
    }
}
