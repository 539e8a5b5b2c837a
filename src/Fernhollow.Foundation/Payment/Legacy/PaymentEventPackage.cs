using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Foundation.Payment.Legacy;

/// <summary>The kinds of promotion that the older payment road knows, spelled as the server sends them.</summary>
public enum PaymentEventType { inactive, flatrate, coinsOnTop, firstPay, loyalty }

/// <summary>A promotion of the older payment road; a plain one stands for none.</summary>
public record AbstractPaymentEventPackage
{
    public string? Event { get; init; }

    [JsonIgnore]
    public PaymentEventType Type { get; init; }

    public int Coins { get; init; }

    /// <exception cref="JsonException">The text is no object with an event.</exception>
    internal static AbstractPaymentEventPackage Parse(string body)
    {
        var json = JObject.Parse(body);
        return (json["event"] ?? throw new JsonSerializationException("The answer names no event.")).ToString() switch
        {
            nameof(PaymentEventType.flatrate) => As<FlatratePaymentPackage>(PaymentEventType.flatrate),
            nameof(PaymentEventType.firstPay) => As<FirstPayLoyaltyPaymentPackage>(PaymentEventType.firstPay),
            nameof(PaymentEventType.loyalty) => As<FirstPayLoyaltyPaymentPackage>(PaymentEventType.loyalty),
            nameof(PaymentEventType.coinsOnTop) => As<CoinsOnTopEventPackage>(PaymentEventType.coinsOnTop),
            _ => new(),
        };

        AbstractPaymentEventPackage As<T>(PaymentEventType type) where T : AbstractPaymentEventPackage =>
            (json.ToObject<T>() ?? new AbstractPaymentEventPackage()) with { Type = type };
    }
}

/// <summary>A promotion that is bought by its identifier.</summary>
public record BaseEventPaymentPackage : AbstractPaymentEventPackage
{
    public string? Identifier { get; init; }
    public int Bonus { get; init; }
    public bool IsBestPrice { get; init; }
    public bool IsProductPackage { get; init; }
}

/// <summary>Extra coins for every package from a certain size.</summary>
public sealed record CoinsOnTopEventPackage([property: JsonProperty("minCoins")] int MinimumCoins) : AbstractPaymentEventPackage;

/// <summary>Coins every day.</summary>
public sealed record FlatratePaymentPackage(int DailyCoins) : BaseEventPaymentPackage;

/// <summary>Cards for a first or a loyal payer.</summary>
public sealed record FirstPayLoyaltyPaymentPackage([property: JsonProperty("card_rewards")] List<List<int>>? RewardCards)
    : BaseEventPaymentPackage;
