/*
 * Connects the purchase, customer, park, contest and level-up events to this partial class's
 * handlers, and prices a skipped wait. Load subscribes the handlers before it restores the client
 * offer, and Save writes that offer back. A skip price comes from the whole seconds left until the
 * end time, which the configuration turns into an amount for the feature.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Park;
using Fernhollow.Game.Park.Contests;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Premium.Payment;

/// <summary>Buys offers and mirrors what the server booked for them; it also runs the visitors' offers and prices skipped waits.</summary>
public sealed partial class PaymentManager : SaveLoadManager<PaymentManager>
{
    private static User User => GameManager.User;
    private static FernConfigData Config => ConfigManager.Config;
    private static BackendCoreModule Backend => GameManager.SaveModule;
    private static SubModule_Premium Catalogue => SubModule_Premium.Instance;
    private static DateTime Now => FernDateTime.UtcNow;

    /// <summary>The premium price of skipping a feature's wait until a time.</summary>
    public static int GetTimeBasedPrice(FeatureType feature, DateTime endTime) => GetTimeBasedPrice(feature, SecondsUntil(endTime));

    public static int GetTimeBasedPrice(FeatureType feature, int remainingSeconds) => Config.SkipPrice(feature, remainingSeconds);

    public override void Initialize()
    {
        Catalogue.OnBuy += HandleBuyPremiumOffer;
        Catalogue.OnBuyToInventory += HandleBuyToInventory;
        Catalogue.OnBuyFail += HandleBuyPremiumOfferFail;
        Catalogue.OnFreeOffer += HandleFreeOffer;
        PlayerManager.Instance.OnLevelUp += OfferIfIdle;

        SubModule_Customer.Instance.OnDismissCustomer += HandleDismiss;
        SubModule_Customer.Instance.OnCompleteCustomer += HandleComplete;
        SubModule_Customer.Instance.OnNoCustomerCooldownAdded += HandleNoCustomerCooldown;
        SubModule_Park.Instance.EventCollectEventOfferReward += HandleContestOfferReward;
        SubModule_Contest.Instance.OnContestCollectOfferReward += HandleContestOfferReward;
    }

    public override void Load()
    {
        // The handlers are added with +=, which doesn't replace earlier ones, so a second call on
        // the same modules would make each event run its handler twice.
        Initialize();
        LoadClientOffer();
    }

    public override void Save() => SaveClientOffer();

    /// <summary>
    /// Cuts off the fraction and saturates at the int range: 90.7 seconds give 90, and
    /// DateTime.MaxValue gives int.MaxValue instead of overflowing. A time in the past gives a
    /// negative number, which SkipPrice receives as it is.
    /// </summary>
    private static int SecondsUntil(DateTime time) => int.CreateSaturating((time - Now).TotalSeconds);
}
