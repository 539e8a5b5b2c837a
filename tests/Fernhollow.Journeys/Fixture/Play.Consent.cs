using Fernhollow.Foundation.Consent;

namespace Fernhollow.Journeys.Fixture;

// The consent dialog, which would hold every first start.
public sealed partial class Play
{
    /// <summary>True for a journey that answers the consent dialog itself.</summary>
    public bool AsksForConsent { get; set; }

    private void AnswerConsentAhead()
    {
        if (!AsksForConsent && !StoredConsent.Exists)
        {
            StoredConsent.Write(StoredConsent.CreateUniformGoogleConsentDictionary(ConsentStatus.GRANTED), gdprApplies: true);
        }
    }
}
