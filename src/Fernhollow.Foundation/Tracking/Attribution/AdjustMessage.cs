/*
 * Turns player milestones into events for an attribution sink, and doubles as the form in which
 * they wait in the save text. Execute builds the event from the token and a copy of the
 * parameters, lets the subclass add its own values through ConfigureEvent, then hands it over. A
 * message holds all it needs, so it can be sent long after it was made.
 */
using System.Globalization;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.Tracking.Attribution;

/// <summary>An attribution event, in the form in which it is saved while it waits.</summary>
public class AdjustMessage
{
    /// <summary>
    /// The JSON names are the keys of the save text, so a renamed key loses its value in queues
    /// already saved. A null there is skipped, which leaves the empty default in place.
    /// </summary>
    [JsonProperty("_token", NullValueHandling = NullValueHandling.Ignore)]
    public string Token { get; init; } = "";

    [JsonProperty("_callbackParams", NullValueHandling = NullValueHandling.Ignore)]
    public Dictionary<string, string> CallbackParams { get; init; } = [];

    protected string ParamsText => $"callbackParams=[{string.Join(", ", CallbackParams.Select(pair => $"{pair.Key}={pair.Value}"))}]";

    public void Execute(IAttributionSink sink)
    {
        // The dictionary is copied, so what ConfigureEvent adds reaches this event only and the
        // message can be saved or run again unchanged.
        var happening = new AttributionEvent(Token, new(CallbackParams));
        ConfigureEvent(happening);
        sink.TrackEvent(happening);
    }

    public override string ToString() => GetType().Name;

    protected virtual void ConfigureEvent(AttributionEvent happening) { }
}

/// <summary>The player reached a level.</summary>
public sealed class AdjustLevelMessage : AdjustMessage
{
    [JsonProperty("_level")]
    public int Level { get; init; }

    public override string ToString() => $"{base.ToString()}(level={Level}) {ParamsText}";

    /// <summary>
    /// Written into the event's copy, where it replaces a shared parameter that is also called
    /// "value"; level 12 becomes "12" in every culture.
    /// </summary>
    protected override void ConfigureEvent(AttributionEvent happening) =>
        happening.CallbackParameters["value"] = Level.ToString(CultureInfo.InvariantCulture);
}

/// <summary>Something was bought for real money.</summary>
public sealed class AdjustPurchaseMessage : AdjustMessage
{
    [JsonProperty("_transactionId")]
    public string? TransactionId { get; init; }

    [JsonProperty("_price")]
    public double Price { get; init; }

    [JsonProperty("_currencyCode")]
    public string? CurrencyCode { get; init; }

    public override string ToString() => $"{base.ToString()}(transaction={TransactionId}) {ParamsText}";

    protected override void ConfigureEvent(AttributionEvent happening) =>
        (happening.Revenue, happening.Currency, happening.TransactionId) = (Price, CurrencyCode, TransactionId);
}

/// <summary>The tutorial was finished.</summary>
public sealed class AdjustTutorialCompletedMessage : AdjustMessage
{
    public override string ToString() => $"{base.ToString()} {ParamsText}";
}
