using Fernhollow.Foundation.Languages;

namespace Fernhollow.Foundation.Localization;

/// <summary>Converts between languages and the upper-case codes that servers are told.</summary>
public static class SystemLanguageExtensions
{
    public static string GetLanguageCode(this SystemLanguage language) => language != SystemLanguage.Hindi && Enum.IsDefined(language)
        ? LanguageHelper.GetLanguageCode(language)
        : throw new ArgumentOutOfRangeException(nameof(language), language, null);

    public static SystemLanguage ParseLanguageCode(string code) =>
        FindLanguage(code) ?? throw new ArgumentOutOfRangeException(nameof(code), code, null);

    internal static SystemLanguage? FindLanguage(string code)
    {
        // The languages after Vietnamese share their code with an earlier one, or have none.
        for (var language = SystemLanguage.Afrikaans; language <= SystemLanguage.Vietnamese; language++)
        {
            if (language.GetLanguageCode().Equals(code, StringComparison.OrdinalIgnoreCase))
            {
                return language;
            }
        }

        return null;
    }
}
