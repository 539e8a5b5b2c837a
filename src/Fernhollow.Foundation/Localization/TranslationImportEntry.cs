using Newtonsoft.Json;

namespace Fernhollow.Foundation.Localization;

/// <summary>One key to create or change on the translation server.</summary>
public sealed record TranslationImportEntry(
    [property: JsonProperty("keyName")] string Key,
    [property: JsonProperty("languageId")] int LanguageId,
    [property: JsonProperty("translation")] string Translation,
    [property: JsonProperty("doNotTranslate")] bool DoNotTranslate);
