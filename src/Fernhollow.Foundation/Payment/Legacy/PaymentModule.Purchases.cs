/*
 * Carries a purchase from the player's request to its confirmation at the store, one at a time.
 * Purchase checks the request and marks it in _purchaseInProgress, and the store answers later
 * through ProcessPurchase or OnPurchaseFailed. A delivery is posted to the payment server, whose
 * verdict can lead to SetTransactionAsFinished, which confirms it to the store and ends the
 * purchase. Deliveries can also come with no purchase in progress, and they take the same road to
 * the server.
 */
using Fernhollow.Foundation.Payment.Billing;

namespace Fernhollow.Foundation.Payment.Legacy;

// The store's side of a purchase.
public sealed partial class PaymentModule
{
    /// <summary>
    /// Set by StartPurchase and cleared by EndPurchase. While it is set, a second purchase is
    /// refused, and a delivery counts as one the player asked for.
    /// </summary>
    private Product? _purchaseInProgress;
    /// <summary>
    /// Remembers only the latest delivery that came while no purchase ran: A, A is posted once, but
    /// A, B, A three times.
    /// </summary>
    private string? _lastIdleTransaction;
    /// <summary>
    /// Goes to the server as the form's "option". If it is not empty, EndPurchase also asks for
    /// payment events again.
    /// </summary>
    private string? _pendingPaymentEventOption;

    public event PaymentPurchaseCallback? OnPurchase;
    public event PaymentCallback? OnUserCanceled;

    /// <returns>Whether the store was asked.</returns>
    public bool Purchase(string packageId, string? paymentEventIdentifier)
    {
        string? problem;
        try
        {
            problem = IsInitialized
                ? StartPurchase(packageId, paymentEventIdentifier)
                : Failed(packageId, "Purchasing not yet initialized!");
        }
        catch (Exception exception)
        {
            // An exception from the store becomes a logged problem, so the caller gets false and
            // needs no catch of its own.
            problem = Failed(packageId, $"Error: {exception}");
        }

        if (problem is not null)
        {
            Log.Error(problem);
        }

        return problem is null;
    }

    public void SetTransactionAsFinished(PaymentStorePackageDefinition definition)
    {
        // The store is told by product id, not by transaction id. Without a controller this step
        // is skipped, but the purchase still ends.
        Store.Controller?.ConfirmPendingPurchase(definition.Identifier);
        EndPurchase();
    }

    public void RestorePurchases()
    {
        if (Store.Controller is not { } controller)
        {
            Log.Info("RestorePurchases FAIL. Not initialized.");
        }
        else if (OperatingSystem.IsIOS() || OperatingSystem.IsMacOS())
        {
            Log.Info("RestorePurchases started ...");
            controller.RestoreTransactions((done, message) => Log.Info(
                $"RestorePurchases continuing: {done}. Message:'{message}'. If no further messages, no purchases available to restore."));
        }
        else
        {
            Log.Info($"RestorePurchases FAIL. Not supported on this platform. Current = {Application.OperatingSystem}");
        }
    }

    void IStoreListener.ProcessPurchase(Delivery delivery)
    {
        // The duplicate check covers idle deliveries only; one that answers a running purchase
        // goes straight on.
        if (_purchaseInProgress is null)
        {
            if (string.Equals(_lastIdleTransaction, delivery.TransactionId, StringComparison.OrdinalIgnoreCase))
            {
                Log.Warning("Duplicate pendings");
                return;
            }

            _lastIdleTransaction = delivery.TransactionId;
        }

        Log.Info($"Purchase in progress {delivery.TransactionId}");
        if (delivery is { Product.Id: "" } or { Receipt: "" })
        {
            OnError?.Invoke("Product purchase failed! Please contact our support team.");
            return;
        }

        RequestIsPending = true;
        StartRoutine(PostReceipt(delivery));
        // A delivery that nobody asked for in this run is posted as well, but raises no
        // OnPurchase.
        if (_purchaseInProgress is not null)
        {
            OnPurchase?.Invoke(new(delivery.Product.Id, delivery.TransactionId));
        }
    }

    void IStoreListener.OnPurchaseFailed(PurchaseFailureDescription failure)
    {
        Log.Info($"Purchase failed. Reason {failure.Reason}");
        // Ends the purchase before the events are raised, so that a handler can start a new one at
        // once.
        EndPurchase();
        if (failure.Reason == PurchaseFailureReason.UserCancelled)
        {
            OnUserCanceled?.Invoke();
        }
        else
        {
            OnError?.Invoke($"{failure.Reason} \nProductID was: {failure.ProductId}");
        }
    }

    private static string Failed(string packageId, string reason) => $"Purchasing item '{packageId}' failed! {reason}";

    /// <returns>What stands in the way, or null.</returns>
    private string? StartPurchase(string packageId, string? paymentEventIdentifier)
    {
        if (PlayerId == 0)
        {
            return Failed(packageId, "Error: Player ID was not set! Check the module documentation for further informations!");
        }

        // With MinimumCoins at 100, an item with a BonusValue of 100 sends the event's name and
        // one with 99 sends nothing. An unknown item compares as false and sends nothing either.
        _pendingPaymentEventOption = CurrentPaymentEvent switch
        {
            BaseEventPaymentPackage => paymentEventIdentifier,
            CoinsOnTopEventPackage onTop when GetPaymentItem(packageId)?.BonusValue >= onTop.MinimumCoins => onTop.Event,
            _ => null,
        };
        if (_purchaseInProgress is not null)
        {
            return "A purchase is already in process!";
        }

        // The pattern refuses both an unknown product and one that the store has but does not sell
        // now.
        if (GetProduct(packageId) is not { AvailableToPurchase: true } product)
        {
            return Failed(packageId, "Product not available!");
        }

        _purchaseInProgress = product;
        Log.Info($"Purchasing product asynchronously: '{packageId}'");
        Store.Controller?.InitiatePurchase(packageId);
        return null;
    }

    private void EndPurchase()
    {
        // Must be read before the option is cleared below, or the events would not be checked
        // again.
        var hadEventOption = !string.IsNullOrEmpty(_pendingPaymentEventOption);
        _purchaseInProgress = null;
        _pendingPaymentEventOption = null;
        if (hadEventOption)
        {
            StartRoutine(CheckEvents());
        }
    }
}
