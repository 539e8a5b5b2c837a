using Fernhollow.Foundation.Payment.Billing;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.Payment.Legacy;

/// <summary>A package as the older interface describes it.</summary>
public sealed record PaymentItem
{
    [JsonProperty("base")]
    public int Value { get; init; }

    /// <summary>The amount with its bonus.</summary>
    [JsonProperty("bonus")]
    public int BonusValue { get; init; }

    [JsonProperty("tier")]
    public string? Tier { get; init; }

    [JsonProperty("packageName")]
    public string PackageId { get; init; } = "";

    public bool IsBonusOffer { get; init; }
    public bool IsBestPrice { get; init; }
    public ProductType Type { get; init; }
    public List<int> BonusItems { get; init; } = [];
    public int IngameCurrency { get; init; }

    public int DiscountValue => BonusValue - Value;

    /// <summary>The bonus in percent.</summary>
    public int Discount => Value == 0 ? 0 : (int)MathF.Round(((float)BonusValue / Value - 1) * 100);
}

/// <summary>A store product as the player sees it, or the result of buying one.</summary>
public sealed record PaymentStorePackageDefinition(
    string Identifier, decimal LocalizedPrice, string? LocalizedPriceString,
    string? LocalizedName, string? LocalizedDescription, string? IsoCurrencyCode)
{
    public PaymentStorePackageDefinition(string identifier, string transactionId) : this(identifier, 0, null, null, null, null) =>
        TransactionID = transactionId;

    public string? TransactionID { get; }
}

/// <summary>Who buys, in which game and from which store.</summary>
public sealed record PaymentPayload(int GameId, string UserId, string Store);
