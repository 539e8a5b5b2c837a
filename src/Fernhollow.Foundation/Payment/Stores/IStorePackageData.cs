using Fernhollow.Foundation.Payment.Billing;
using Fernhollow.Foundation.Payment.Server;

namespace Fernhollow.Foundation.Payment.Stores;

/// <summary>A store's view of one package.</summary>
public interface IStorePackageData
{
    decimal LocalizedPrice { get; }
    string IsoCurrencyCode { get; }
    string Identifier { get; }
    string LocalizedPriceString { get; }
    string LocalizedName { get; }
    string LocalizedDescription { get; }
}

/// <summary>A package of the billing service.</summary>
public sealed record BillingStoreData(Product Product) : IStorePackageData
{
    public decimal LocalizedPrice => Product.Price;
    public string IsoCurrencyCode => Product.IsoCurrencyCode;
    public string Identifier => Product.Id;
    public string LocalizedPriceString => Product.PriceString;
    public string LocalizedName => Product.Title;
    public string LocalizedDescription => Product.Description;
}

/// <summary>A package of the developers' store.</summary>
public sealed record FakeStorePackageData(
    string Identifier, string LocalizedName, string LocalizedDescription,
    string IsoCurrencyCode, string LocalizedPriceString, decimal LocalizedPrice) : IStorePackageData;

/// <summary>A package of a browser build, which has only the payment server's data.</summary>
public sealed record WebGlStoreData(
    decimal LocalizedPrice, string IsoCurrencyCode, string Identifier,
    string LocalizedPriceString, string LocalizedName, string LocalizedDescription) : IStorePackageData
{
    public static WebGlStoreData FromReal(PaymentPackageData package) =>
        new(package.Price, "TOD", package.PackageId, package.PriceString, $"NAME={package.PackageId}", $"DESC={package.PackageId}");
}
