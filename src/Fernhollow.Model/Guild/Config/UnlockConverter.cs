/*
 * Converts a board's unlock paths between a dictionary and a JSON array of texts, for the
 * UnlockChain of DataGuildContestMap.
 */
using System.Globalization;
using Newtonsoft.Json;

namespace Fernhollow.Model.Guild.Config;

/// <summary>Reads and writes a board's paths as texts of the form "4:1,3".</summary>
internal sealed class UnlockConverter : JsonConverter<Dictionary<int, int[]>>
{
    /// <summary>
    /// Brackets and quotes are dropped first, so "4:[1,3]" also gives key 4 with 1 and 3. A null
    /// array gives an empty dictionary; a repeated key, a missing colon or an empty number throws.
    /// </summary>
    public override Dictionary<int, int[]> ReadJson(
        JsonReader reader, Type objectType, Dictionary<int, int[]>? existingValue, bool hasExistingValue, JsonSerializer serializer) =>
        (serializer.Deserialize<string[]>(reader) ?? [])
            .Select(link => string.Concat(link.Where(c => c is not ('[' or ']' or '"'))).Split(':'))
            .ToDictionary(halves => Number(halves[0]), halves => halves[1].Split(',').Select(Number).ToArray());

    public override void WriteJson(JsonWriter writer, Dictionary<int, int[]>? value, JsonSerializer serializer) =>
        serializer.Serialize(writer, value?.Select(link => $"{link.Key}:{string.Join(',', link.Value)}"));

    private static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
