using Fernhollow.Foundation.Payment.Billing;
using Fernhollow.Foundation.Payment.Legacy;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.Payment.Server;

/// <summary>What the payment server knows of the player, and the version of its packages and sales.</summary>
public sealed record PaymentMetaData(
    [property: JsonProperty("cache")] string CacheHash,
    [property: JsonProperty("is_pay_user")] bool IsPayUser,
    [property: JsonProperty("is_test_user")] bool IsTestUser,
    [property: JsonProperty("tolly_is_watching")] bool IsOffice);

/// <summary>A package that is sold for money.</summary>
/// <param name="Coins">All of its premium currency: the base amount and the bonus.</param>
public sealed record PaymentPackageData(
    [property: JsonProperty("preis")] decimal Price,
    [property: JsonProperty("preis_string")] string PriceString,
    [property: JsonProperty("tier")] string Tier,
    [property: JsonProperty("package_name")] string PackageId,
    [property: JsonProperty("base")] int BaseCoins,
    [property: JsonProperty("bonus")] int Coins,
    [property: JsonProperty("type")] ProductType Type)
{
    /// <summary>The package as a sale changes it.</summary>
    public PaymentPackageData With(PackageEventOverrides sale) =>
        this with { Price = sale.Price ?? Price, PriceString = sale.PriceString ?? PriceString, Coins = sale.Bonus ?? Coins };

    public PaymentItem ToPaymentItem() => new() { Value = BaseCoins, BonusValue = Coins, Tier = Tier, PackageId = PackageId, Type = Type };
}

/// <summary>What a sale changes about one package.</summary>
/// <param name="PackageName">The store product that is sold in place of the usual one.</param>
public sealed record PackageEventOverrides(
    [property: JsonProperty("bonus")] int? Bonus = null,
    [property: JsonProperty("package_name")] string? PackageName = null,
    [property: JsonProperty("preis")] decimal? Price = null,
    [property: JsonProperty("preis_string")] string? PriceString = null);

/// <summary>The verdict on a bonus code.</summary>
public sealed record BonusCodeResponse(bool Result, string? Message, [property: JsonProperty("Error Code")] string? ErrorCode);
