/*
 * Simulates a store by asking in a popup how initialization and each purchase shall end.
 * Initialize turns the payment packages into fake store packages or fails, and InitiatePurchase
 * returns an awaitable that completes when the developer picks a result, which Outcome maps to a
 * status. Restores and retries complete at once with nothing, and a confirmation is only logged.
 */
using Fernhollow.Foundation.Await;
using Fernhollow.Foundation.Payment.DebugUi;
using Fernhollow.Foundation.Payment.Errors;
using Fernhollow.Foundation.Payment.Purchases;
using Fernhollow.Foundation.Payment.Server;
using Fernhollow.Foundation.Services;

namespace Fernhollow.Foundation.Payment.Stores;

/// <summary>A store for developers, who choose the outcome of every step. Its success skips the server, so the goods do not last.</summary>
public sealed class FakeStoreAdapter(PaymentService service) : IStoreAdapter
{
    private const string TransactionId = "4a96fba2-c30b-02f0-d03d-8e4c250e646b";
    /// <summary>
    /// With the $$ prefix, single braces are literal JSON and double braces insert a value, so the
    /// receipt names the same transaction id as the constant.
    /// </summary>
    private const string Receipt = $$"""{"Payload":"ThisIsFakeReceiptData","Store":"fake","TransactionID":"{{TransactionId}}"}""";

    /// <summary>
    /// Set by the choice ErrorAlways; from then on Initialize fails at once without asking.
    /// </summary>
    private bool _storeInitAlwaysError;

    public enum StoreInitResult { Success, ErrorOnce, ErrorAlways }

    public enum PurchaseResult { Success, StoreError, PaymentError, UserCanceled, DuplicatePayout }

    public string StoreName => "fake";

    public int Id => 71;

    private static FaultedAwaitable<IReadOnlyCollection<IStorePackageData>> NoConnection =>
        new(new InvalidOperationException("FAKE - Failed to connect to store"));

    public IAwaitable<IReadOnlyCollection<IStorePackageData>> Initialize(IReadOnlyCollection<PaymentPackageData> paymentItems)
    {
        return _storeInitAlwaysError
            ? NoConnection
            : EnumSelectionPopup.OpenAwaitable<StoreInitResult>("Payment Service\nTrying to connect to fake store").Then(Connect);

        IAwaitable<IReadOnlyCollection<IStorePackageData>> Connect(StoreInitResult result)
        {
            // ErrorOnce fails this call too but leaves the flag false, so that the next Initialize
            // opens the popup again.
            _storeInitAlwaysError = result == StoreInitResult.ErrorAlways;
            return result == StoreInitResult.Success
                ? new CompletedAwaitable<IReadOnlyCollection<IStorePackageData>>([.. paymentItems.Select(ToPackage)])
                : NoConnection;
        }
    }

    public IAwaitable<StorePurchaseStatus> InitiatePurchase(Purchase purchase)
    {
        var prompt = $"Payment Service\nTrying to buy {purchase.Package.StorePackage.LocalizedName} ({purchase.PurchasePackageId})!";
        var status = new SyncOneshot<StorePurchaseStatus>();
        // Outcome runs only when the choice is made, so the purchase stays unmarked and the
        // awaitable pending until then.
        EnumSelectionPopup.Open<PurchaseResult>(prompt, result => status.SetResult(Outcome(purchase, result)));
        return status;
    }

    public void ConfirmPurchase(Purchase purchase) => service.LogInfo($"Confirmed purchase of {purchase.PurchasePackageId}");

    public IAwaitable<IReadOnlyCollection<Purchase>> RestorePurchases(RegisterRestoreDelegate register) =>
        new CompletedAwaitable<IReadOnlyCollection<Purchase>>([]);

    public IAwaitable<IReadOnlyCollection<Purchase>> RetryPurchases(RegisterRetryDelegate register) =>
        new CompletedAwaitable<IReadOnlyCollection<Purchase>>([]);

    /// <summary>
    /// The last dot-separated part of the id serves as the name: "game.pack.coins" gives "coins",
    /// and an id without a dot is used whole.
    /// </summary>
    private static FakeStorePackageData ToPackage(PaymentPackageData item) =>
        new(item.PackageId, item.PackageId.Split('.')[^1], "Description", "EUR", item.PriceString, item.Price);

    private static StorePurchaseStatus Outcome(Purchase purchase, PurchaseResult result)
    {
        // The mark is set before the status is returned, so that code resumed by the success
        // already sees it.
        if (result == PurchaseResult.Success)
        {
            purchase.SkipPaymentServerValidation();
        }

        // PaymentError also reports success at the store. It differs from Success only in that the
        // purchase was not marked above, so server validation is not skipped and meets the fake
        // receipt.
        return result switch
        {
            PurchaseResult.Success or PurchaseResult.PaymentError => StorePurchaseStatus.CreateSuccess(TransactionId, Receipt),
            PurchaseResult.StoreError => StorePurchaseStatus.CreateError(new FakeStoreError()),
            PurchaseResult.UserCanceled => StorePurchaseStatus.UserCanceled,
            PurchaseResult.DuplicatePayout => StorePurchaseStatus.DuplicatePayout,
            _ => throw new ArgumentOutOfRangeException(nameof(result)),
        };
    }
}

/// <summary>The store error that a developer chose.</summary>
public sealed class FakeStoreError : IError
{
    public string ErrorCode => $"{ErrorHelper.Prefix}FAKE";
    public string DisplayError => "Fake payment error";
    public object? Source => null;
}
