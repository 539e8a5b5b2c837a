/*
 * Lets the payment service build each package on sale through a replaceable factory, with plain
 * PaymentPackage objects as the default.
 */
using Fernhollow.Foundation.Payment.Server;
using Fernhollow.Foundation.Payment.Stores;

namespace Fernhollow.Foundation.Payment.Packages;

/// <summary>Lets a game have packages of its own kind.</summary>
public interface IPaymentPackageFactory
{
    /// <summary>
    /// On null or an exception, the service logs an error and leaves this package out.
    /// </summary>
    PaymentPackage? CreatePackage(
        PaymentPackageData paymentData, IStorePackageData basePackage, IStorePackageData? eventPackage, PaymentEventData? paymentEvent);
}

/// <summary>Makes plain packages.</summary>
public sealed class DefaultPaymentPackageFactory : IPaymentPackageFactory
{
    /// <summary>
    /// The event can be ignored, since its changes are already merged into paymentData.
    /// </summary>
    public PaymentPackage CreatePackage(
        PaymentPackageData paymentData, IStorePackageData basePackage, IStorePackageData? eventPackage, PaymentEventData? paymentEvent) =>
        new(paymentData, basePackage, eventPackage);
}
