/*
 * Runs one picker for several purposes; ActualProductType decides where the current choice is read
 * and where a new one goes. List turns ids into entries, and Reload shows them in the current list
 * and starts a routine that scrolls to the current choice and then informs a lesson. Clicking an
 * entry runs SelectProduct, which hands the id on and closes the screen through
 * OnTutorialComplete. Stock events redraw live cells without rebuilding the list.
 */
using Fernhollow.Game.Community.Donations;
using Fernhollow.Game.Core;
using Fernhollow.Game.Dwarves.Healer;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Trade.Contracts;
using Fernhollow.Game.Trade.Market;
using Fernhollow.Game.Trade.Store;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Garden.Picker;

/// <summary>The one screen on which the player picks something to plant, sell, deliver or donate; it doubles as the storage.</summary>
public sealed partial class UIProductSelection : Screen<ProductSelectionPopupData>
{
    private const float LessonDelaySeconds = 0.1f;

    private ContentType _view;
    private List<ProductInformation> _products = [];
    private Routine? _afterReload;

    public ProductSelectionType ActualProductType => Data.SelectionType;

    /// <summary>The rows or the tiles, whichever are shown.</summary>
    public CellList<ProductCell> CurrentList => _view == ContentType.ImageOnly ? _tiles : _rows;

    /// <summary>
    /// Follows the close button, which SetFree switches off during a lesson; that is why
    /// OnTutorialComplete frees the screen before it calls OnClickClose.
    /// </summary>
    protected override bool CanClose => _dialog.CloseButton.Active;

    private static User User => GameManager.User;

    /// <summary>
    /// Null when nothing is chosen or the type has no stock; no entry matches then, and OnReload
    /// leaves the list at its start.
    /// </summary>
    private int? CurrentChoice => ActualProductType switch
    {
        ProductSelectionType.Product or ProductSelectionType.Donate => FieldManager.SelectedProduct?.Id,
        ProductSelectionType.MarketAdd => MarketManager.Instance.ActualAddItem.Id,
        ProductSelectionType.MarketSearch => MarketManager.Instance.ActualSearchItem.Id,
        ProductSelectionType.ContractAdd => ContractManager.Instance.ActualProduct.Id,
        _ => Stock?.Chosen,
    };

    private PickerStock? Stock => PickerStock.For(ActualProductType);

    /// <summary>Draws the rows of an entry anew; tiles show no amounts.</summary>
    public void RefreshProduct(int productId) => RefreshCells(_rows, entry => entry.Id == productId);

    protected override void Initialize()
    {
        AddCloseButtonSound();
        ChangeContentTypeButton.Sounds(SoundName.ButtonRect).Clicked.Add(ChangeContentType);
        var stock = SubModule_Product.Instance;
        stock.OnStorageUpgrade += (productId, _, _, _, _) => RefreshProduct(productId);
        stock.OnProductsChanged += (productId, _) => RefreshProduct(productId);
        stock.OnDropsChanged += dropType => RefreshCells(_rows, entry => entry.DropType == dropType);
        // Redraws the live cells of whichever list is shown, whereas the stock and healer events
        // touch just the rows of one product or drop type.
        PaymentManager.Instance.OnPremiumPlantBought += () => RefreshCells(CurrentList, _ => true);
        Submodule_DwarfHealer.Instance.OnUpgradeProduct += (herbId, _, _) => RefreshProduct(herbId);
        Submodule_DwarfHealer.Instance.OnHerbsChanged += (herbId, _) => RefreshProduct(herbId);
    }

    protected override void OnOpened()
    {
        GameManager.SaveModule.SendFieldBulks();
        // The view stored for this selection type wins over the one in the popup data. It has to
        // be set before entries are shown, because CurrentList depends on it.
        SetView(User.Settings.ContentTypes.GetValueOrDefault(ActualProductType, Data.ContentType));

        MainUI.Instance.StorageNotificationMarker.Active = false;
        OfferGroups();
    }

    protected override void OnClosing()
    {
        if (ActualProductType == ProductSelectionType.Donate)
        {
            TutorialManager.PartOf<TutorialPartDonation>()?.NextStep();
        }
    }

    // Dropped in the middle of a lesson, it must not come back locked.
    protected override void OnHidden() => SetFree(true);

    /// <summary>
    /// Inactive cells and cells without an entry are passed over, so an event may arrive while the
    /// list is hidden.
    /// </summary>
    private static void RefreshCells(CellList<ProductCell> list, Func<ProductInformation, bool> concerns)
    {
        foreach (var cell in list.LiveCells.Where(cell => cell.ActiveInScene && cell.GetProductInformation() is { } entry && concerns(entry)))
        {
            cell.UpdateCell();
        }
    }

