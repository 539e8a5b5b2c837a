/*
 * Keeps the consent answer as one JSON string under a single settings key. Write replaces the
 * whole string, while Purposes and GdprApplies parse it anew at each access through Read.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Foundation.Consent;

/// <summary>The player's answer in the device's settings. What is missing or unreadable gets the strict reading.</summary>
public static class StoredConsent
{
    public const string Key = "CMP_UserConsent";

    private const string PurposesMember = "consentmode", GdprMember = "gdprApplies";

    public static bool Exists => Application.Settings.Has(Key);

    /// <summary>
    /// The fallback denies all purposes, but only if the member is absent or unreadable; a partial
    /// dictionary is returned without the missing purposes.
    /// </summary>
    public static IReadOnlyDictionary<ConsentType, ConsentStatus> Purposes =>
        Read(answer => answer[PurposesMember]?.ToObject<Dictionary<ConsentType, ConsentStatus>>())
        ?? CreateUniformGoogleConsentDictionary(ConsentStatus.DENIED);

    /// <summary>
    /// Only a JSON false lifts the rules; an absent member, or the text "false", leaves them
    /// applying.
    /// </summary>
    public static bool GdprApplies => Read(answer => answer[GdprMember] as JValue) is not { Value: false };

    public static Dictionary<ConsentType, ConsentStatus> CreateUniformGoogleConsentDictionary(ConsentStatus status) =>
        Enum.GetValues<ConsentType>().ToDictionary(type => type, _ => status);

    public static void Write(IReadOnlyDictionary<ConsentType, ConsentStatus> purposes, bool gdprApplies)
    {
        var byName = new JObject(purposes.Select(purpose => new JProperty(purpose.Key.ToString(), purpose.Value.ToString())));
        Application.Settings.Set(Key, new JObject { [PurposesMember] = byName, [GdprMember] = gdprApplies }.ToString(Formatting.None));
    }

    private static T? Read<T>(Func<JObject, T?> pick) where T : class
    {
        try
        {
            // The "{}" default makes a missing answer yield null without an error. The pick runs
            // inside the try, so a failed conversion is caught too.
            return pick(JObject.Parse(Application.Settings.GetString(Key, "{}")));
        }
        catch (JsonException exception)
        {
            Log.Error($"The stored consent cannot be read: {exception.Message}");
            return null;
        }
    }
}
