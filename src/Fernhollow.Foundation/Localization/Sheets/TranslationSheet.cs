using Newtonsoft.Json;

namespace Fernhollow.Foundation.Localization.Sheets;

/// <summary>The texts of one language.</summary>
public class TranslationSheet
{
    /// <summary>Key to text; keys ignore case.</summary>
    [JsonProperty("content")]
    public Dictionary<string, string> KeyTranslationDictionary { get; set; } = new(StringComparer.OrdinalIgnoreCase);

    [JsonProperty("meta")]
    public TranslationMetaData? MetaData { get; set; }

    [JsonProperty("language")]
    public string? LanguageCode { get; set; }
}

/// <summary>When a sheet's texts were last changed.</summary>
public sealed record TranslationMetaData([property: JsonProperty("last_modified")] TranslationModification? LastModified);

/// <summary>A point in time as the translation server writes it.</summary>
public sealed record TranslationModification(
    [property: JsonProperty("date")] string? Date,
    [property: JsonProperty("timezone")] string? Timezone,
    [property: JsonProperty("timezone_type")] int TimezoneType);
