using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Foundation.LooseJson;

/// <summary>Reads and writes JSON that has no record type, as objects, arrays, texts, longs, doubles and booleans.</summary>
public static class Json
{
    public static string Encode(object? value) => JsonConvert.SerializeObject(value);

    /// <summary>The text's value; null for a missing or malformed text.</summary>
    public static object? DecodeValue(string? json)
    {
        if (json is null)
        {
            return null;
        }

        try
        {
            using var reader = new JsonTextReader(new StringReader(json)) { DateParseHandling = DateParseHandling.None };
            return FromToken(JToken.ReadFrom(reader));
        }
        catch (JsonReaderException)
        {
            return null;
        }
    }

    public static IJsonResult? Decode(string? json) => DecodeValue(json) as IJsonResult;

    public static string? DecodeString(string? json) => DecodeValue(json) as string;

    public static double DecodeDouble(string json) => DecodeValue(json) as double? ?? throw new InvalidCastException();

    public static bool DecodeBool(string json) => DecodeValue(json) as bool? ?? throw new InvalidCastException();

    // Booleans and containers read as their JSON, so that a decoded true is true and a nested object can be decoded again.
    internal static string TextOf(object? value) =>
        value is bool or IJsonResult ? Encode(value) : Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";

    internal static int IntOf(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : 0;

    internal static double DoubleOf(string text) => double.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : 0;

    internal static bool BoolOf(string text) => text is "true" or "1";

    private static object? FromToken(JToken token) => token switch
    {
        JObject members => new JsonObject(members.Properties().ToDictionary(member => member.Name, member => FromToken(member.Value))),
        JArray elements => new JsonArray(elements.Select(FromToken)),
        _ => (token as JValue)?.Value,
    };
}
