/*
 * Lets the player choose an amount of one product and buy it. OnOpened fills the dialog, each
 * change of the amount runs CheckButtons, and BuyProducts hands the purchase to the shop module,
 * whose events end in HandleBuyProducts or HandleBuyProductsFail. During the store lesson, the
 * lesson decides when buying is possible, and it is told when the dialog opens and when the
 * purchase succeeds.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Store;

/// <summary>Buys some units of one of the store's products.</summary>
public sealed partial class UIStoreDetail : Screen<StoreDetailPopupData>
{
    protected override bool CanClose => _dialog.CloseButton.Active;

    private static SubModule_Shop Shop => SubModule_Shop.Instance;
    private static bool IsInLesson => TutorialManager.IsUnderWay(TutorialStep.Store);
    private static TutorialPartStore? Lesson => TutorialManager.PartOf<TutorialPartStore>();

    private DataProduct Product => ConfigManager.Config.Products[Data.ProductId];

    /// <summary>Leaves only the amount to be chosen.</summary>
    public void OnTutorialActive() => _dialog.CloseButton.Active = _productButton.Enabled = BuyButton.Interactable = false;

    /// <summary>Fixes the amount, and leaves only buying.</summary>
    public void SetupBuyButton() => (Amount.Interactable, BuyButton.Interactable) = (false, true);

    /// <summary>
    /// Leaves the buy button alone, since CheckButtons sets it from stock and room outside the
    /// lesson.
    /// </summary>
    public void OnTutorialComplete() => _dialog.CloseButton.Active = _productButton.Enabled = Amount.Interactable = true;

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _productButton.Sounds(SoundName.ButtonSquare).Clicked.Add(OnClickClose);
        Amount.Changed += CheckButtons;
        Shop.OnShopBuy += HandleBuyProducts;
        Shop.OnShopBuyFail += _ => HandleBuyProductsFail();
    }

    protected override void OnOpened()
    {
        var offered = Shop.Offered(Product.Id);
        _tile.Show(Product);
        _name.Text = Product.TranslatedName;
        _biome.Text = ConfigManager.Config.Biomes[Product.Biome].TranslatedName;
        // The first garden goes without a biome name.
        _biome.Active = Product.Biome != GardenManager.FirstBiome;
        _offered.Text = CurrencyHelper.GetAmountFormated(offered);
        _price.Show(Product.ShopPrice);
        var freeLeft = GameManager.User.BoughtItems.FreeLeft(Product);
        _freeLeft.Active = freeLeft > 0;
        _freeLeft.Text = $"{"StoreDetail_FreeLeft".Translate()} {freeLeft}";
        // The lesson caps the amount at 5 while the slider still runs to the full stock. It starts
        // only with at least 5 on offer, so the cap can be met.
        Amount.Offer(1, IsInLesson ? TutorialPartStore.Units : offered, value: 1, sliderEnd: offered);
        // Comes last, as the lesson's step then locks the controls that were just set up.
        Lesson?.OnDetailOpened();
    }

    // Dropped in the middle of the lesson, it must not come back locked.
    protected override void OnHidden() => OnTutorialComplete();

    private void CheckButtons()
    {
        var total = Shop.GetPrice(Product, Amount.Value);
        // An exact fit is allowed: 5 units into 5 free places leave the hint hidden.
        _noRoom.Active = Product.FreeStorageAmount < Amount.Value;
        _total.Show(total, isLacking: _noRoom.Active || GameManager.User.Money.GetValueOrDefault(CurrencyIds.Money) < total);
        // SetButton writes the price on the button and shows the currency icon, so the text and
        // the icon have to be changed after it.
        BuyButton.SetButton(BuyProducts, CurrencyIds.Money, total, ButtonStyle.Green);
        BuyButton.Text = "StoreDetail_BuyButtonText".Translate();
        BuyButton.CurrencyIcon.Active = false;
        // In the lesson the state is kept, because only SetupBuyButton may open buying. Otherwise
        // stock and room decide; a lack of money does not lock the button, as it checks that
        // itself at the click.
        BuyButton.Interactable = IsInLesson ? BuyButton.Interactable : Shop.Offered(Product.Id) > 0 && !_noRoom.Active;
    }

    private void BuyProducts()
    {
        // Waiting begins before the request is sent; either handler below ends it.
        AwaitAnswer(showOverlay: false);
        Shop.Buy(Product, Amount.Value);
    }

    private void HandleBuyProducts(ShopBuyData bought)
    {
        GameManager.GameStats.LoggingHandler.Log(
            1, bought.PricePerProduct, bought.Currency, LogAction.Store, LogTarget.Buy, $"{bought.ProductId}");
        // Unlocked first, because CanClose depends on the close button that the lesson had hidden.
        OnTutorialComplete();
        CloseOnAnswer();
        Lesson?.OnBought();
    }

    /// <summary>
    /// Outside the lesson the dialog stays open for another try. In the lesson Reset closes it
    /// together with the store.
    /// </summary>
    private void HandleBuyProductsFail()
    {
        StopAwaiting();
        if (IsInLesson)
        {
            Lesson?.Reset();
        }
    }
}
