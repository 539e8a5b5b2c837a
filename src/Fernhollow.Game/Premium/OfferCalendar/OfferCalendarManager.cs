/*
 * Keeps the state of today's calendar door and runs its takes. Once the feature is unlocked, an
 * overview is requested at once and on each new day; RefreshData turns the answer into the Active
 * properties, UsedAmount and PackageBase, then raises OnOfferRefresh. A free take goes through the
 * server module and returns to AddFree, while a paid one goes through the payment manager and
 * returns to CheckForCalendarBuy. Both raise OnCalendarBuy for the screen. The save blob holds
 * just the time of the last automatic opening.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Loading;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Premium.Config;

namespace Fernhollow.Game.Premium.OfferCalendar;

/// <summary>Knows today's door of the offer calendar, takes its offer, and opens the calendar once a day.</summary>
public sealed class OfferCalendarManager : SaveLoadManager<OfferCalendarManager>
{
    public const string BlobKey = "OfferCalendarSaveData";

    private DateTime _lastShown;

    public event Action? OnOfferRefresh;

    /// <summary>Carries the goods of a take, unless another screen shows them.</summary>
    public event Action<List<RewardData>?>? OnCalendarBuy;

    public DataCalendar? ActiveCalendar { get; private set; }
    public DataCalendarDoor? ActiveCalendarDay { get; private set; }
    public PremiumOffer? ActiveOffer { get; private set; }
    /// <summary>
    /// Set from the server's count at each overview and raised locally by takes in between, so the
    /// screen can follow without a new request.
    /// </summary>
    public int UsedAmount { get; private set; }

    /// <summary>The store package of a paid take.</summary>
    public string PackageBase { get; private set; } = "";

    public int FreeAmount => ActiveCalendarDay?.FreeAmount ?? 0;
    public int Limit => ActiveCalendarDay?.Limit ?? 0;

    private static BackendCoreModule Backend => GameManager.SaveModule;
    private static SubModule_OfferCalendar Server => SubModule_OfferCalendar.Instance;

    public override void Initialize() => FeatureManager.WhenUnlocked(FeatureType.OfferCalendar, () =>
    {
        Backend.OnNewDay += Server.GetOverview;
        PaymentManager.Instance.EventPaymentSuccess += CheckForCalendarBuy;
        Server.GetOverview();
    });

    public override void Load()
    {
        // Without a save the date is DateTime.MinValue, which counts as an earlier day, so the
        // calendar may open by itself.
        _lastShown = Backend.GetSavedData<SaveDataOfferCalendarManager>(BlobKey)?.LastShown ?? default;
        Initialize();
    }

    public override void Save() => Backend.SetSaveData(BlobKey, new SaveDataOfferCalendarManager(_lastShown));

    public void GetForFree(PremiumOffer offer)
    {
        FernLoadingService.Instance.ShowLoading(waitForLoading: false);
        Server.GetFreeCalenderDay(offer);
    }

    public void Purchase() => PaymentManager.Instance.Purchase(PackageBase);

    internal void RefreshData(OfferCalendarOverviewResponseData response)
    {
        var (config, today) = (ConfigManager.Config, FernDateTime.UtcNow.Date);
        ActiveCalendar = config.CalendarOn(today);
        // An inactive answer leaves no door, and from that follow no offer, a FreeAmount and Limit
        // of 0 and a package name without a tier.
        ActiveCalendarDay = response.Active ? config.CalendarDoorOn(today) : null;
        ActiveOffer = SubModule_Premium.Instance.GetOffer(ActiveCalendarDay?.OfferId);
        UsedAmount = response.Amount;
        PackageBase = response.PackageBase + ActiveCalendarDay?.PackageTier;
        OnOfferRefresh?.Invoke();
        // Waits for the payment manager because the popup asks it for a store price.
        After(
            Wait.Until(() => PaymentManager.Instance.Initialized),
            () => Announcements.Instance.Add(Occasion.Daily, nameof(UIOfferCalender), IsUnopened, Open));
    }

    internal void AddFree(PremiumOffer offer, PremiumBuyResponse response)
    {
        FernLoadingService.Instance.HideLoading();
        Credit(offer, response);
    }

    internal void WebGLBuy(PremiumBuyResponse response)
    {
        // Without a door and an offer no currency is taken and nothing is credited.
        if (ActiveCalendarDay is { } door && ActiveOffer is { } offer)
        {
            Backend.SubModulePlayer.RemoveCurrency(CurrencyIds.Premium, door.WebGLPrice);
            Credit(offer, response);
        }
    }

    private void Credit(PremiumOffer offer, PremiumBuyResponse response)
    {
        PaymentManager.Instance.AddPremiumOffer(offer, response.Items, showPopup: false);
        // Counts before the event, since the screen redraws the remaining amount from UsedAmount
        // when it is raised.
        UsedAmount++;
        OnCalendarBuy?.Invoke(offer.IsBooster ? null : [.. response.Items.SelectMany(item => item.ToRewardData())]);
    }

    // The payment manager credits the goods of a paid take.
    private void CheckForCalendarBuy(string packageId)
    {
        // While today's offer is still free, it was yesterday's that had to be paid for.
        if (string.Equals(packageId, PackageBase, StringComparison.OrdinalIgnoreCase))
        {
            // With a FreeAmount of 1, a count of 0 stays 0 and a count of 1 becomes 2.
            UsedAmount += UsedAmount < FreeAmount ? 0 : 1;
            OnCalendarBuy?.Invoke(null);
        }
    }

    // The fair house may have led to it by then.
    private bool IsUnopened() => ActiveOffer is not null && UsedAmount == 0 && _lastShown.Date < FernDateTime.UtcNow.Date;

    private void Open()
    {
        GameManager.OpenPopup<UIOfferCalender>();
        // This stamp makes IsUnopened false until the next UTC day.
        _lastShown = FernDateTime.UtcNow;
        Save();
    }
}

/// <summary>The save blob of the offer calendar: when it last opened by itself.</summary>
public sealed record SaveDataOfferCalendarManager(DateTime LastShown);
