namespace Fernhollow.Foundation.Consent.Bridges;

/// <summary>The way to whatever asks for and keeps the player's consent on this platform.</summary>
public interface IPlatformBridge
{
    /// <summary>Ends when the player has answered, or need not.</summary>
    IEnumerator<Wait> Initialize();

    /// <returns>False if nothing was opened, in which case the callback never runs.</returns>
    bool TryShowConsentPopup(Action closedCallback);

    bool? HasUserAllowedToTrackNullable(SDKIdentifier identifier);

    IReadOnlyDictionary<ConsentType, ConsentStatus> GetGoogleConsent();

    bool IsEea();
}

/// <summary>The bridge of a platform without a consent layer: it allows everything.</summary>
public sealed class NullPlatformBridge : IPlatformBridge
{
    public IEnumerator<Wait> Initialize()
    {
        yield break;
    }

    public bool TryShowConsentPopup(Action closedCallback) => false;

    public bool? HasUserAllowedToTrackNullable(SDKIdentifier identifier) => true;

    public IReadOnlyDictionary<ConsentType, ConsentStatus> GetGoogleConsent() =>
        StoredConsent.CreateUniformGoogleConsentDictionary(ConsentStatus.GRANTED);

    public bool IsEea() => true;
}
