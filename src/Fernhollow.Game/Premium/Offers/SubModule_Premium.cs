/*
 * Sends the requests for premium offers, gifts and tents and passes their results on as events.
 * GetOverview runs when the save is loaded and on each new day, and fills Offers, on which the
 * catalogue lookups rest. Purchases with game currencies pass through PostPurchase, which lets one
 * run at a time by means of IsBuying. The daily login takes two steps: its overview has to be
 * stored before CollectDailyLogin sends anything.
 */
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Offers;

/// <summary>Holds the catalogue of premium offers, buys them with the game's currencies and collects those that are gifts.</summary>
/// <remarks>It passes the answers on; the payment manager books them.</remarks>
public sealed partial class SubModule_Premium : SubModule<SubModule_Premium>
{
    public event Action? OnOverviewDataReceived;
    public event Action<int>? OnMonsterBuy;
    /// <summary>
    /// Carries the offer id, the amount bought and the goods received.
    /// </summary>
    public event Action<string, int, PremiumBuyResponseData[]>? OnBuy;
    public event Action<string, int>? OnBuyToInventory;
    public event Action<string>? OnBuyFail;

    /// <summary>Raised only while today's gift is still to be collected.</summary>
    public event Action<DailyLoginOverviewResponseData>? OnDailyLoginOverview;
    public event Action<string>? OnDailyLoginOverviewFail;
    public event Action<PremiumBuyResponseData>? OnDailyLoginCollect;
    public event Action<string>? OnDailyLoginCollectFail;
    /// <summary>
    /// Carries the configuration id and maximum amount given to FreeOffer, then the goods.
    /// </summary>
    public event Action<int, int, PremiumBuyResponseData>? OnFreeOffer;
    public event Action<string>? OnFreeOfferFail;
    public event Action<PremiumBuyResponseData>? OnAbsenceBonus;
    public event Action<string>? OnAbsenceBonusFail;

    /// <summary>The server has confirmed a tent that was paid for with money; it tells the fields that are free now.</summary>
    public event Action<BlockerPaymentResponseData[]>? OnBlockerPayment;
    public event Action<string>? OnBlockerPaymentFail;
    public event Action<BoosterLogResponseData>? OnBoosterLog;
    public event Action? OnBoosterLogFail;

    public DailyLoginOverviewResponseData? DailyLoginOverviewResponseData { get; private set; }

    /// <summary>Whether a purchase awaits its answer; until then further ones are dropped.</summary>
    public bool IsBuying { get; private set; }

    public void GetOverview() => Post(ApiCalls_Premium.PremiumOverview, new(), answer =>
    {
        // A category becomes a key only if it has an offer, so looking up an empty one yields
        // null.
        Offers = answer.Offers.GroupBy(offer => offer.Category).ToDictionary(category => category.Key, category => category.ToList());
        // Listeners already see the new Offers, but on the first overview they run before
        // Initialized is set here.
        OnOverviewDataReceived?.Invoke();
        Initialized = true;
    });

    public void Buy(string offerId, int currency, int amount, bool isMonsterGarden = false, int? fieldId = null, int? gardenId = null) =>
        PostPurchase(ApiCalls_Premium.PremiumBuy, new(offerId, currency, amount, gardenId, fieldId, isMonsterGarden), answer =>
        {
            // The field event needs both the flag and a field id, and comes before OnBuy.
            if (isMonsterGarden && fieldId is { } field)
            {
                OnMonsterBuy?.Invoke(field);
            }

            OnBuy?.Invoke(offerId, amount, answer.Items);
        });

    public void BuyToInventory(string offerId, int currency, int amount) =>
        PostPurchase(ApiCalls_Premium.PremiumBuyToInventory, new(offerId, currency, amount), _ =>
        {
            // Counted before the event, so listeners find the user's purchases up to date.
            User.CountPurchase(offerId, amount);
            OnBuyToInventory?.Invoke(offerId, amount);
        });

    /// <summary>Tells of a tent that was paid for with money, and is gone.</summary>
    public void BlockerPayment(string offerId, int? gardenId, int? fieldId, string dateString) =>
        Post(ApiCalls_Premium.BlockerPayment, new(offerId, dateString, gardenId, fieldId),
            answer => OnBlockerPayment?.Invoke(answer.Blockers), error => OnBlockerPaymentFail?.Invoke(error));

    /// <summary>
    /// The maximum amount is not sent; the callback keeps it for the listeners.
    /// </summary>
    public void FreeOffer(int configId, int maxAmount) => Post(
        ApiCalls_Premium.FreeOfferCollect, new(configId),
        answer => OnFreeOffer?.Invoke(configId, maxAmount, answer.Items),
        error => OnFreeOfferFail?.Invoke(error));

    public void AbsenceBonus() => Post(
        ApiCalls_Premium.AbsenceBonusCollect, answer => OnAbsenceBonus?.Invoke(answer.Items), error => OnAbsenceBonusFail?.Invoke(error));

    public void GetDailyLoginOverview() =>
        Post(ApiCalls_Premium.DailyLoginOverview, HandleDailyLoginOverview, error => OnDailyLoginOverviewFail?.Invoke(error));

    public void CollectDailyLogin()
    {
        // Without a stored overview the call does nothing and raises no event.
        if (DailyLoginOverviewResponseData is { } overview)
        {
            Post(ApiCalls_Premium.DailyLoginCollect, Book, error => OnDailyLoginCollectFail?.Invoke(error));
        }

        void Book(DailyLoginCollectResponseData answer)
        {
            // Works on the overview captured at the request, even if a newer one has been stored
            // since; 3 collected days become 4 before the listeners run.
            overview.DaysCollected++;
            OnDailyLoginCollect?.Invoke(answer.Items);
        }
    }

    public void GetBoosterLog() => Post(ApiCalls_Premium.BoosterLog, answer => OnBoosterLog?.Invoke(answer), error =>
    {
        Log.Error($"Error: {error}");
        OnBoosterLogFail?.Invoke();
    });

    protected override void OnRegister()
    {
        Backend.OnSaveLoaded += GetOverview;
        Backend.OnNewDay += GetOverview;
    }

    private void PostPurchase<TAnswer>(Call<PremiumBuyData, TAnswer> call, PremiumBuyData request, Action<TAnswer> answered)
        where TAnswer : class
    {
        // A dropped purchase raises neither a success event nor OnBuyFail.
        if (IsBuying)
        {
            return;
        }

        IsBuying = true;
        Post(call, request,
            answer =>
            {
                // Cleared before the callback, so a listener can start the next purchase from it.
                // The error path clears it too, or one failure would block later purchases.
                IsBuying = false;
                answered(answer);
            },
            error =>
            {
                IsBuying = false;
                OnBuyFail?.Invoke(error);
            });
    }

    private void HandleDailyLoginOverview(DailyLoginOverviewResponseData overview)
    {
        // An overview without offers is a critical error: the earlier overview stays, and
        // OnDailyLoginOverviewFail is not raised.
        if (overview.Offers is not { Count: > 0 })
        {
            Backend.RaiseCriticalError("daily_login_overview_failed");
            return;
        }

        DailyLoginOverviewResponseData = overview;
        // Dates are compared, not hours: a gift taken at 23:50 leaves the next one due at 00:10.
        if (overview.LastCollect.Date < FernDateTime.UtcNow.Date)
        {
            OnDailyLoginOverview?.Invoke(overview);
        }
    }
}
