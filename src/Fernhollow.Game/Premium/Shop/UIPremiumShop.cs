/*
 * Runs the shop screen: it builds the tabs, fills the shelves for the chosen one and keeps them
 * current. OnOpened adds the tabs and selects one, whose callback leads to RefreshView or
 * RefreshPaymentView; both record the category in _category, which Refresh uses to fill the same
 * tab again after a purchase, a used item or new offer data. A click on an offer locks the
 * counter, and the answer unlocks it through ActivateButtons, directly or by way of Refresh.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Guild.Gifts;
using Fernhollow.Game.Park.Contests;
using Fernhollow.Game.Premium.Bank;
using Fernhollow.Game.Premium.Inventory;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Premium.Shop.Entries;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Premium.Config;

namespace Fernhollow.Game.Premium.Shop;

/// <summary>The premium shop: a tab for each visible category of offers, and a last one that sells the premium currency.</summary>
[Path("PremiumShop/UIPremiumShop")]
public sealed partial class UIPremiumShop : Screen<TabSystemPopupData>
{
    /// <summary>
    /// Positions in the tab bar, not category keys. They must match the order in AddTabs: three
    /// visible categories take 0 to 2, and the payment tab added after them is 3.
    /// </summary>
    public const int GeneralTab = 0, BoosterTab = 1, PassTab = 2, PaymentTab = 3;

    private const int PaymentCategory = -1;
    private const string FriendOfferPaymentId = "com.tolvan.fernhollowvalentine";

    /// <summary>
    /// The key of the category on show, or -1 for payments. It is null until a tab has been filled,
    /// and Refresh then does nothing.
    /// </summary>
    private int? _category;

    /// <summary>The shop while it is open.</summary>
    public static UIPremiumShop? Opened =>
        GameManager.PopUpModule.GetPopupOfType<UIPremiumShop>() is { ActiveInScene: true } shop ? shop : null;

    private static PremiumShopManager Shop => PremiumShopManager.Instance;

    /// <summary>Opens the shop on a tab, or turns an open one to it.</summary>
    public static void Open(int tab, bool closeOthers = false)
    {
        // The bank lies above the shop, since each leads to the other.
        GameManager.PopUpModule.GetPopupOfType<UIBank>()?.OnClickClose();

        var data = new TabSystemPopupData { TabIndex = tab };
        // A shop that is already closing is not reused. For an open one, OnOpen runs again with
        // the new tab, and closeOthers has no effect.
        if (Opened is { IsClosing: false } shop)
        {
            shop.OnOpen(data);
        }
        else
        {
            GameManager.OpenPopup<UIPremiumShop>(data, closeOthers);
        }
    }

    /// <summary>Whether one of the tabs sells offers of its category.</summary>
    public static bool Lists(PremiumOffer offer) =>
        ConfigManager.Config.ShopCategories.GetValueOrDefault(offer.Category) is { HideInOverview: false };

    public void ActivateButtons() => _counter.Interactable = true;

    /// <summary>Fills the present tab anew.</summary>
    public void Refresh()
    {
        // The events behind this can arrive while the shop is hidden, when there is nothing to
        // fill.
        if (ActiveInScene && _category is { } category)
        {
            ActivateButtons();
            RefreshView(category);
        }
    }

    /// <param name="category">A category's key, or -1 for the payment tab.</param>
    public void RefreshView(int category)
    {
        if (category == PaymentCategory)
        {
            RefreshPaymentView();
            return;
        }

        _category = category;
        _cashback.Active = false;
        // Destroys the old entries but keeps the columns, which GetFreeOfferEntry hands out again.
        _shelves.ResetColumns();
        AddOffers(category);
        if (category == (int)ShopCategory.NewBooster)
        {
            // The research screen sends its players to this tab for seeds.
            AddOffers((int)ShopCategory.ResearchBooster);
        }

        // This has to follow all AddOffers calls, since it goes by the slots they have filled.
        _allBought.Active = _shelves.IsEmpty;
    }

    public void RefreshPaymentView()
    {
        // Recorded before the check for payments, so that a later Refresh tries this tab again
        // even if it stayed empty now.
        _category = PaymentCategory;
        _allBought.Active = false;
        _cashback.Active = CashbackBanner.IsDue;
        _shelves.ResetColumns();
        if (!PaymentManager.Instance.Initialized)
        {
            Log.Error("Cant show offer entries, cause payment not initialized");
            return;
        }

        var packages = ConfigManager.Config.PaymentPackages.Values.Where(package => !package.HideInShop).ToList();
        // The friend package comes first and takes a complete row, but only while its guild offer
        // is on sale.
        if (packages.Find(IsFriendPackage) is { } friends && GuildMemberCurrencyOffer.OnSale(friends) is not null)
        {
            // Both flags must agree: completeRow finds an empty column, and isSpecial makes the
            // entry use up its two slots.
            _shelves.GetFreeOfferEntry(completeRow: true).SetSpecificPaymentColumn(friends, ShopStyle.GuildMemberCurrency, isSpecial: true);
        }

        // The friend package is left out here even when it is not on sale, so it never appears as
        // an ordinary one. Five ordinary packages fill columns of two, two and one.
        foreach (var package in packages.Where(package => !IsFriendPackage(package)))
        {
            _shelves.GetFreeOfferEntry(completeRow: false).SetColumn(package);
        }

        static bool IsFriendPackage(DataPaymentPackage package) => package.PackageName == FriendOfferPaymentId;
    }

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _cashback.Clicked.Add(OpenCashback);
        _mainBalances.AddCurrencies(CurrencyIds.Money, CurrencyIds.Premium);
        _otherBalances.AddCurrencies(CurrencyIds.RainbowCoins, CurrencyIds.DecorationTickets, CurrencyIds.BillionairCoins);
        _otherBalances.FindAll<CurrencyEntry>().ForEach(entry => entry.Wide(MinorBalanceWidth));

        // Success refills the tab, because prices, stock or waits may have changed. A failed buy
        // or use only unlocks the counter, while a failed payment refills, which unlocks it too.
        var (offers, inventory, payment) = (SubModule_Premium.Instance, SubModule_Inventory.Instance, PaymentManager.Instance);
        offers.OnOverviewDataReceived += Refresh;
        offers.OnBuy += (_, _, _) => Refresh();
        offers.OnBuyToInventory += (_, _) => Refresh();
        offers.OnBuyFail += _ => ActivateButtons();
        inventory.OnUse += (_, _, _, _) => Refresh();
        inventory.OnUseFail += _ => ActivateButtons();
        payment.EventPaymentSuccess += _ => Refresh();
        payment.EventPaymentFailed += _ => Refresh();
    }

    protected override void OnOpened()
    {
        // The counter may still be locked by a click made before the shop was last closed.
        ActivateButtons();
        AddTabs();
        // Marks the booster tab when the free booster can be had and another tab is about to open.
        // The mark needs the tabs that AddTabs has just made.
        if (Data.TabIndex != BoosterTab && Shop.FreeBoosterBuyable())
        {
            _tabs.TabButtonNotification(BoosterTab);
        }

        _tabs.SelectTabEntry(Data.TabIndex);
        // The search comes after the selection, since selecting the tab is what fills the shelves.
        if (_shelves.FindAll<OfferEntrySuperPass>().Find(IsWantedPass) is { } pass)
        {
            _shelves.Focus(pass);
        }

        MainUI.Instance.PremiumNotificationMarker.Active = MainUI.Instance.PremiumNormalNotificationMarker.Active = false;
    }

    /// <summary>
    /// Compares pass ids, because the opening data names a pass and not the offer that sells it.
    /// </summary>
    private bool IsWantedPass(OfferEntrySuperPass entry) => PremiumShopManager.GetSuperPassId(entry.PremiumOffer.Id) == Data.SuperPassId;

    private void AddTabs()
    {
        _tabs.ClearTabEntries();
        // The key is new for each pass of the loop, so each tab's callback opens its own category.
        foreach (var (key, category) in ConfigManager.Config.ShopCategories.Where(row => !row.Value.HideInOverview))
        {
            _tabs.AddTabEntry(() => OpenTab(key), "", category.TranslatedName);
        }

        _tabs.AddTabEntry(RefreshPaymentView, "", "PremiumShop_PaymentTab".Translate());
    }

    /// <summary>
    /// Only choosing a tab scrolls to the free booster. Refresh calls RefreshView directly, so a
    /// purchase does not move the list.
    /// </summary>
    private void OpenTab(int category)
    {
        RefreshView(category);
        if (_shelves.Find<OfferEntryFreeBooster>() is { } free && Shop.FreeBoosterBuyable())
        {
            _shelves.Focus(free);
        }
    }

    private void AddOffers(int category)
    {
        // CanShow also starts the clock of a limited offer and sets its EndDate, so opening a tab
        // can begin a countdown. It tests the time last, so an offer refused for level or stock
        // does not start. An unknown category, for which null is returned, adds nothing.
        foreach (var offer in SubModule_Premium.Instance.GetOffersOfCategory(category, checkIfPossible: false)?.Where(Shop.CanShow) ?? [])
        {
            // A protection's entry shows all of its tiers itself.
            foreach (var amountKey in offer.ShopStyle is ShopStyle.Protection ? [0] : offer.Prices.Keys.ToArray())
            {
                // SetColumn asks TakesCompleteRow again, so the column found here must come from
                // the same answer or its slots would overflow.
                var entry = _shelves.GetFreeOfferEntry(PremiumOffer_Column.TakesCompleteRow(offer)).SetColumn(offer, amountKey);
                entry.EventButtonClicked += HandleButtonClick;
            }
        }
    }

    private void OpenCashback()
    {
        OnClickClose();
        GameManager.OpenPopup<UIContestOverview>();
    }

    /// <summary>
    /// Keeps a second click from buying again before the first is answered; ActivateButtons lifts
    /// the lock.
    /// </summary>
    private void HandleButtonClick() => _counter.Interactable = false;
}
