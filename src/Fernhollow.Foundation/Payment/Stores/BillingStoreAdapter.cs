/*
 * Turns the billing service's callbacks into awaitables: Initialize, InitiatePurchase and
 * RestorePurchases start an operation, and a later callback completes what they returned.
 * OnInitialized supplies the controller, without which purchases and confirmations throw.
 * ProcessPurchase hands a delivery to a running restore, else to the waiting purchase once one has
 * been initiated, else to the list that RetryPurchases drains.
 */
using Fernhollow.Foundation.Await;
using Fernhollow.Foundation.Payment.Billing;
using Fernhollow.Foundation.Payment.Errors;
using Fernhollow.Foundation.Payment.Purchases;
using Fernhollow.Foundation.Payment.Server;
using Fernhollow.Foundation.Services;

namespace Fernhollow.Foundation.Payment.Stores;

/// <summary>Sells through the device's billing service.</summary>
public class BillingStoreAdapter(PaymentService service, AppStore store) : IStoreAdapter, IStoreListener
{
    // Kept here and not looked up among the service's pending purchases, where a retried purchase never is.
    private readonly List<(string ProductId, SyncOneshot<StorePurchaseStatus> Status)> _pendingStatuses = [];
    /// <summary>
    /// Product ids delivered outside a restore before the first InitiatePurchase; an id delivered
    /// twice is listed twice.
    /// </summary>
    private readonly List<string> _retryingProducts = [];
    private SyncOneshot<IReadOnlyCollection<IStorePackageData>>? _initialization;
    private IStoreController? _controller;
    private RestoreProcess? _restore;
    /// <summary>
    /// Turns true at the first InitiatePurchase and stays so, which ends the queueing of deliveries
    /// for a retry.
    /// </summary>
    private bool _initiatedPurchase;

    /// <summary>
    /// Without an init value, the first read creates the standard module and later reads return the
    /// same one.
    /// </summary>
    public IPurchasingModule PurchasingModule { get => field ??= IPurchasingModule.Standard; init; }

    public virtual string StoreName => store.ToString();

    public virtual int Id => store switch
    {
        AppStore.GooglePlay or AppStore.WinRT or AppStore.fake => 71,
        AppStore.AmazonAppStore => 88,
        AppStore.UDP => 101,
        AppStore.MacAppStore or AppStore.AppleAppStore => 64,
        _ => throw Unsupported(),
    };

    public virtual string StoreErrorId => store switch
    {
        AppStore.GooglePlay => "G",
        AppStore.AmazonAppStore => "A",
        AppStore.UDP => "UDP",
        AppStore.MacAppStore or AppStore.AppleAppStore => "IOS",
        AppStore.fake => "UF",
        _ => throw Unsupported(),
    };

    private IStoreController StoreController => _controller ?? throw new InvalidOperationException("The store is not initialized.");

    public virtual IAwaitable<IReadOnlyCollection<IStorePackageData>> Initialize(IReadOnlyCollection<PaymentPackageData> paymentItems)
    {
        ArgumentNullException.ThrowIfNull(paymentItems);
        // The field is set before the module is called, so that a callback arriving during the
        // call finds the awaitable to complete.
        var initialization = _initialization = new();
        PurchasingModule.Initialize(
            this, [.. paymentItems.Select(item => new ProductDefinition(item.PackageId, item.Type, item.Price, item.PriceString))]);
        return initialization;
    }

    public virtual IAwaitable<StorePurchaseStatus> InitiatePurchase(Purchase purchase)
    {
        // Read first, so that an uninitialized store throws before the flag and the pending list
        // change.
        var controller = StoreController;
        var status = new SyncOneshot<StorePurchaseStatus>();
        _initiatedPurchase = true;
        // Added before the controller is called, because a callback inside that call would
        // otherwise find no entry and its answer would only be logged.
        _pendingStatuses.Add((purchase.PurchasePackageId, status));
        controller.InitiatePurchase(purchase.PurchasePackageId);
        return status;
    }

