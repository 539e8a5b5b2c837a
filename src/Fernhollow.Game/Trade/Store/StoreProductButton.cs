/*
 * Draws one product card and decides whether it can be clicked. SetButton works out the card's
 * state from the player's unlocks, the day's stock and the running lesson, then derives texts,
 * colours and the click from it. It keeps the product's id, which OpenDetail later hands to the
 * detail dialog, so a card must be set before it is clicked.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Game.Trade.Store;

/// <summary>One product on the store's shelves: locked, sold out, or to be had.</summary>
public sealed class StoreProductButton : CardButton
{
    private readonly StoreTile _tile = new(220);
    private readonly Icon _lock = new(IconSize.Tiny, KitArt.Lock);
    private readonly Label _name = new Label(TextStyle.Small).OneLine();
    private readonly Label _note = new Label(TextStyle.Strong).OneLine();
    private readonly IconAmount _price = new(size: IconSize.Tiny);

    public StoreProductButton()
    {
        Content.Padding = Gap.Small;
        this.With(_tile, _name, new Row { Spacing = Gap.Tiny, Children = [_price, _lock, _note] }.High(72));
    }

    public int ProductId { get; private set; }

    /// <param name="toLicences">Where a premium plant leads whose licence the player lacks.</param>
    public void SetButton(DataProduct product, Action toLicences)
    {
        var (shop, user) = (SubModule_Shop.Instance, GameManager.User);
        var isLocked = !user.HasUnlocked(product.Id);
        // Being locked wins over being sold out, so a locked product with no stock shows its
        // unlock text. Before the store's first answer Offered gives 0, which counts as sold out.
        var isSoldOut = !isLocked && shop.Offered(product.Id) == 0;
        var price = shop.GetPrice(product, 1);
        // While the store lesson runs, every product but the carrots is greyed and cannot be
        // clicked.
        var isHeldBack = TutorialManager.IsUnderWay(TutorialStep.Store) && product.Id != TutorialPartStore.Carrot;
        (ProductId, _name.Text) = (product.Id, product.TranslatedName);
        _tile.Show(product);
        _price.Show(CurrencyIds.Money, CurrencyHelper.GetAmountFormated(price));
        (_note.Text, _note.Color) = (isLocked, isSoldOut) switch
        {
            (true, _) => (product.ProductUnlock?.Level is null ? "" : product.UnlockText, Palette.SoftInk),
            (_, true) => ("Store_SoldOut".Translate(), Palette.Lacking),
            _ => (price == 0 ? "Store_Free".Translate() : "", Palette.Plenty),
        };
        _lock.Active = isLocked;
        _note.Active = _note.Text != "";
        // The price gives way to the lock or a note. A locked product without an unlock level has
        // an empty note and shows the lock alone; a price of 0 shows the free note instead of a
        // number.
        _price.Active = !_lock.Active && !_note.Active;
        _tile.GreyScale = isLocked || isHeldBack;
        Interactable = !isLocked && !isSoldOut && !isHeldBack;
        Plate = Interactable ? Ui.Kit.Plate.Card : Ui.Kit.Plate.CardLocked;
        Clicked.Set(user.LacksLicence(product) ? toLicences : OpenDetail);
        this.Sounds(SoundName.ButtonSquare);
    }

    /// <summary>
    /// The id is read at the click, so a card that was set again opens its present product.
    /// </summary>
    private void OpenDetail() => GameManager.OpenPopup<UIStoreDetail>(new StoreDetailPopupData { ProductId = ProductId });
}
