using System.Globalization;
using static Fernhollow.Foundation.Languages.SystemLanguage;

namespace Fernhollow.Foundation.Languages;

/// <summary>Two-letter codes and default cultures of the system languages.</summary>
public static class LanguageHelper
{
    internal const string FallbackCode = "EN";

    // Of the languages that share a code, the first is the one that the code stands for.
    private static readonly OrderedDictionary<SystemLanguage, string> s_codes = new()
    {
        { Afrikaans, "AF" }, { Arabic, "AR" }, { Basque, "EU" }, { Belarusian, "BY" }, { Bulgarian, "BG" }, { Catalan, "CA" },
        { Chinese, "ZH" }, { Czech, "CS" }, { Danish, "DA" }, { Dutch, "NL" }, { English, "EN" }, { Estonian, "ET" },
        { Faroese, "FO" }, { Finnish, "FI" }, { French, "FR" }, { German, "DE" }, { Greek, "EL" }, { Hebrew, "IW" },
        { Hungarian, "HU" }, { Icelandic, "IS" }, { Indonesian, "IN" }, { Italian, "IT" }, { Japanese, "JA" }, { Korean, "KO" },
        { Latvian, "LV" }, { Lithuanian, "LT" }, { Norwegian, "NO" }, { Polish, "PL" }, { Portuguese, "PT" }, { Romanian, "RO" },
        { Russian, "RU" }, { SerboCroatian, "HR" }, { Slovak, "SK" }, { Slovenian, "SL" }, { Spanish, "ES" }, { Swedish, "SV" },
        { Thai, "TH" }, { Turkish, "TR" }, { Ukrainian, "UK" }, { Unknown, "EN" }, { Vietnamese, "VI" },
        { ChineseSimplified, "ZH" }, { ChineseTraditional, "ZH" },
    };

    private static readonly Dictionary<string, string> s_storeCodes = new()
    {
        { "arabic", "AR" }, { "bulgarian", "BG" }, { "schinese", "ZH" }, { "tchinese", "ZH" }, { "czech", "CS" }, { "danish", "DA" },
        { "dutch", "NL" }, { "english", "EN" }, { "finnish", "FI" }, { "french", "FR" }, { "german", "DE" }, { "greek", "EL" },
        { "hungarian", "HU" }, { "italian", "IT" }, { "japanese", "JA" }, { "koreana", "KO" }, { "norwegian", "NO" }, { "polish", "PL" },
        { "portuguese", "PT" }, { "romanian", "RO" }, { "russian", "RU" }, { "spanish", "ES" }, { "swedish", "SV" }, { "thai", "TH" },
        { "turkish", "TR" }, { "ukrainian", "UK" },
    };

    private static CultureInfo? s_defaultCulture;

    /// <summary>The language of the user's locale; English when the machine names none.</summary>
    public static SystemLanguage DeviceLanguage => Application.Locale.TwoLetterISOLanguageName switch
    {
        "iv" or "c" => English,
        "be" => Belarusian,
        "he" => Hebrew,
        "hi" => Hindi,
        "id" => Indonesian,
        "nb" or "nn" => Norwegian,
        "sr" or "bs" => SerboCroatian,
        var code => Find(code) ?? Unknown,
    };

    public static string GetLanguageCode(SystemLanguage language) => s_codes.TryGetValue(language, out var code) ? code : FallbackCode;

    public static string GetSteamLanguageCode(string name) => s_storeCodes.GetValueOrDefault(name, FallbackCode);

    public static IReadOnlyList<SystemLanguage> GetAvailableLanguages() => s_codes.Keys;

    public static IReadOnlyList<string> GetAvailableLanguageCodes() => s_codes.Values;

    public static SystemLanguage GetSystemLanguageForCode(string code) => Find(code) ?? English;

    /// <summary>
    /// The device's own culture if it has that language, else any that does, or the invariant one. The first that is found is kept for
    /// every later call.
    /// </summary>
    public static CultureInfo GetDefaultCultureInfo(SystemLanguage language)
    {
        s_defaultCulture ??= CultureInfo.GetCultures(CultureTypes.AllCultures).Prepend(Application.Locale)
            .FirstOrDefault(culture => !culture.IsNeutralCulture && culture.EnglishName.Contains(language.ToString()));
        return s_defaultCulture ?? CultureInfo.InvariantCulture;
    }

    private static SystemLanguage? Find(string code) => s_codes
        .Where(entry => entry.Value.Equals(code, StringComparison.OrdinalIgnoreCase))
        .Select(entry => (SystemLanguage?)entry.Key)
        .FirstOrDefault();
}
