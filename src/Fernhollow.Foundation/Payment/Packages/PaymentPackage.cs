using Fernhollow.Foundation.Payment.Legacy;
using Fernhollow.Foundation.Payment.Server;
using Fernhollow.Foundation.Payment.Stores;

namespace Fernhollow.Foundation.Payment.Packages;

/// <summary>A package on sale now: the payment server's data, with any sale merged in, and the store's product for it.</summary>
public class PaymentPackage(PaymentPackageData paymentItem, IStorePackageData basePackage, IStorePackageData? eventPackage = null)
{
    public PaymentPackageData PaymentItem => paymentItem;
    public IStorePackageData StorePackage => eventPackage ?? basePackage;

    /// <summary>The game's key for the package, which no sale changes.</summary>
    public string Identifier => paymentItem.PackageId;

    /// <summary>The product that the store sells for it now.</summary>
    public string PurchasePackageId => StorePackage.Identifier;

    public bool HasEvent => eventPackage is not null;
    public decimal Price => StorePackage.LocalizedPrice;
    public string PriceString => StorePackage.LocalizedPriceString;
    public decimal BasePrice => basePackage.LocalizedPrice;
    public string BasePriceString => basePackage.LocalizedPriceString;

    /// <summary>The extra coins as a share: 0.5 is half as many again.</summary>
    public float BonusPercent => paymentItem.BaseCoins == 0 ? 0 : (float)paymentItem.Coins / paymentItem.BaseCoins - 1;

    /// <summary>The share that is taken off the price.</summary>
    public float DiscountPercent => BasePrice == 0 ? 0 : 1 - (float)(Price / BasePrice);

    public PaymentStorePackageDefinition ToDefinition() =>
        new(
            PurchasePackageId, Price, PriceString,
            StorePackage.LocalizedName, StorePackage.LocalizedDescription, StorePackage.IsoCurrencyCode);
}
