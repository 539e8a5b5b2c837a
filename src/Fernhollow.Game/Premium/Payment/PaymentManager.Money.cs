using Fernhollow.Foundation.Payment;
using Fernhollow.Foundation.Payment.Listeners;
using Fernhollow.Foundation.Payment.Purchases;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Loading;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment.Screens;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Payment;

// Purchases for money, from the click to the store's answer.
public sealed partial class PaymentManager : IPurchaseListener, IInitializationListener
{
    private Order? _order;
    private bool _isInitializationRetry;

    /// <summary>A package was paid for and booked; nothing is credited yet.</summary>
    /// <remarks>
    /// A purchase goes past the queue of calls, so an overview that crosses it may lack its goods, or tell of them before they are
    /// credited. So a feature that takes such goods from an overview asks for a fresh one now.
    /// </remarks>
    public event Action<string>? EventPaymentSuccess;

    /// <summary>A purchase failed or was cancelled.</summary>
    public event Action<string>? EventPaymentFailed;

    /// <summary>The player has cancelled in the store; the failure is told next.</summary>
    public event Action? EventPaymentUserCanceled;

    /// <summary>Whether anything can be bought for money.</summary>
    public bool Initialized { get; private set; }

    /// <summary>Whether a purchase has failed in a way that only a reload settles.</summary>
    public bool FailureNeedsReload { get; private set; }

    private static PaymentService Service => GameManager.PaymentService;

    /// <summary>The offer of the catalogue that a package pays for, if there is one.</summary>
    public static PremiumOffer? OfferPaidBy(string packageName) => Catalogue.Offers.Values.SelectMany(offers => offers)
        .FirstOrDefault(offer => offer.PaymentPackage is not null && offer.PackageName == packageName);

    /// <summary>What the store asks for a package, or null if it does not sell it.</summary>
    public StorePrice? GetStorePrice(string packageName) =>
        Service.GetPackage(packageName) is { } package ? new(package.Price, package.PriceString) : null;

    /// <summary>The tent that leaves with what is being paid for.</summary>
    public TentPlace? OrderedTent => _order?.Tent;

    /// <summary>Buys a package, unless another is being bought. The server knows what it pays for.</summary>
    /// <param name="tent">The tent that leaves with it.</param>
    /// <param name="ended">Hears later whether it was bought.</param>
    /// <returns>Whether it has started; only then is there an end to wait for.</returns>
    public bool Purchase(string packageId, TentPlace? tent = null, Action<bool>? ended = null)
    {
        if (_order is not null)
        {
            return false;
        }

        if (Service.GetPackage(packageId) is not { } package)
        {
            HandleError("LocalStore_Unavailable".Translate(), needReload: false);
            return false;
        }

        _order = new Order(tent, ended);
        Service.Purchase(package);
        return true;
    }

    void IPurchaseListener.OnPurchaseSuccess(Purchase purchase)
    {
        PayOut(purchase, isLate: false);
        EndOrder(bought: true);
    }

    // Once the store has issued a receipt, the server may have booked it: only a reload settles that, and sends it again if not.
    void IPurchaseListener.OnPurchaseFailed(Purchase purchase)
    {
        Log.Warning(purchase.GetDebugFormat());
        HandleError(Explain(purchase), needReload: purchase.Receipt is not null);
    }

    void IPurchaseListener.OnPurchaseCanceled(Purchase purchase)
    {
        EndOrder(bought: false);
        EventPaymentUserCanceled?.Invoke();
        EventPaymentFailed?.Invoke("Payment_User_Canceled");
    }

    void IInitializationListener.OnPaymentInitializedSuccessfully()
    {
        (Initialized, _isInitializationRetry) = (true, false);
        UIPremiumShop.Opened?.Refresh();
        StartRoutine(ResendOpenReceipts());
        StartAdverts();
    }

    void IInitializationListener.OnPaymentInitializationFailed(Exception exception)
    {
        if (!_isInitializationRetry)
        {
            Backend.RaiseError("payment_initialize_failed");
        }
    }

    void IInitializationListener.OnPaymentInitializationRetry() => _isInitializationRetry = true;

    protected override void OnSceneStarted()
    {
        Service.Register((IInitializationListener)this);
        Service.Register((IPurchaseListener)this);
    }

    // An exception's text is for the log; it would not fit any screen.
    private static string Explain(Purchase purchase) => purchase.Error switch
    {
        { Source: Exception } error => "Payment_Interrupted".TranslateFormatted(error.ErrorCode),
        var error => error?.DisplayError.Trim() ?? "",
    };

    private void EndOrder(bool bought)
    {
        var ended = _order?.Ended;
        _order = null;
        Log.Guard(bought, outcome => ended?.Invoke(outcome));
    }

    private void HandleError(string message, bool needReload)
    {
        EndOrder(bought: false);
        FailureNeedsReload |= needReload;

        // An open one shows the failure itself.
        if (Scene.Find<UIPayment>() is not { ActiveInScene: true, IsClosing: false })
        {
            GameManager.OpenPopup<UIPayment>(PaymentPopupData.Error(message));
        }

        EventPaymentFailed?.Invoke(message);
    }

    /// <summary>Sends what an earlier run paid for and never confirmed. One that was booked meanwhile came with the save game.</summary>
    private IEnumerator<Wait> ResendOpenReceipts()
    {
        // The store hands them over just after it reports that it is ready.
        yield return Wait.Frame;
        yield return Wait.Until(() => GameManager.Instance.Loaded && LoadingManager.Instance.GetIsFinishedLoading());
        Service.RetryPurchases(purchases =>
        {
            foreach (var purchase in purchases)
            {
                purchase.Success += _ => PayOut(purchase, isLate: true);
                purchase.Failed += HandleFailedResend;
            }
        });
    }

    // Booked after this run had loaded its player, the goods are only on the server.
    private void HandleFailedResend(Purchase purchase)
    {
        Log.Warning(purchase.GetDebugFormat());
        if (purchase.Booking?.BookedAt > User.LastLoad)
        {
            FailureNeedsReload = true;
            GameManager.OpenPopup<UIPayment>(PaymentPopupData.Error(Explain(purchase)));
        }
    }

    private sealed record Order(TentPlace? Tent, Action<bool>? Ended);
}
