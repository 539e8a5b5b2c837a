using System.Globalization;
using Fernhollow.Foundation.Languages;
using Fernhollow.Foundation.Localization.Sheets;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.Localization;

public partial class LocalizationService
{
    /// <summary>A language of the translation project.</summary>
    public sealed class Language
    {
        public Language(string code)
            : this(-1, code)
        {
        }

        // The server's name for the language is not read: ours must be the English one.
        [JsonConstructor]
        public Language(int id, string code)
        {
            Id = id;
            Code = FixLanguageCode(code ?? throw new JsonSerializationException("A language has no code."));
            LanguageName = SystemLanguageExtensions.FindLanguage(Code)?.ToString() ?? CultureName(Code);
        }

        public int Id { get; }

        public string Code { get; }

        public string LanguageName { get; }

        internal SystemLanguage? AsSystemLanguage => Enum.TryParse<SystemLanguage>(LanguageName, out var language) ? language : null;

        public static string FixLanguageCode(string code) => code switch
        {
            "cz" => "cs",
            "gr" => "el",
            "se" => "sv",
            _ => code,
        };

        private static string CultureName(string code)
        {
            try
            {
                return CultureInfo.GetCultureInfo(code).EnglishName;
            }
            catch (CultureNotFoundException)
            {
                return code;
            }
        }
    }

    /// <summary>What the translation project offers.</summary>
    public sealed record ProjectMeta(IReadOnlyList<Language> Languages);

    /// <summary>One version of the project's texts.</summary>
    public sealed record VersionMeta(
        string? Id,
        string Version,
        bool Active,
        bool Released,
        [property: JsonProperty("last_translation_modification")] TranslationModification? LastTranslationModification);

    private sealed record ServerErrorResponse(string? Message);
}
