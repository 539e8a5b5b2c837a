using System.Globalization;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.DailyLogin;
using Fernhollow.Game.Premium.Inventory;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Premium.Shop.Entries;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;
using Newtonsoft.Json;

namespace Fernhollow.Game.Premium.Shop;

/// <summary>What the shop's screens share: the ends of limited offers, the free booster, the daily gift and used items.</summary>
public sealed class PremiumShopManager : SaveLoadManager<PremiumShopManager>
{
    public const int NoBiome = -1;

    private const string BlobKey = "PremiumShopSave";
    private const int BankOfferHours = 24;
    private const int FreeBoosterGraceSeconds = 10;

    public event Action? EventFreeOfferBought;
    public event Action? EventFreeOfferAvailable;

    // Ends are never reset, so a limited offer runs once for each player. The saved form has always begun with a placeholder.
    public Dictionary<string, DateTime> PremiumOfferEndTimes { get; private set; } = new() { ["-1"] = default };
    public Dictionary<int, DateTime> BankOfferEndTimes { get; private set; } = new() { [-1] = default };

    private static User User => GameManager.User;
    private static BackendCoreModule Backend => GameManager.SaveModule;
    private static SubModule_Premium Catalogue => SubModule_Premium.Instance;

    /// <summary>Makes the entries of a shop style; a style without an entry of its own has the ordinary one.</summary>
    public static Func<OfferEntry> GetShopStylePrefab(ShopStyle style) =>
        Owners.All.EntryOf(style) ?? (() => new OfferEntryPremiumOffer());

    /// <summary>The pass that an offer sells, or 0.</summary>
    public static int GetSuperPassId(string premiumOfferId) =>
        ConfigManager.Config.SpecialPass.Values.FirstOrDefault(pass => pass.OfferId == premiumOfferId)?.Id ?? 0;

    public static int GetPremiumPlantBiome(int productId) =>
        ConfigManager.Config.Products.GetValueOrDefault(productId) is { IsPremium: true } plant ? plant.Biome : NoBiome;

    public static string GetAccountUpgradeString(string accountUpgrade, long amount) =>
        $"PremiumOffer_{accountUpgrade}".Translate().Replace("%%AMOUNT%%", amount.ToString(CultureInfo.InvariantCulture));

    /// <summary>Whether the shop or a trigger may show an offer now. Asking starts the time of a limited one.</summary>
    public bool CanShow(PremiumOffer offer) =>
        (offer.PaymentPackage is null || PaymentManager.Instance.Initialized)
        && offer.PlantIds.All(id => !User.PlantLicense.Contains(id) && User.UnlockedBiomes.Contains(GetPremiumPlantBiome(id)))
        && offer.AdmitsLevel(User.Level) && !offer.IsSoldOut(User) && StillRuns(offer);

    /// <summary>Gives a limited offer its end, the first time from now, and tells whether that is still to come.</summary>
    public bool StillRuns(PremiumOffer offer)
    {
        if (offer.DurationMinutes is not (> 0 and { } minutes))
        {
            return true;
        }

        PremiumOfferEndTimes.TryAdd(offer.Id, FernDateTime.UtcNow.AddMinutes(minutes));
        offer.EndDate = PremiumOfferEndTimes[offer.Id];
        return offer.EndDate > FernDateTime.UtcNow;
    }

    /// <summary>The end of a special exchange, a day after this was first asked; null once it has passed.</summary>
    public DateTime? BankOfferEnd(int exchangeId)
    {
        BankOfferEndTimes.TryAdd(exchangeId, FernDateTime.UtcNow.AddHours(BankOfferHours));
        return BankOfferEndTimes[exchangeId] is var end && end > FernDateTime.UtcNow ? end : null;
    }

    public PremiumOffer? GetFreeBoosterPremiumOffer() =>
        OfferIds.FreeBoosters.Select(Catalogue.GetOffer).FirstOrDefault(offer => offer?.AdmitsLevel(User.Level) ?? false);

    public bool FreeBoosterBuyable() => FreeBoosterWait() == 0;

