using static Fernhollow.Foundation.Languages.SystemLanguage;

namespace Fernhollow.Foundation.Languages;

/// <summary>The language codes of the web portal and of cross-promotion, some of which name a country instead.</summary>
public static class TolvanLanguageHelper
{
    private static readonly Dictionary<SystemLanguage, string> s_ownCodes = new()
    {
        { Czech, "CZ" }, { Danish, "DK" }, { Greek, "GR" }, { Korean, "KR" }, { Portuguese, "BR" }, { Swedish, "SE" }, { Vietnamese, "VN" },
    };

    private static readonly Dictionary<string, SystemLanguage> s_ownLanguages =
        s_ownCodes.ToDictionary(entry => entry.Value, entry => entry.Key, StringComparer.OrdinalIgnoreCase);

    public static IReadOnlyList<string> PortalLanguages { get; } =
        ["BG", "CZ", "DK", "DE", "GR", "ES", "FR", "HR", "IR", "IT", "HU", "NL", "PL", "RO", "RU", "SE", "TR", "EN"];

    public static string GetLanguageCode(SystemLanguage language) =>
        s_ownCodes.GetValueOrDefault(language) ?? LanguageHelper.GetLanguageCode(language);

    public static SystemLanguage GetSystemLanguageForCode(string code) =>
        s_ownLanguages.TryGetValue(code, out var language) ? language : LanguageHelper.GetSystemLanguageForCode(code);

    public static string GetSystemLanguageCode() => GetLanguageCode(LanguageHelper.DeviceLanguage);

    public static string GetValidPortalLanguageCode() =>
        PortalLanguages.FirstOrDefault(code => code == GetSystemLanguageCode(), LanguageHelper.FallbackCode);
}
