using Fernhollow.Foundation.Payment.Packages;
using Fernhollow.Foundation.Payment.Purchases;
using Fernhollow.Foundation.Payment.Server;

namespace Fernhollow.Foundation.Payment.Listeners;

/// <summary>Follows the purchases that the player starts.</summary>
public interface IPurchaseListener
{
    void OnPurchaseInitiated(Purchase purchase) { }

    /// <summary>The payment is booked: the moment to pay out.</summary>
    void OnPurchaseSuccess(Purchase purchase);

    void OnPurchaseFailed(Purchase purchase);

    void OnPurchaseCanceled(Purchase purchase);

    void OnPurchaseCompleted(Purchase purchase) { }
}

/// <summary>Follows the payment service's start-up.</summary>
public interface IInitializationListener
{
    void OnPaymentInitializedSuccessfully();

    void OnPaymentInitializationFailed(Exception exception);

    void OnPaymentInitializationRetry() { }
}

/// <summary>Hears the packages at start-up, and whenever a sale begins or ends.</summary>
public interface IPaymentEventListener
{
    void OnCurrentEventChanged(PaymentEventData? newEvent, IReadOnlyCollection<PaymentPackage> packages);
}

/// <summary>Hears the verdicts on bonus codes.</summary>
public interface IBonusCodeListener
{
    void OnCodeRedeemSuccess(BonusCodeResponse response);

    /// <param name="response">Null if the request failed.</param>
    void OnCodeRedeemFailure(BonusCodeResponse? response);
}

/// <summary>Can be registered, but the service does not report first payments.</summary>
public interface IFirstPaymentListener
{
    void OnFirstPayment(Purchase purchase);
}
