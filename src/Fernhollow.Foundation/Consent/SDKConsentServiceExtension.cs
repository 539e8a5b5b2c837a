using Fernhollow.Foundation.Services;

namespace Fernhollow.Foundation.Consent;

/// <summary>Lets a service ask what the player has agreed to; while nobody can tell, that is nothing.</summary>
public static class SDKConsentServiceExtension
{
    private static IConsentProvider? Provider => ServiceManager.Find<IConsentProvider>();

    extension(IConsentService service)
    {
        public bool HasConsent() => Provider?.HasUserAllowedToTrack(service.Identifier) ?? false;

        public bool? HasConsentNullable() => Provider?.HasUserAllowedToTrackNullable(service.Identifier);

        public IReadOnlyDictionary<ConsentType, ConsentStatus> GetGoogleConsent() =>
            Provider?.GetGoogleConsent() ?? StoredConsent.CreateUniformGoogleConsentDictionary(ConsentStatus.DENIED);

        public bool IsEea() => Provider?.IsEea() ?? true;
    }
}
