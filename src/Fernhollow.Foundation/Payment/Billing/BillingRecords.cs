namespace Fernhollow.Foundation.Payment.Billing;

/// <summary>The stores that the payment server tells apart.</summary>
public enum AppStore { NotSpecified, GooglePlay, AmazonAppStore, UDP, MacAppStore, AppleAppStore, WinRT, fake }

/// <summary>Whether a product is used up, kept or renewed.</summary>
public enum ProductType { Consumable, NonConsumable, Subscription }

/// <summary>Why a billing service did not start.</summary>
public enum InitializationFailureReason { PurchasingUnavailable, NoProductsAvailable, AppNotKnown }

/// <summary>Why a billing service sold nothing; the numbers are part of error codes.</summary>
public enum PurchaseFailureReason
{
    PurchasingUnavailable, ExistingPurchasePending, ProductUnavailable, SignatureInvalid,
    UserCancelled, PaymentDeclined, DuplicateTransaction, Unknown,
}

/// <summary>A product to register, with the list price for a billing service that has no prices of its own.</summary>
public sealed record ProductDefinition(string Id, ProductType Type, decimal ListPrice = 0, string ListPriceString = "");

/// <summary>A product as the billing service sells it.</summary>
public sealed record Product(
    ProductDefinition Definition, decimal Price, string PriceString, string IsoCurrencyCode, string Title, string Description)
{
    public string Id => Definition.Id;

    public bool AvailableToPurchase { get; init; } = true;
}

/// <summary>A product that was paid for, with the proof.</summary>
public sealed record Delivery(Product Product, string TransactionId, string Receipt);

/// <summary>A purchase that did not happen.</summary>
public sealed record PurchaseFailureDescription(string ProductId, PurchaseFailureReason Reason, string Message = "");