    public void ConfirmPurchase(Purchase purchase) => StoreController.ConfirmPendingPurchase(purchase.PurchasePackageId);

    public IAwaitable<IReadOnlyCollection<Purchase>> RestorePurchases(RegisterRestoreDelegate register)
    {
        // Other stores get an empty result at once, even before initialization, as the controller
        // is not touched.
        if (store is not (AppStore.GooglePlay or AppStore.MacAppStore or AppStore.AppleAppStore))
        {
            return new CompletedAwaitable<IReadOnlyCollection<Purchase>>([]);
        }

        // Stored before the transactions are requested, so that ProcessPurchase already sees a
        // running restore when the first delivery comes.
        var restore = _restore = new RestoreProcess(register);
        StoreController.RestoreTransactions(restore.Finish);
        return restore;
    }

    public IAwaitable<IReadOnlyCollection<Purchase>> RetryPurchases(RegisterRetryDelegate register)
    {
        // Copied and cleared before register runs, so that a product queued meanwhile waits for
        // the next retry.
        string[] products = [.. _retryingProducts];
        _retryingProducts.Clear();
        // OfType drops the nulls of ids that match no package; these are off the list already and
        // are not offered again.
        return new CompletedAwaitable<IReadOnlyCollection<Purchase>>([.. products.Select(id => register(id)).OfType<Purchase>()]);
    }

    public void OnInitialized(IStoreController controller)
    {
        // Stored before the awaitable completes, so that code resumed by the package list can
        // start a purchase.
        _controller = controller;
        _initialization?.SetResult([.. controller.Products.Select(product => new BillingStoreData(product))]);
    }

    public virtual void OnInitializeFailed(InitializationFailureReason reason, string message) =>
        _initialization?.SetFailed(new InvalidOperationException($"Payment initialization failed - {reason} - {message}"));

    public virtual void ProcessPurchase(Delivery delivery)
    {
        if (_restore is { IsRunning: true })
        {
            _restore.Register(delivery);
        }
        else if (_initiatedPurchase)
        {
            Answer(delivery.Product.Id, StorePurchaseStatus.CreateSuccess(delivery.TransactionId, delivery.Receipt));
        }
        else
        {
            service.LogInfo($"Registered {delivery.Product.Id}");
            _retryingProducts.Add(delivery.Product.Id);
        }
    }

    public virtual void OnPurchaseFailed(PurchaseFailureDescription failure) => Answer(failure.ProductId, failure.Reason switch
    {
        PurchaseFailureReason.DuplicateTransaction => StorePurchaseStatus.DuplicatePayout,
        PurchaseFailureReason.UserCancelled => StorePurchaseStatus.UserCanceled,
        _ => StorePurchaseStatus.CreateError(new BillingStoreError(StoreErrorId, failure)),
    });

    private void Answer(string productId, StorePurchaseStatus answer)
    {
        // Without a match, Find returns the default tuple, whose Status is null, and the answer is
        // only logged. If one product has two entries, the older is answered first.
        if (_pendingStatuses.Find(pending => pending.ProductId == productId).Status is not { } status)
        {
            service.LogError($"Failed to find pending purchase with id '{productId}'");
            return;
        }

        // Removed before the result is set, so that code resumed by the answer no longer finds
        // this entry in the list.
        _pendingStatuses.Remove((productId, status));
        status.SetResult(answer);
    }

    private ArgumentOutOfRangeException Unsupported() =>
        new(nameof(store), store, "The billing store adapter does not support this store.");
}

/// <summary>The billing service sold nothing.</summary>
public sealed class BillingStoreError(string storeErrorId, PurchaseFailureDescription failure) : IError
{
    /// <summary>
    /// A store id of "G" and a reason numbered 4 give the prefix followed by "G-4".
    /// </summary>
    public string ErrorCode => $"{ErrorHelper.Prefix}{storeErrorId}-{(int)failure.Reason}";
    public string DisplayError => failure.Message;
    public object Source => failure;
}
