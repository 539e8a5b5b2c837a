namespace Fernhollow.Foundation.LooseJson;

/// <summary>A decoded JSON container: an object or an array.</summary>
public interface IJsonResult
{
    JsonObject? ToObject();

    JsonArray? ToArray();
}
