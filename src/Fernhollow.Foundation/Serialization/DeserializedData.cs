/*
 * Joins a service's JSON and the release that wrote it into one text, and takes such a text apart
 * again. The header is JSON of its own between two markers, so the version can be read without
 * touching the service's JSON.
 */
using Fernhollow.Foundation.Extensions;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.Serialization;

/// <summary>The content of a save file: a service's JSON behind a header that names the release that wrote it.</summary>
internal sealed record DeserializedData(string Json, Version Version)
{
    private const string HeaderEscapeSymbolStart = "|/-";
    private const string HeaderEscapeSymbolEnd = "-/|";

    private static readonly JsonSerializerSettings s_headerSettings = new()
    {
        NullValueHandling = NullValueHandling.Ignore,
        PreserveReferencesHandling = PreserveReferencesHandling.Objects,
    };

    /// <summary>Null when the header is damaged.</summary>
    public static DeserializedData? Parse(string text)
    {
        if (!text.TrySplitOnceAt(HeaderEscapeSymbolEnd, out var split))
        {
            return null;
        }

        try
        {
            var header = JsonConvert.DeserializeObject<SaveGameHeader>(split.Before.Replace(HeaderEscapeSymbolStart, ""), s_headerSettings);
            // A header without a version, or with one that does not parse, counts as damaged, just
            // like a missing end marker or malformed JSON.
            return Version.TryParse(header?.Version, out var version) ? new DeserializedData(split.After, version) : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public string ToFileText()
    {
        // Version 1.4 with the JSON {} gives |/-{"$id":"1","Version":"1.4"}-/|{}, the $id coming
        // from the reference handling.
        var header = JsonConvert.SerializeObject(new SaveGameHeader { Version = Version.ToString() }, s_headerSettings);
        return HeaderEscapeSymbolStart + header + HeaderEscapeSymbolEnd + Json;
    }

    private sealed class SaveGameHeader
    {
        public string? Version { get; init; }
    }
}
