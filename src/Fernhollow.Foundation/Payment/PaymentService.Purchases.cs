/*
 * Starts purchases, brings earlier ones back through the store adapter, and sends bonus codes. A
 * purchase begun here joins the pending list, is announced to the listeners, is launched, and
 * leaves the list when its Completed event comes. Restored and retried purchases skip that list:
 * the store adapter calls a hook with a product id, and the hook builds the purchase and sets it
 * going. A bonus code goes to the payment server, whose verdict is passed to the code listeners.
 */
using Fernhollow.Foundation.Await;
using Fernhollow.Foundation.Payment.Listeners;
using Fernhollow.Foundation.Payment.Packages;
using Fernhollow.Foundation.Payment.Purchases;
using Fernhollow.Foundation.Payment.Stores;
using Fernhollow.Foundation.Services;

namespace Fernhollow.Foundation.Payment;

// Purchases and bonus codes.
public partial class PaymentService
{
    private readonly List<Purchase> _pendingPurchases = [];
    /// <summary>
    /// Compared by exact characters, so "abc" and "ABC" count as two codes. An entry stays whatever
    /// the server answers.
    /// </summary>
    private readonly HashSet<string> _alreadyTriedCodes = [];
    private readonly ListenerRegistry<IPurchaseListener> _purchaseRegistry = new();
    private readonly ListenerRegistry<IFirstPaymentListener> _firstPaymentRegistry = new();
    private readonly ListenerRegistry<IBonusCodeListener> _bonusCodeRegistry = new();

    /// <summary>
    /// This is the live list, not a copy: a purchase that starts or completes during a foreach over
    /// it makes the enumeration throw.
    /// </summary>
    public IReadOnlyList<Purchase> PendingPurchases => _pendingPurchases;

    public bool PurchasePending => _pendingPurchases.Count > 0;

    public void Register(IPurchaseListener listener) => _purchaseRegistry.Add(listener);

    public void Unregister(IPurchaseListener listener) => _purchaseRegistry.Remove(listener);

    public void Register(IFirstPaymentListener listener) => _firstPaymentRegistry.Add(listener);

    public void Unregister(IFirstPaymentListener listener) => _firstPaymentRegistry.Remove(listener);

    public void Register(IBonusCodeListener listener) => _bonusCodeRegistry.Add(listener);

    public void Unregister(IBonusCodeListener listener) => _bonusCodeRegistry.Remove(listener);

    public Purchase<T> Purchase<T>(T package) where T : PaymentPackage
    {
        ArgumentNullException.ThrowIfNull(package);
        var purchase = Purchases.Purchase<T>.CreateDefault(this, package);
        _pendingPurchases.Add(purchase);
        // The purchase is in the list by now, so PurchasePending is already true for a listener
        // that asks.
        _purchaseRegistry.Invoke(listener => listener.OnPurchaseInitiated(purchase));
        purchase.Success += _ => _purchaseRegistry.Invoke(listener => listener.OnPurchaseSuccess(purchase));
        purchase.Canceled += _ => _purchaseRegistry.Invoke(listener => listener.OnPurchaseCanceled(purchase));
        purchase.Failed += _ => _purchaseRegistry.Invoke(listener => listener.OnPurchaseFailed(purchase));
        purchase.Completed += _ =>
        {
            // Removed before the listeners hear of it: when the last pending purchase completes,
            // PurchasePending is false inside OnPurchaseCompleted.
            _pendingPurchases.Remove(purchase);
            _purchaseRegistry.Invoke(listener => listener.OnPurchaseCompleted(purchase));
        };
        // Launched last, so that the handlers above are in place for the store's answer. A Success
        // handler added after the outcome would run too late to hold back the store's
        // confirmation.
        purchase.Launch();
        return purchase;
    }

    /// <summary>
    /// True means that the purchase was started, not that it was paid; the outcome comes through
    /// the listeners.
    /// </summary>
    public bool Purchase(string packageId)
    {
        if (GetPackage(packageId) is not { } package)
        {
            this.LogWarning($"Failed to find package '{packageId}'");
            return false;
        }

        Purchase(package);
        return true;
    }

    /// <summary>Has the store deliver earlier purchases again. No listener hears of them: the callback subscribes.</summary>
    public void RestorePurchases(Action<IReadOnlyCollection<Purchase>> callback)
    {
        ArgumentNullException.ThrowIfNull(callback);
        StoreAdapter.RestorePurchases(RegisterRestoreHook).Await(callback, LogStoreFailure);
    }

    /// <summary>Sends the receipts that earlier runs left open. No listener hears of them: the callback subscribes.</summary>
    public void RetryPurchases(Action<IReadOnlyCollection<Purchase>> callback)
    {
        ArgumentNullException.ThrowIfNull(callback);
        StoreAdapter.RetryPurchases(RegisterRetryHook).Await(callback, LogStoreFailure);
    }

    /// <returns>False for an empty code, and for one that this run has sent already.</returns>
    public bool ValidateCode(string? code)
    {
        // Add both tests and records the code: the first "SPRING" is sent, the second returns
        // false without a request.
        if (string.IsNullOrEmpty(code) || !_alreadyTriedCodes.Add(code))
        {
            return false;
        }

        this.LogInfo($"Sending code: '{code}'");
        PaymentServer.SendBonusCodeRequest(code).Await(
            answer => _bonusCodeRegistry.Invoke(answer.Result
                ? listener => listener.OnCodeRedeemSuccess(answer)
                : listener => listener.OnCodeRedeemFailure(answer)),
            exception =>
            {
                Log.Exception(exception);
                // Null marks a request that brought no verdict, while a refused code brings the
                // server's answer, so a listener must handle both.
                _bonusCodeRegistry.Invoke(listener => listener.OnCodeRedeemFailure(null));
            });
        return true;
    }

    /// <summary>
    /// The result tells whether the current store has a browser shop at all, not whether the shop
    /// was opened.
    /// </summary>
    public bool TryOpenBrowserShop()
    {
        (StoreAdapter as IBrowserStoreAdapter)?.OpenBrowserShop();
        return StoreAdapter is IBrowserStoreAdapter;
    }

    private Purchase? RegisterRestoreHook(string packageId, string transaction, string receipt)
    {
        var purchase = PackageOfProduct(packageId) is { } package ? Purchases.Purchase.CreateRestore(this, package) : null;
        // The store has charged already, so the purchase goes straight to the payment server
        // instead of through Launch. An empty transaction or receipt makes this throw.
        purchase?.RequestPaymentStatus(transaction, receipt);
        return purchase;
    }

    private Purchase? RegisterRetryHook(string packageId)
    {
        var purchase = PackageOfProduct(packageId) is { } package ? Purchases.Purchase.CreateRetry(this, package) : null;
        // Unlike a restore, a retry starts at the store adapter, whose answer must supply the
        // transaction and receipt.
        purchase?.Launch();
        return purchase;
    }

    // A sale that began since must not swap the product: the store would charge for the other one, and this would stay open.
    private PaymentPackage? PackageOfProduct(string productId) => GetPackage(productId) switch
    {
        { HasEvent: true } package =>
            Create(package.PaymentItem, _storePackages.First(product => product.Identifier == package.Identifier), null),
        var package => package,
    };

    /// <summary>
    /// Serves both restore and retry. The caller's callback is not called on this path.
    /// </summary>
    private void LogStoreFailure(Exception exception)
    {
        this.LogInfo("StoreAdapter threw an exception while restoring purchases");
        Log.Exception(exception);
    }
}
