/*
 * Extends a dictionary with accessors that read through the indexer, so a missing key throws. The
 * casts demand the exact container type, while the Convert calls translate between plain types.
 */
using System.Globalization;

namespace Fernhollow.Foundation.LooseJson;

/// <summary>A table of values with strict accessors: a missing key or a value of the wrong kind is an error.</summary>
public sealed class JsonTable : Dictionary<string, object?>
{
    public JsonTable? GetSubtable(string identifier) => (JsonTable?)this[identifier];

    public JsonArray? ToArray(string identifier) => (JsonArray?)this[identifier];

    public bool IsArray(string identifier) => this[identifier] is JsonArray;

    public bool IsTable(string identifier) => this[identifier] is JsonTable;

    /// <summary>
    /// A null value gives 0, 2.5 rounds to the even 2, and a number beyond the range of int throws.
    /// </summary>
    public int ToInt(string identifier) => Convert.ToInt32(this[identifier], CultureInfo.InvariantCulture);

    public double ToDouble(string identifier) => Convert.ToDouble(this[identifier], CultureInfo.InvariantCulture);

    public bool ToBoolean(string identifier) => Convert.ToBoolean(this[identifier], CultureInfo.InvariantCulture);

    public string ToString(string identifier) => Convert.ToString(this[identifier], CultureInfo.InvariantCulture) ?? "";

    /// <summary>
    /// An int is written as a double, so 5 becomes 5.0; null, long, double, arrays and nested
    /// tables give the empty text.
    /// </summary>
    public string ToJson(string identifier) => this[identifier] switch
    {
        JsonObject or string or bool => Json.Encode(this[identifier]),
        int number => Json.Encode((double)number),
        _ => "",
    };

    public string ToJson() => Json.Encode(this);
}
