using Newtonsoft.Json;

namespace Fernhollow.Model.Core.Config;

/// <summary>Which configuration the server has published, and when.</summary>
public sealed record ConfigStamp(
    [property: JsonProperty("version")] int Version,
    [property: JsonProperty("lastUpdated")] DateTime LastUpdated)
{
    public bool IsNewerThan(ConfigStamp other) => Version > other.Version || LastUpdated > other.LastUpdated;
}
