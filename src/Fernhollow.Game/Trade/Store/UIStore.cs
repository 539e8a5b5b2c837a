/*
 * Runs the store with its two tabs. Selecting a tab goes through ShowTab, then either draws the
 * products or rebuilds the premium offers. A ticker updates the countdown and asks for new stock
 * once the day's stock is out of date; the answer comes back as an event and redraws the list with
 * the remembered biome. The store lesson is tried after each such redraw, and can lock the screen
 * through OnTutorialActive and free it through OnTutorialComplete.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Premium.Shop.Entries;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Store;

/// <summary>The store: one tab sells the player's products for coins, the other the licences of premium plants.</summary>
public sealed partial class UIStore : Screen, ILessonScreen
{
    /// <summary>
    /// These indices must match the order in which Initialize adds the tabs.
    /// </summary>
    public const int ProductTab = 0, PremiumTab = 1;

    /// <summary>
    /// Remembered so that a purchase or a new day's stock redraws the list under the filter the
    /// player chose.
    /// </summary>
    private int _biome = GardenManager.AllBiomes;

    /// <summary>The store, while it is open and not on its way out.</summary>
    public static UIStore? Shown => GameManager.PopUpModule.GetPopupOfType<UIStore>() is { IsClosing: false } store ? store : null;

    /// <summary>
    /// False on the premium tab, and also on the product tab between UTC midnight and the new
    /// answer.
    /// </summary>
    public bool ShowsProducts => _productContent.ActiveInScene && Shop.IsUpToDate;

    /// <summary>
    /// The lesson hides the close button, and that alone keeps the store from being closed.
    /// </summary>
    protected override bool CanClose => _dialog.CloseButton.Active;

    private static SubModule_Shop Shop => SubModule_Shop.Instance;
    private static FernConfigData Config => ConfigManager.Config;

    public static void Open() => GameManager.OpenPopup<UIStore>();

    public void ActivateButtons() => _counter.Interactable = true;

    /// <summary>Leaves only the lesson's product to be clicked.</summary>
    public void OnTutorialActive()
    {
        _biome = GardenManager.AllBiomes;

        // Unfolded while the store's answer was on its way, the list would cover that product for good.
        DropDownMenu.Hide();
        // This also redraws the list, so the biome has to be reset beforehand.
        SetFree(false);
        Products.ScrollToStart();
    }

    public void OnTutorialComplete() => SetFree(true);

    protected override void Initialize()
    {
        AddCloseButtonSound();
        // Besides the countdown, this tick is what fetches new stock if the store stays open past
        // midnight.
        Add(new SecondTicker(UpdateTimer));
        _balances.AddCurrencies(CurrencyIds.Money, CurrencyIds.Premium);
        TabSystem.AddTabEntry(OpenProduct, "", "Store_ProductTab".Translate());
        TabSystem.AddTabEntry(OpenPremiumProduct, "", "Store_PremiumTab".Translate());
        SubModule_Premium.Instance.OnBuy += (_, _, _) => After(Wait.Frame, RefreshOffers);
        // An offer's click blocks the counter, so a failed purchase has to free it again; a
        // successful one does so through RefreshOffers.
        SubModule_Premium.Instance.OnBuyFail += _ => ActivateButtons();
        Shop.OnAvailable += () => RefreshView(_biome);
        // Without stock there is nothing to show, so a failed request closes the store.
        Shop.OnAvailableFail += _ => OnClickClose();
        Shop.OnShopBuy += _ => RefreshView(_biome);
    }

    protected override void OnOpened()
    {
        // Rebuilt at each opening, since more biomes may have been unlocked since the last one.
        DropDownMenu.RemoveAllEntries();
        DropDownMenu.AddDropDownEntry(() => RefreshView(GardenManager.AllBiomes), "all_gardens".Translate());
        GardenManager.UnlockedBiomes.ForEach(biome => DropDownMenu.AddDropDownEntry(() => RefreshView(biome.Id), biome.TranslatedName));

        // The lesson starts at the seeds, and a newcomer can buy no rare plant yet.
        TabSystem.SelectTabEntry(TutorialManager.IsComplete(TutorialStep.Store) ? PremiumTab : ProductTab);
    }

    protected override void OnHidden()
    {
        // Once the carrots are bought the lesson can end without the store, so closing it then
        // abandons nothing.
        if (TutorialManager.PartOf<TutorialPartStore>() is { NeedsStore: true })
        {
            ScreenLesson.Abandon(TutorialStep.Store, this);
        }
    }

    /// <summary>
    /// A plant unlocked at level 7 gives 8. An offer without a matching premium plant, or one whose
    /// plant has no level, gives -1 and is sorted to the front.
    /// </summary>
    private static int GetPremiumPlantUnlockLevel(PremiumOffer offer) =>
        Config.Products.Values.FirstOrDefault(plant => plant.IsPremium && plant.ProductName == offer.Name)?.ProductUnlock?.Level + 1 ?? -1;

    /// <summary>
    /// One plant in an unlocked biome is enough for the whole offer to be shown.
    /// </summary>
    private static bool GrowsInOpenBiome(PremiumOffer offer) => offer.PlantIds
        .Select(PremiumShopManager.GetPremiumPlantBiome).Any(id => GardenManager.UnlockedBiomes.Exists(biome => biome.Id == id));

    private void OpenProduct()
    {
        ShowTab(_productContent, "CategoryHeader_shopProducts".Translate());
        DropDownMenu.SelectFirst();
        // Called at once, so that neither the countdown nor a needed request waits for the next
        // tick.
        UpdateTimer();
    }

    private void OpenPremiumProduct()
    {
        ShowTab(_premiumContent, "CategoryHeader_premiumProducts".Translate());
        RefreshOffers();
    }

    private void ShowTab(Node content, string title)
    {
        ActivateButtons();
        _productContent.Active = content == _productContent;
        _premiumContent.Active = content == _premiumContent;
        _category.Text = title;
    }

    private void UpdateTimer()
    {
        _countdown.Text = $"{"Store_Timer".Translate()}: {TimeHelper.GetTimeString(TimeType.HMS, TimeHelper.GetTimeTillUTCMidnight)}";
        // The pending check keeps the ticker from sending another request each second while an
        // answer is on its way.
        if (_productContent.ActiveInScene && !Shop.IsUpToDate && !GameManager.SaveModule.IsPending(ApiCalls_Shop.ShopAvailable))
        {
            Shop.GetAvailable();
        }
    }

    /// <summary>
    /// Draws before trying the lesson, because the lesson points at a cell of the list. It is not
    /// tried while the stock is missing or out of date.
    /// </summary>
    private void RefreshView(int biomeId)
    {
        _biome = biomeId;
        DrawProducts();
        if (ShowsProducts)
        {
            TutorialManager.Instance.TryToStartTutorialPart(TutorialStep.Store);
        }
    }

    /// <summary>
    /// ShowsProducts is part of the filter, so the list is empty until today's stock is there. A
    /// product whose licence is lacking gets a click that leads to the premium tab.
    /// </summary>
    private void DrawProducts() => Products.Show(
        Config.BiomeProducts.Where(biome => ShowsProducts && (_biome == GardenManager.AllBiomes || biome.Key == _biome))
            .SelectMany(biome => biome.Value).Where(FieldManager.IsReleased),
        (button, product) => button.SetButton(product, () => TabSystem.SelectTabEntry(PremiumTab)));

    private void RefreshOffers()
    {
        ActivateButtons();
        _offers.Content.DestroyChildren();
        // No offers at all, given as null, is treated as an empty list.
        var offers = SubModule_Premium.Instance.GetOffersOfCategory((int)ShopCategory.PremiumPlants, checkIfPossible: false) ?? [];
        foreach (var offer in offers.Where(GrowsInOpenBiome).OrderBy(GetPremiumPlantUnlockLevel))
        {
            var entry = _offers.Add(PremiumShopManager.GetShopStylePrefab(offer.ShopStyle)().Stretch());
            entry.SetEntry(new OfferEntryDataPremiumOffer(offer, offer.Prices.Keys.First(), offer.ShopStyle));
            // Blocks the whole counter while the purchase runs. The purchase's success or failure,
            // or showing a tab, makes it usable again.
            entry.EventButtonClicked += () => _counter.Interactable = false;
        }
    }

    private void SetFree(bool free)
    {
        // One value drives all four controls, so they are locked and freed together. The redraw
        // then lets each card work out anew whether the lesson holds it back.
        _dialog.CloseButton.Active = TabSystem.TabSystemInteractable = DropDownMenu.Interactable = Products.Enabled = free;
        DrawProducts();
    }
}
