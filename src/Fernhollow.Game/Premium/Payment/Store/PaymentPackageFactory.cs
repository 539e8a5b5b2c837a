using Fernhollow.Foundation.Payment.Packages;
using Fernhollow.Foundation.Payment.Server;
using Fernhollow.Foundation.Payment.Stores;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Premium.Payment.Store;

/// <summary>Prices packages in premium currency, as a browser build would. The desktop game does not install it.</summary>
public sealed class PaymentPackageFactory : IPaymentPackageFactory
{
    public PaymentPackage CreatePackage(
        PaymentPackageData paymentData, IStorePackageData basePackage, IStorePackageData? eventPackage, PaymentEventData? paymentEvent) =>
        new(paymentData, new FernWebStorePackageData(basePackage, paymentData), eventPackage);
}

/// <summary>A store package whose price is its own amount of premium currency.</summary>
public sealed class FernWebStorePackageData(IStorePackageData store, PaymentPackageData payment) : IStorePackageData
{
    public decimal LocalizedPrice => payment.Coins;
    public string LocalizedPriceString => $"{CurrencyHelper.SpriteTag(CurrencyIds.Premium)} {LocalizedPrice}";
    public string IsoCurrencyCode => store.IsoCurrencyCode;
    public string Identifier => store.Identifier;
    public string LocalizedName => store.LocalizedName;
    public string LocalizedDescription => store.LocalizedDescription;
}
