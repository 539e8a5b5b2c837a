namespace Fernhollow.Foundation.Payment.Billing;

/// <summary>The device's billing service. The scene holds the one that the game sells through.</summary>
public interface IPurchasingModule
{
    static IPurchasingModule Standard =>
        Scene.Find<IPurchasingModule>() ?? throw new InvalidOperationException("The scene has no billing service.");

    AppStore Store { get; }

    /// <summary>Registers the products. After the listener has its controller, it is handed the transactions that are still open.</summary>
    void Initialize(IStoreListener listener, IReadOnlyList<ProductDefinition> products);
}

/// <summary>A billing service that is ready to sell.</summary>
public interface IStoreController
{
    IReadOnlyList<Product> Products { get; }

    /// <summary>Sells a product. If a transaction for it is still open, that one is delivered again instead.</summary>
    void InitiatePurchase(string productId);

    /// <summary>Closes the product's open transaction.</summary>
    void ConfirmPendingPurchase(string productId);

    /// <summary>Delivers again what the player owns, and then tells whether that worked.</summary>
    void RestoreTransactions(Action<bool, string> done);
}

/// <summary>Hears a billing service's answers.</summary>
public interface IStoreListener
{
    void OnInitialized(IStoreController controller);

    void OnInitializeFailed(InitializationFailureReason reason, string message);

    /// <summary>A product was paid for; its transaction stays open until it is confirmed.</summary>
    void ProcessPurchase(Delivery delivery);

    void OnPurchaseFailed(PurchaseFailureDescription failure);
}
