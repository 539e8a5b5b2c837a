using Newtonsoft.Json;

namespace Fernhollow.Foundation.Tracking.Attribution;

/// <summary>What the attribution service needs of its provider.</summary>
public interface IAttributionSink
{
    string AdvertiserId { get; }

    /// <summary>Attached to every session that the provider reports.</summary>
    IDictionary<string, string> SessionCallbackParameters { get; }

    void Start(AttributionConfig config);

    void SendFirstPackages();

    void RequestAdvertisingId(Action<string> received);

    void TrackEvent(AttributionEvent happening);

    /// <summary>Says what may be shared with a partner.</summary>
    void TrackDataSharing(string partner, IReadOnlyDictionary<string, string> options);

    void CheckForNewTrackingStatus();
}

/// <summary>The app's credentials at the attribution provider.</summary>
public sealed record AdjustData(string AppToken, long AppSecret = 0, long Info1 = 0, long Info2 = 0, long Info3 = 0, long Info4 = 0)
{
    // The generated text would put the secret into any log line that mentions the settings.
    public override string ToString() => nameof(AdjustData);
}

/// <summary>How the provider is started, and where its log lines and failures go.</summary>
public sealed record AttributionConfig(
    AdjustData Credentials, string Environment, LogType LogLevel,
    Action<string> Log, Action<object> SessionFailed, Action<object> EventFailed);

/// <summary>One event as the provider takes it.</summary>
public sealed record AttributionEvent(string Token, Dictionary<string, string> CallbackParameters)
{
    public double? Revenue { get; set; }

    public string? Currency { get; set; }

    public string? TransactionId { get; set; }
}

/// <summary>Attribution that only writes the game's own log; it has no advertising ids, and nothing leaves the machine.</summary>
public sealed class LocalAttributionSink : IAttributionSink
{
    private const string NoId = "none";

    private static readonly JsonSerializerSettings s_brief = new() { NullValueHandling = NullValueHandling.Ignore };

    public string AdvertiserId => NoId;

    public IDictionary<string, string> SessionCallbackParameters { get; } = new Dictionary<string, string>();

    public void Start(AttributionConfig config) => Write("started");

    public void SendFirstPackages() => Write("session", SessionCallbackParameters);

    public void RequestAdvertisingId(Action<string> received) => received(NoId);

    public void TrackEvent(AttributionEvent happening) => Write("event", happening);

    public void TrackDataSharing(string partner, IReadOnlyDictionary<string, string> options) => Write($"sharing {partner}", options);

    // A desktop has no such permission.
    public void CheckForNewTrackingStatus() { }

    private static void Write(string what, object? details = null) =>
        Log.Info($"[Local attribution] {what}{(details is null ? "" : $" {JsonConvert.SerializeObject(details, s_brief)}")}");
}
