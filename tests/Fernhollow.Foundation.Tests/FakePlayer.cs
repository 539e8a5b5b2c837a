/*
 * Answers the services' questions about user, payment, role and consent from one object with fixed
 * data and a single switch.
 */
using Fernhollow.Foundation.Consent;
using Fernhollow.Foundation.Services.PlayerData;

namespace Fernhollow.Foundation.Tests;

/// <summary>A player for the services to ask about, who has agreed to everything or nothing.</summary>
internal sealed class FakePlayer
    : IPlayerDataProvider<UserId>, IPlayerDataProvider<PaymentId>, IPlayerDataProvider<UserRole>, IConsentProvider
{
    /// <summary>
    /// Read at each question, so a test can change it midway. It decides tracking and
    /// AD_PERSONALIZATION; ANALYTICS_STORAGE stays granted either way.
    /// </summary>
    public bool Consents { get; set; } = true;

    /// <summary>
    /// The three Value properties differ only in type, so each is implemented explicitly for its
    /// interface.
    /// </summary>
    UserId IPlayerDataProvider<UserId>.Value => new("ada");

    PaymentId IPlayerDataProvider<PaymentId>.Value => new("42");

    UserRole IPlayerDataProvider<UserRole>.Value => new(7);

    public bool? HasUserAllowedToTrackNullable(SDKIdentifier identifier) => Consents;

    public IReadOnlyDictionary<ConsentType, ConsentStatus> GetGoogleConsent() => new Dictionary<ConsentType, ConsentStatus>
    {
        [ConsentType.AD_PERSONALIZATION] = Consents ? ConsentStatus.GRANTED : ConsentStatus.DENIED,
        [ConsentType.ANALYTICS_STORAGE] = ConsentStatus.GRANTED,
    };

    public bool IsEea() => true;
}
