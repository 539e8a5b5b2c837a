namespace Fernhollow.Foundation.Languages;

/// <summary>English names of languages by their codes, also of those that are not system languages.</summary>
public static class TolvanLanguageTool
{
    private const string FallbackName = "English";
    private const int CodeLength = 2;

    // Only the first two letters of a code ever decide, so regions and scripts are not listed.
    private static readonly (string Name, string Code)[] s_languages =
    [
        ("Afrikaans", "af"), ("Albanian", "sq"), ("Arabic", "ar"), ("Armenian", "hy"), ("Azeri", "az"), ("Basque", "eu"),
        ("Belarusian", "be"), ("Bulgarian", "bg"), ("Catalan", "ca"), ("Chinese", "zh"), ("Croatian", "hr"), ("Czech", "cs"),
        ("Danish", "da"), ("Dhivehi", "di"), ("Dutch", "nl"), ("English", "en"), ("Estonian", "et"), ("Faroese", "fo"),
        ("Farsi", "fa"), ("Finnish", "fi"), ("French", "fr"), ("Galician", "gl"), ("Georgian", "ka"), ("German", "de"),
        ("Greek", "el"), ("Gujarati", "gu"), ("Hebrew", "he"), ("Hindi", "hi"), ("Hungarian", "hu"), ("Icelandic", "is"),
        ("Indonesian", "id"), ("Italian", "it"), ("Japanese", "ja"), ("Kannada", "kn"), ("Kazakh", "kk"), ("Korean", "ko"),
        ("Kyrgyz", "ky"), ("Latvian", "lv"), ("Lithuanian", "lt"), ("Macedonian", "mk"), ("Malay", "ms"), ("Marathi", "mr"),
        ("Mongolian", "mn"), ("Norwegian", "nb"), ("Norwegian", "nn"), ("Polish", "pl"), ("Portuguese", "pt"), ("Punjabi", "pa"),
        ("Romanian", "ro"), ("Russian", "ru"), ("Sanskrit", "sa"), ("Serbian", "sr"), ("Slovak", "sk"), ("Slovenian", "sl"),
        ("Spanish", "es"), ("Swahili", "sw"), ("Swedish", "sv"), ("Syriac", "sy"), ("Tamil", "ta"), ("Tatar", "tt"),
        ("Telugu", "te"), ("Thai", "th"), ("Turkish", "tr"), ("Ukrainian", "uk"), ("Urdu", "ur"), ("Uzbek", "uz"),
        ("Vietnamese", "vi"),
    ];

    public static string GetSystemLanguage() => LanguageHelper.DeviceLanguage is var language and not SystemLanguage.Unknown
        ? language.ToString()
        : GetLanguageByCode(Application.Locale.TwoLetterISOLanguageName);

    public static string GetCodeByLanguage(string name) =>
        Array.Find(s_languages, language => language.Name.Equals(name, StringComparison.OrdinalIgnoreCase)).Code?.ToUpperInvariant()
        ?? LanguageHelper.FallbackCode;

    public static string GetLanguageByCode(string code) => code.Length < CodeLength
        ? FallbackName
        : Array.Find(s_languages, language => code.StartsWith(language.Code, StringComparison.OrdinalIgnoreCase)).Name ?? FallbackName;
}
