using Fernhollow.Foundation.Services;

namespace Fernhollow.Foundation.Consent;

/// <summary>A service whose tracking depends on the player's consent.</summary>
public interface IConsentService : IService
{
    GroupIdentifier Group { get; }

    SDKIdentifier Identifier { get; }

    /// <summary>Applies the present consent to the service's outside party.</summary>
    void OnConsentChanged();
}

/// <summary>The service that knows what the player has agreed to.</summary>
public interface IConsentProvider : IService
{
    /// <summary>Null while the player has not answered.</summary>
    bool? HasUserAllowedToTrackNullable(SDKIdentifier identifier);

    bool HasUserAllowedToTrack(SDKIdentifier identifier) => HasUserAllowedToTrackNullable(identifier) ?? false;

    IReadOnlyDictionary<ConsentType, ConsentStatus> GetGoogleConsent();

    /// <summary>Whether the European data-protection rules apply to the player.</summary>
    bool IsEea();
}

/// <summary>The kinds of tracking.</summary>
public enum GroupIdentifier { Analytics, Ads }

/// <summary>The outside parties that a player may agree to; the numbers are stored.</summary>
public enum SDKIdentifier { Adjust, EngineAds, EngineAnalytics, GooglePlayGamesSDK, GoogleFirebase, GoogleAdmob, IronSource }

/// <summary>The purposes of the consent mode, spelt as they are stored.</summary>
public enum ConsentType { ANALYTICS_STORAGE, AD_STORAGE, AD_USER_DATA, AD_PERSONALIZATION }

/// <summary>The player's answer for one purpose.</summary>
public enum ConsentStatus { GRANTED, DENIED }
