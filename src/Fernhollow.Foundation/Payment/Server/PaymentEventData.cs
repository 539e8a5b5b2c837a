/*
 * Holds one sale as the payment server's JSON describes it, with its bounds in Unix seconds and
 * the same bounds as dates.
 */
using Newtonsoft.Json;

namespace Fernhollow.Foundation.Payment.Server;

/// <summary>A sale.</summary>
public sealed class PaymentEventData
{
    [JsonProperty("start")]
    public long StartTimeStamp { get; init; }

    [JsonProperty("end")]
    public long EndTimeStamp { get; init; }

    [JsonProperty("identifier")]
    public string Identifier { get; init; } = "";

    [JsonProperty("imgpath")]
    public string? ImgPath { get; init; }

    [JsonProperty("clean_name")]
    public string? CleanName { get; init; }

    /// <summary>The changes, by the id of the usual package.</summary>
    [JsonProperty("overrides", NullValueHandling = NullValueHandling.Ignore)]
    public Dictionary<string, PackageEventOverrides> Overrides { get; init; } = [];

    /// <summary>
    /// Derived from the time stamp and kept out of the JSON. The result is in UTC: 3600 gives one
    /// hour after the epoch.
    /// </summary>
    [JsonIgnore]
    public DateTime Start => DateTime.UnixEpoch.AddSeconds(StartTimeStamp);

    [JsonIgnore]
    public DateTime End => DateTime.UnixEpoch.AddSeconds(EndTimeStamp);
}
