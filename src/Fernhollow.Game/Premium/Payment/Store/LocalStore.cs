using Fernhollow.Foundation.Payment.Billing;
using Fernhollow.Foundation.Payment.Purchases;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Payment.Store;

/// <summary>Stands in for an app store. It charges nothing, but issues receipts and keeps each on disk until it is confirmed.</summary>
public sealed class LocalStore : Component, IPurchasingModule, IStoreController
{
    private const string Currency = "EUR";

    private IStoreListener? _listener;

    public AppStore Store => AppStore.fake;

    public IReadOnlyList<Product> Products { get; private set; } = [];

    /// <summary>The present account's transactions that are paid for and not yet confirmed.</summary>
    public static IReadOnlyList<StoreReceipt> OpenTransactions
    {
        get => Wire.Read<StoreReceipt[]>(Application.ProtectedStorage.GetString(StorageKey, "[]"));
        private set => Application.ProtectedStorage.Set(StorageKey, Wire.Write(value));
    }

    private static string Account => GameManager.User.PaymentUserId;

    /// <summary>The tent that leaves with a purchase.</summary>
    public static TentPlace? TentOf(Purchase purchase) => Wire.Read<StoreReceipt>(purchase.Receipt ?? "{}").Tent;

    private static string Key => StoreReceipt.KeyFor(GameSettings.Current.StoreKey, Credentials.Passphrase);

    // By the player's id, since account numbers start over with every server.
    private static string StorageKey => $"LocalStore_{GameManager.User.Id}";

    public void Initialize(IStoreListener listener, IReadOnlyList<ProductDefinition> products)
    {
        _listener = listener;
        Products =
            [.. products.Select(product => new Product(product, product.ListPrice, product.ListPriceString, Currency, product.Id, ""))];
        listener.OnInitialized(this);
        DeliverOpenTransactions();
    }

    public void InitiatePurchase(string productId) => StartRoutine(Sell(productId));

    public void ConfirmPendingPurchase(string productId) =>
        OpenTransactions = [.. OpenTransactions.Where(open => open.ProductId != productId)];

    // Everything that this store sells is used up, so only what is still open can be restored.
    public void RestoreTransactions(Action<bool, string> done)
    {
        DeliverOpenTransactions();
        done(true, "");
    }

    private static StoreReceipt? OpenTransaction(string productId) => OpenTransactions.FirstOrDefault(open => open.ProductId == productId);

    private static void Charge(Product product)
    {
        var transaction = Guid.NewGuid().ToString("N");
        var now = new DateTimeOffset(FernDateTime.UtcNow).ToUnixTimeSeconds();
        var tent = PaymentManager.Instance.OrderedTent;
        OpenTransactions = [.. OpenTransactions, StoreReceipt.Issue(transaction, product.Id, Account, now, Key, tent)];
    }

    private IEnumerator<Wait> Sell(string productId)
    {
        // As from any store, the answer never comes inside the call.
        yield return Wait.Frame;
        if (Products.FirstOrDefault(listed => listed.Id == productId) is not { } product)
        {
            _listener?.OnPurchaseFailed(new(productId, PurchaseFailureReason.ProductUnavailable, "LocalStore_Unavailable".Translate()));
            yield break;
        }

        if (OpenTransaction(productId) is null
            && GameManager.OpenPopup<UILocalStore>(new LocalStorePopupData(product, () => Charge(product))) is UILocalStore dialog)
        {
            yield return Wait.Until(() => !dialog.ActiveInScene);
        }

        if (OpenTransaction(productId) is { } receipt)
        {
            Deliver(receipt);
        }
        else
        {
            _listener?.OnPurchaseFailed(new(productId, PurchaseFailureReason.UserCancelled));
        }
    }

    private void DeliverOpenTransactions()
    {
        foreach (var receipt in OpenTransactions)
        {
            Deliver(receipt);
        }
    }

    private void Deliver(StoreReceipt receipt)
    {
        if (Products.FirstOrDefault(listed => listed.Id == receipt.ProductId) is { } product)
        {
            // Signed anew, since the device may have been given another passphrase while the transaction was open.
            _listener?.ProcessPurchase(new Delivery(product, receipt.TransactionId, Wire.Write(receipt.SignedWith(Key))));
        }
    }
}