    private void SetView(ContentType view)
    {
        _view = view;
        _tiles.Active = view == ContentType.ImageOnly;
        _rows.Active = view != ContentType.ImageOnly;
        // Default shows the rows as OneLine does, but leaves the switch's icon as it was.
        if (view != ContentType.Default)
        {
            ChangeContentTypeButton.Icon.Sprite =
                Art.Get(_tiles.Active ? "MainElementsAtlas/icon_kacheln" : "MainElementsAtlas/icon_liste");
        }
    }

    private void ChangeContentType()
    {
        // Default and OneLine both lead to ImageOnly, which leads back to OneLine, so Default is
        // never stored from here.
        SetView(_view == ContentType.ImageOnly ? ContentType.OneLine : ContentType.ImageOnly);
        User.Settings.ContentTypes[ActualProductType] = _view;
        User.SettingsChanged = true;
        // SetView just swaps which list is active; this fills the newly shown one with the current
        // entries.
        Reload();
    }

    /// <summary>
    /// Each entry keeps its position in ids as the Index that OnReload scrolls to, and a click
    /// action bound to its own id. With the ids 7 and 3, the entry for 3 gets Index 1.
    /// </summary>
    private void List(ProductInformationType kind, IEnumerable<int> ids, int? dropType = null)
    {
        _products = [.. ids.Select((id, index) => new ProductInformation(index, id, () => SelectProduct(id, kind), kind, dropType))];
        Reload();
    }

    private void Reload()
    {
        if (ActiveInScene)
        {
            CurrentList.Show(_products, (cell, entry) => cell.ConfigureCell(entry, this));
            CurrentList.ScrollToStart();
            // A routine still waiting for the previous list must not scroll this one or report to
            // the lesson a second time.
            _afterReload?.Stop();
            _afterReload = StartRoutine(OnReload());
        }
    }

    private IEnumerator<Wait> OnReload()
    {
        yield return Wait.Frame;
        // Replaces the jump to the start when the current choice is listed. Tiles and the Default
        // view stay at the start.
        if (_view == ContentType.OneLine && _products.Find(entry => entry.Id == CurrentChoice) is { } current)
        {
            _rows.ScrollToIndex(current.Index, centered: true);
        }

        yield return Wait.Seconds(LessonDelaySeconds);
        switch (ActualProductType)
        {
            // List gives its entries one kind, so the first speaks for them all. An empty list
            // does not match, and the lesson hears nothing.
            case ProductSelectionType.Product when _products is [{ SelectionType: ProductInformationType.Product }, ..]:
                GardenTutorial.NoteOfferedProducts(this, _products.Select(entry => entry.Id));
                break;
            case ProductSelectionType.ContractAdd:
                TutorialManager.PartOf<TutorialPartContracts>()?.OnGoodsOffered(this);
                break;
        }
    }

    private void SelectProduct(int id, ProductInformationType kind)
    {
        switch (ActualProductType)
        {
            // The guard matches a refusal only, which leaves the screen open. An accepted seed
            // falls through to the default case and then closes the screen like any other choice.
            case ProductSelectionType.Product when !ChooseSeed(id, kind):
                return;
            case ProductSelectionType.ContractAdd:
                ContractManager.Instance.ChooseProduct(id);
                TutorialManager.PartOf<TutorialPartContracts>()?.OnGoodsChosen();
                break;
            case ProductSelectionType.MarketAdd:
                MarketManager.Instance.ChooseAddProduct(AsGoods(id, kind));
                break;
            case ProductSelectionType.MarketSearch:
                MarketManager.Instance.ChooseSearchProduct(AsGoods(id, kind));
                break;
            case ProductSelectionType.Donate:
                // The drop type is shared by the entries of one List call, so the first entry's
                // serves for the chosen one.
                GameManager.PopUpModule.GetPopupOfType<UIDonation>()?.SetSelectedProduct(id, _products[0].DropType);
                break;
            default:
                Stock?.Choose(id);
                break;
        }

        // Whatever a lesson has locked, a choice leads back to where it was asked for.
        OnTutorialComplete();
    }

    private static MarketItem AsGoods(int id, ProductInformationType kind) =>
        new(kind == ProductInformationType.Herb ? MarketItemType.Herb : MarketItemType.Product, id);

    /// <returns>False for what cannot be planted: an unlicensed plant, a drop or an animal's product.</returns>
    private static bool ChooseSeed(int id, ProductInformationType kind)
    {
        // The kind is tested first, so that an animal product's id is never looked up among the
        // plants in Config.Products.
        if (kind != ProductInformationType.Animal && User.LacksLicence(ConfigManager.Config.Products[id]))
        {
            UIStore.Open();
            return false;
        }

        if (kind == ProductInformationType.Product)
        {
            FieldManager.ChangeSelectedProduct(id);
        }

        return kind == ProductInformationType.Product;
    }
}
