/*
 * Looks members up by the text form of the field, so 5 finds "5" and true finds "true". Plain
 * getters convert the member's text, while GetObject and GetArray hand out the stored instance
 * itself, so changes to it show in this object.
 */
namespace Fernhollow.Foundation.LooseJson;

/// <summary>A JSON object whose getters fall back to zero, false, the empty text or null.</summary>
public sealed class JsonObject : Dictionary<string, object?>, IJsonResult
{
    public JsonObject()
    {
    }

    public JsonObject(IDictionary<string, object?> members) : base(members)
    {
    }

    /// <summary>
    /// An existing member is kept and the call throws, whereas the indexer would overwrite it.
    /// </summary>
    public void SetValue(object? value, string key)
    {
        if (!TryAdd(key, value))
        {
            throw new ArgumentException("Object already contains key!");
        }
    }

    public bool Contains(object field) => ContainsKey(Json.TextOf(field));

    public string GetString(object field) => Json.TextOf(Member(field));

    /// <summary>
    /// Goes through the text, so 12 and "12" both give 12, but 3.7 gives 0.
    /// </summary>
    public int GetInt(object field) => Json.IntOf(GetString(field));

    public double GetDouble(object field) => Json.DoubleOf(GetString(field));

    public bool GetBool(object field) => Json.BoolOf(GetString(field));

    public JsonObject? GetObject(object field) => Member(field) as JsonObject;

    public JsonArray? GetArray(object field) => Member(field) as JsonArray;

    public JsonObject ToObject() => this;

    public JsonArray? ToArray() => null;

    private object? Member(object field) => this.GetValueOrDefault(Json.TextOf(field));
}
