using Fernhollow.Foundation.Payment;
using Fernhollow.Foundation.Payment.Listeners;
using Fernhollow.Foundation.Payment.Purchases;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Loading;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment.Screens;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Payment;

// Purchases for money, from the click to the store's answer.
public sealed partial class PaymentManager : IPurchaseListener, IInitializationListener
{
    private const string PendingPaymentBlob = "PendingPayment";

    private Order? _order;
    private bool _isInitializationRetry;

    /// <summary>A package was paid for and booked; nothing is credited yet.</summary>
    public event Action<string>? EventPaymentSuccess;

    /// <summary>A purchase failed or was cancelled.</summary>
    public event Action<string>? EventPaymentFailed;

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

    /// <summary>Buys a package, unless another is being bought.</summary>
    /// <param name="premiumOfferId">The offer that it pays for; none for plain premium currency.</param>
    /// <param name="gardenId">With <paramref name="fieldId"/>, where the blocker stands that the offer removes.</param>
    public void Purchase(string packageId, string? premiumOfferId, int? gardenId = null, int? fieldId = null, bool isMonsterGarden = false)
    {
        if (_order is not null)
        {
            return;
        }

        if (Service.GetPackage(packageId) is not { } package)
        {
            HandleError("LocalStore_Unavailable".Translate(), needReload: false);
            return;
        }

        SetOrder(new Order(premiumOfferId, gardenId, fieldId, isMonsterGarden));
        Service.Purchase(package);
    }

    /// <summary>Buys an offer that is sold for money, through its own package.</summary>
    /// <inheritdoc cref="Purchase(string, string?, int?, int?, bool)"/>
    public void Purchase(PremiumOffer offer, int? gardenId = null, int? fieldId = null, bool isMonsterGarden = false) =>
        Purchase(offer.PackageName, offer.Id, gardenId, fieldId, isMonsterGarden);

    void IPurchaseListener.OnPurchaseSuccess(Purchase purchase)
    {
        var order = _order ?? new Order(OfferId: null);
        SetOrder(null);
        PayOut(purchase, order with { OfferId = TodaysDoor(purchase.Package.Identifier)?.Id ?? order.OfferId });
    }

    // Once the store has issued a receipt, the server may have booked it: only a reload settles that, and sends it again if not.
    void IPurchaseListener.OnPurchaseFailed(Purchase purchase)
    {
        Log.Warning(purchase.GetDebugFormat());
        HandleError(Explain(purchase), needReload: purchase.Receipt is not null);
    }

    void IPurchaseListener.OnPurchaseCanceled(Purchase purchase) => HandleUserCanceled();

    void IInitializationListener.OnPaymentInitializedSuccessfully()
    {
        (Initialized, _isInitializationRetry) = (true, false);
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

    private void SetOrder(Order? order)
    {
        _order = order;
        Backend.SetSaveData(PendingPaymentBlob, new PaymentSaveData(order?.OfferId ?? ""));
    }

    private void HandleUserCanceled()
    {
        SetOrder(null);
        EventPaymentUserCanceled?.Invoke();
        EventPaymentFailed?.Invoke("Payment_User_Canceled");
    }

    private void HandleError(string message, bool needReload)
    {
        SetOrder(null);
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
                var order = new Order(OfferOfEarlierRun(purchase.Package.Identifier)?.Id);
                purchase.Success += _ => PayOut(purchase, order);
                purchase.Failed += _ => Log.Warning(purchase.GetDebugFormat());
            }
        });
    }

    private static PremiumOffer? OfferOfEarlierRun(string packageName) =>
        OfferPaidBy(packageName) ?? TodaysDoor(packageName) ?? SavedOffer(packageName);

    // The saved offer may belong to a later click, so it counts only for a package that says nothing itself.
    private static PremiumOffer? SavedOffer(string packageName)
    {
        var isBlank = Service.GetPackage(packageName) is { PaymentItem.Coins: 0 } && packageName != Config.PiggybankPaymentPackageName;
        var saved = Backend.GetSavedData<PaymentSaveData>(PendingPaymentBlob);
        return isBlank && Catalogue.GetOffer(saved?.PendingOfferId) is { PaymentPackage: null } offer ? offer : null;
    }

    // The server gives the door of the day on which it books, which need not be that of the click.
    private static PremiumOffer? TodaysDoor(string packageName) =>
        packageName.StartsWith(CalendarRules.PackageBase, StringComparison.Ordinal)
        ? Catalogue.GetOffer(Config.CalendarDoorOn(Now)?.OfferId)
        : null;

    private sealed record Order(string? OfferId, int? GardenId = null, int? FieldId = null, bool IsMonsterGarden = false);

    private sealed record PaymentSaveData(string PendingOfferId);
}
