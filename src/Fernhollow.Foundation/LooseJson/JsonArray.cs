/*
 * Holds decoded elements and converts them on reading. The plain getters go through the element's
 * text, so an index out of range gives the empty text, zero or false.
 */
namespace Fernhollow.Foundation.LooseJson;

/// <summary>A JSON array whose getters of plain values fall back to zero, false or the empty text.</summary>
public sealed class JsonArray(params IEnumerable<object?> elements) : List<object?>(elements), IJsonResult
{
    public string GetString(int index) => Json.TextOf(this.ElementAtOrDefault(index));

    public int GetInt(int index) => Json.IntOf(GetString(index));

    public double GetDouble(int index) => Json.DoubleOf(GetString(index));

    public bool GetBool(int index) => Json.BoolOf(GetString(index));

    public JsonObject? GetObject(int index) => DecodeAgain(index)?.ToObject();

    public JsonArray? GetArray(int index) => DecodeAgain(index)?.ToArray();

    public JsonObject? ToObject() => null;

    public new JsonArray ToArray() => this;

    /// <summary>
    /// Decodes a fresh copy from the element's JSON, or from a text that holds JSON; a null element
    /// or an index out of range throws.
    /// </summary>
    private IJsonResult? DecodeAgain(int index) =>
        Json.Decode(Json.TextOf(this[index] ?? throw new InvalidOperationException($"Element {index} is null")));
}