    /// <summary>Announces the free booster, now or when its wait is over.</summary>
    public void CheckPremiumOffer()
    {
        Backend.RemoveTimeCheck(CheckPremiumOffer);
        switch (FreeBoosterWait())
        {
            case 0:
                EventFreeOfferAvailable?.Invoke();
                break;
            case { } seconds:
                Backend.AddTimeCheck(CheckPremiumOffer, seconds + FreeBoosterGraceSeconds, repeat: false);
                break;
        }
    }

    public override void Initialize()
    {
        Catalogue.OnDailyLoginCollect += OnDailyLoginCollect;
        Catalogue.OnDailyLoginOverview += OnDailyLoginOverview;
        Catalogue.OnBuy += OnBuy;
        PlayerManager.Instance.OnLevelUp += CheckPremiumOffer;
        FeatureManager.Instance.OnFeatureUnlock += _ => CheckPremiumOffer();
        SubModule_Inventory.Instance.OnUse += OnInventoryUse;
        PaymentManager.Instance.PaymentSuccessAnimationEnded += OpenPremiumPassWindow;
        Backend.OnNewDay += Catalogue.GetDailyLoginOverview;
        Catalogue.GetDailyLoginOverview();
        CheckPremiumOffer();
    }

    public override void Load()
    {
        var saved = Backend.GetSavedData<PremiumShopSaveData>(BlobKey);
        PremiumOfferEndTimes = saved?.EndTimes ?? PremiumOfferEndTimes;
        BankOfferEndTimes = saved?.BankOfferEndTimes ?? BankOfferEndTimes;
        Initialize();
    }

    public override void Save() => Backend.SetSaveData(BlobKey, new PremiumShopSaveData(PremiumOfferEndTimes, BankOfferEndTimes));

    private int? FreeBoosterWait() =>
        GetFreeBoosterPremiumOffer() is { Interval: not null } offer ? offer.SecondsToWait(FernDateTime.UtcNow) : null;

    private void OnBuy(string offerId, int amount, PremiumBuyResponseData[] answers)
    {
        if (OfferIds.FreeBoosters.Contains(offerId))
        {
            EventFreeOfferBought?.Invoke();
            CheckPremiumOffer();
        }
    }

    // Midnight may find the player in the middle of a purchase, or with the last gift still on the screen.
    private void OnDailyLoginOverview(DailyLoginOverviewResponseData overview)
    {
        if (GameManager.PopUpModule.IsPopupActive<UIDailyLogin>())
        {
            AfterGifts(Catalogue.GetDailyLoginOverview);
        }
        else if (TutorialManager.IsComplete(TutorialStep.QuestFinish))
        {
            Announcements.Instance.Add(Occasion.Due, nameof(UIDailyLogin), () => true, () => GameManager.OpenPopup<UIDailyLogin>(
                new DailyLoginPopupData(overview.Offers, overview.DaysCollected, overview.LastCollect)));
        }
    }

    private void OnDailyLoginCollect(PremiumBuyResponseData gift)
    {
        PaymentManager.Instance.AddPremiumOfferReward(gift);
        WaitForTutorialStart();
    }

    /// <summary>Starts the lesson about the daily gift once its screen has closed.</summary>
    public void WaitForTutorialStart() => AfterGifts(() => TutorialManager.Instance.TryToStartTutorialPart(TutorialStep.DailyLogin));

    private void AfterGifts(Action action) => After(Wait.Until(() => !GameManager.PopUpModule.IsPopupActive<UIDailyLogin>()), action);

    // Also after a start, which may find a pass that an earlier run has paid for.
    private static void OpenPremiumPassWindow(string package)
    {
        if (PaymentManager.OfferPaidBy(package) is { } offer && offer.IsIn(ShopCategory.SpecialPass))
        {
            UIInfoPopup.Tell("header_superpass".Translate(), "superpass_description_bought".Translate());
        }
    }

    private static void OnInventoryUse(InventoryResponseData answer, string id, InventoryItemType type, int amount) =>
        PaymentManager.Instance.AddPremiumOffer(Catalogue.KnownOffer(id), answer.Items ?? [], isInventoryUse: true);

    private sealed record PremiumShopSaveData(
        [property: JsonProperty("m_EndTimes")] Dictionary<string, DateTime>? EndTimes,
        Dictionary<int, DateTime>? BankOfferEndTimes);
}
