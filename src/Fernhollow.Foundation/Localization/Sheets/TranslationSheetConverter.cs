using Newtonsoft.Json;
using Newtonsoft.Json.Converters;

namespace Fernhollow.Foundation.Localization.Sheets;

/// <summary>Reads sheets, pouring their texts into a map that ignores case.</summary>
public sealed class TranslationSheetConverter : CustomCreationConverter<TranslationSheet>
{
    // Without DateParseHandling.None, a text that looks like a date would come back reformatted.
    private static readonly JsonSerializer Serializer = new()
    {
        Converters = { new TranslationSheetConverter() },
        DateParseHandling = DateParseHandling.None,
    };

    public override TranslationSheet Create(Type objectType) => new();

    /// <exception cref="JsonException">The text is not a sheet, or an empty one.</exception>
    internal static TranslationSheet Read(TextReader text)
    {
        using var reader = new JsonTextReader(text);
        return Serializer.Deserialize<TranslationSheet>(reader) is { KeyTranslationDictionary.Count: > 0 } sheet
            ? sheet
            : throw new JsonSerializationException("The sheet has no content.");
    }
}
