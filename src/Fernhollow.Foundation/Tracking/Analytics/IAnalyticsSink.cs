using Fernhollow.Foundation.Consent;

namespace Fernhollow.Foundation.Tracking.Analytics;

/// <summary>Whether an analytics provider can run on this device.</summary>
public enum DependencyStatus { Unavailable, Available }

/// <summary>A named text, integer or decimal number of an analytics event.</summary>
public readonly record struct EventParameter(string Name, object Value);

/// <summary>What the analytics service needs of its provider.</summary>
public interface IAnalyticsSink
{
    Task<DependencyStatus> CheckAndFixDependencies();

    void LogEvent(string name, EventParameter[] parameters);

    void SetUserId(string userId);

    void SetUserProperty(string name, string value);

    void SetConsent(IReadOnlyDictionary<ConsentType, ConsentStatus> consent);

    void SetCollectionEnabled(bool enabled);
}

/// <summary>Analytics that only write the game's own log, and only what the player allows; nothing leaves the machine.</summary>
public sealed class LocalAnalyticsSink : IAnalyticsSink
{
    private bool _mayStore;

    public Task<DependencyStatus> CheckAndFixDependencies() => Task.FromResult(DependencyStatus.Available);

    public void LogEvent(string name, EventParameter[] parameters) =>
        Store($"{name}({string.Join(", ", parameters.Select(each => FormattableString.Invariant($"{each.Name}={each.Value}")))})");

    public void SetUserId(string userId) => Store($"user {userId}");

    public void SetUserProperty(string name, string value) => Store($"{name}={value}");

    public void SetConsent(IReadOnlyDictionary<ConsentType, ConsentStatus> consent)
    {
        _mayStore = consent.GetValueOrDefault(ConsentType.ANALYTICS_STORAGE, ConsentStatus.DENIED) == ConsentStatus.GRANTED;
        Write($"consent {string.Join(", ", consent)}");
    }

    public void SetCollectionEnabled(bool enabled) => Write(enabled ? "collection on" : "collection off");

    private static void Write(string line) => Log.Info($"[Local analytics] {line}");

    private void Store(string line)
    {
        if (_mayStore)
        {
            Write(line);
        }
    }
}
