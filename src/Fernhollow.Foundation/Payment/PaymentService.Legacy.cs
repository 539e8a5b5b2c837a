/*
 * Serves callers of the older interface from the newer service. RegisterEventAdapter puts one
 * EventAdapter into the start-up, purchase and bonus code registries, and the adapter turns each
 * listener call into the matching older event. Until it is registered, these events stay silent.
 * The getters convert packages into PaymentItem and PaymentStorePackageDefinition, and operations
 * that are no longer offered throw.
 */
using Fernhollow.Foundation.Payment.Legacy;
using Fernhollow.Foundation.Payment.Listeners;
using Fernhollow.Foundation.Payment.Purchases;
using Fernhollow.Foundation.Payment.Server;

namespace Fernhollow.Foundation.Payment;

/// <summary>Hears the verdict on a bonus code.</summary>
public delegate void BonusCodesCallback(BonusCodeResponse response);

// The older interface: events in place of listeners, and the older records.
public partial class PaymentService
{
    public event Action? EventPaymentInitializedSuccessfully;
    public event Action? EventPaymentInitializionFailed;
    /// <summary>
    /// Gets the error's display text, or an empty string if the purchase carries no error.
    /// </summary>
    public event Action<string>? EventPaymentError;
    public event Action<PaymentStorePackageDefinition>? EventPurchaseInitiated;

    /// <summary>A purchase has ended, whatever its outcome.</summary>
    public event Action<PaymentStorePackageDefinition, PaymentItem>? EventPurchaseComplete;

    public event Action? EventPurchaseCanceled;
    /// <summary>
    /// Raised for accepted and refused codes alike, so the handler must look at the response to
    /// tell them apart.
    /// </summary>
    public event BonusCodesCallback? EventBonusCodesDone;
    public event PaymentPurchaseCallback? EventProductRestored;

    /// <summary>
    /// Converts the server's packages as they were loaded, without the running sale and including
    /// those that the store has no product for. GetPaymentPackage reads the current packages
    /// instead, so the two can differ during a sale.
    /// </summary>
    public virtual List<PaymentItem> GetPaymentPackages() => _initializationFlags.HasFlag(InitializationFlags.LoadedPaymentPackages)
        ? [.. _packages.Select(package => package.ToPaymentItem())]
        : throw new InvalidOperationException("Attempted to use PaymentService before initialization");

    /// <summary>
    /// Null if nothing matches. The end of a dotted id is enough: "coins" finds "shop.coins".
    /// </summary>
    public PaymentItem? GetPaymentPackage(string packageId) => GetPackage(packageId)?.PaymentItem.ToPaymentItem();

    /// <summary>
    /// Describes the product sold now, so during a sale its identifier may differ from the
    /// packageId asked for.
    /// </summary>
    public PaymentStorePackageDefinition? GetStorePackageDefinition(string packageId) => GetPackage(packageId)?.ToDefinition();

    public void SetPaymentItems() => throw Retired(nameof(SetPaymentItems));

    public void SetPaymentUrl() => throw Retired(nameof(SetPaymentUrl));

    public void SetCustomStore() => throw Retired(nameof(SetCustomStore));

    public void CheckForPaymentEvents() => throw Retired(nameof(CheckForPaymentEvents));

    /// <summary>
    /// A hook for subclasses, called before EventPaymentError is raised.
    /// </summary>
    protected virtual void OnPaymentError(string message) { }

    /// <summary>
    /// Only builds the exception; the caller throws it.
    /// </summary>
    private static NotSupportedException Retired(string operation) => new($"{operation} is no longer supported");

    private void RegisterEventAdapter()
    {
        var adapter = new EventAdapter(this);
        _initializationRegistry.Add(adapter);
        _purchaseRegistry.Add(adapter);
        _bonusCodeRegistry.Add(adapter);
    }

    private sealed class EventAdapter(PaymentService service) : IInitializationListener, IPurchaseListener, IBonusCodeListener
    {
        public void OnPaymentInitializedSuccessfully() => service.EventPaymentInitializedSuccessfully?.Invoke();

        public void OnPaymentInitializationFailed(Exception exception) => service.EventPaymentInitializionFailed?.Invoke();

        public void OnPurchaseInitiated(Purchase purchase) => service.EventPurchaseInitiated?.Invoke(purchase.Package.ToDefinition());

        /// <summary>
        /// An ordinary success raises nothing here. Older callers learn of it from
        /// EventPurchaseComplete, which follows OnPurchaseCompleted.
        /// </summary>
        public void OnPurchaseSuccess(Purchase purchase)
        {
            if (purchase.Kind == PurchaseKind.Restore)
            {
                service.EventProductRestored?.Invoke(purchase.Package.ToDefinition());
            }
        }

        public void OnPurchaseFailed(Purchase purchase)
        {
            var message = purchase.Error?.DisplayError ?? "";
            service.OnPaymentError(message);
            service.EventPaymentError?.Invoke(message);
        }

        public void OnPurchaseCanceled(Purchase purchase) => service.EventPurchaseCanceled?.Invoke();

        /// <summary>
        /// Both arguments come from the current package: the first holds the store's price and
        /// texts, the second the server's data with any sale merged in.
        /// </summary>
        public void OnPurchaseCompleted(Purchase purchase) =>
            service.EventPurchaseComplete?.Invoke(purchase.Package.ToDefinition(), purchase.Package.PaymentItem.ToPaymentItem());

        public void OnCodeRedeemSuccess(BonusCodeResponse response) => service.EventBonusCodesDone?.Invoke(response);

        public void OnCodeRedeemFailure(BonusCodeResponse? response)
        {
            // Null means that the request failed. The older callback has no way to say so, as it
            // requires a response, so nothing is raised.
            if (response is not null)
            {
                service.EventBonusCodesDone?.Invoke(response);
            }
        }
    }
}
