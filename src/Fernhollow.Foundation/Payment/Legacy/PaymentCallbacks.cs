namespace Fernhollow.Foundation.Payment.Legacy;

/// <summary>Hears that a step of the older payment road has happened.</summary>
public delegate void PaymentCallback();

/// <summary>Hears what went wrong.</summary>
public delegate void PaymentErrorCallback(string msg);

/// <summary>Hears of a product that was bought or restored.</summary>
public delegate void PaymentPurchaseCallback(PaymentStorePackageDefinition definition);

/// <summary>Hears of the running promotion.</summary>
public delegate void PaymentEventCallback(AbstractPaymentEventPackage package);
