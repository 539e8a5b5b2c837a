using Fernhollow.Foundation.Await;
using Fernhollow.Foundation.Payment.Purchases;
using Fernhollow.Foundation.Payment.Server;

namespace Fernhollow.Foundation.Payment.Stores;

/// <summary>Makes the purchase for a restored product; null if no package matches.</summary>
public delegate Purchase? RegisterRestoreDelegate(string packageId, string transaction, string receipt);

/// <summary>Launches the purchase for a transaction that was left open; null if no package matches.</summary>
public delegate Purchase? RegisterRetryDelegate(string packageId);

/// <summary>The payment service's way to a store.</summary>
public interface IStoreAdapter
{
    string StoreName { get; }

    /// <summary>The store's number at the payment server.</summary>
    int Id { get; }

    IAwaitable<IReadOnlyCollection<IStorePackageData>> Initialize(IReadOnlyCollection<PaymentPackageData> paymentItems);

    IAwaitable<StorePurchaseStatus> InitiatePurchase(Purchase purchase);

    /// <summary>Closes the store's transaction, once the payment is booked.</summary>
    void ConfirmPurchase(Purchase purchase);

    IAwaitable<IReadOnlyCollection<Purchase>> RestorePurchases(RegisterRestoreDelegate register);

    IAwaitable<IReadOnlyCollection<Purchase>> RetryPurchases(RegisterRetryDelegate register);
}

/// <summary>A store that sells through a web shop.</summary>
public interface IBrowserStoreAdapter : IStoreAdapter
{
    void OpenBrowserShop();
}
