/*
 * Maps the device language to a short code and returns the matching entry from a JSON array of
 * translations. English steps in twice: for a language missing from the table, and for a listed
 * language the translations lack. The table and the JSON are separate, so a new language needs an
 * entry in both, or players who use it get English.
 */
using Fernhollow.Foundation.Languages;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Foundation.AccountDeletion;

/// <summary>Picks the deletion's texts from their own translation file, by the device's language and not the game's.</summary>
public static class DeletionRequirementLanguageHelper
{
    private const string FallbackCode = "en";

    private static readonly Dictionary<SystemLanguage, string> s_supportedLanguages = new()
    {
        [SystemLanguage.Bulgarian] = "bg",
        [SystemLanguage.Danish] = "da",
        [SystemLanguage.German] = "de",
        [SystemLanguage.English] = "en",
        [SystemLanguage.Spanish] = "es",
        [SystemLanguage.French] = "fr",
        [SystemLanguage.SerboCroatian] = "hr",
        [SystemLanguage.Hungarian] = "hu",
        [SystemLanguage.Italian] = "it",
        [SystemLanguage.Dutch] = "nl",
        [SystemLanguage.Romanian] = "ro",
    };

    public static LanguageEntry Choose(string translations, SystemLanguage language)
    {
        // Array elements that are not JSON objects are skipped, while malformed JSON or a root
        // that is not an array throws.
        var entries = JArray.Parse(translations).OfType<JObject>().Select(entry => entry.ToObject<LanguageEntry>()).ToList();
        return Find(s_supportedLanguages.GetValueOrDefault(language, FallbackCode))
            ?? Find(FallbackCode)
            ?? throw new InvalidDataException($"The deletion texts have no \"{FallbackCode}\" entry.");

        // Codes must match exactly, case included, and the first of two equal ones wins.
        LanguageEntry? Find(string code) => entries.Find(entry => entry?.Langcode == code);
    }

    /// <summary>The texts in one language. The portal variants are for a game whose accounts are portal accounts.</summary>
    public sealed record LanguageEntry(
        string Langcode,
        string PopupHeaderText,
        string DefaultPopupText,
        string PortalPopupText,
        string ConfirmationText,
        string DefaultButtonText,
        string PortalButtonText,
        string DeleteButtonText,
        string DeletionSuccessfulText,
        string DeletionErrorText);
}
