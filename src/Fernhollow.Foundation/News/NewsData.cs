using Newtonsoft.Json;

namespace Fernhollow.Foundation.News;

/// <summary>How often the news are shown.</summary>
public enum ShowFrequency { DoNotShow, OncePerDay, OncePerSession, EveryMainScene }

/// <summary>One entry of the news.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class NewsData
{
    /// <summary>Seconds since 1970.</summary>
    [JsonProperty("start")]
    public int Start { get; init; }

    /// <inheritdoc cref="Start"/>
    [JsonProperty("end")]
    public int End { get; init; }

    [JsonProperty("heading")]
    public string? HeaderText { get; init; }

    [JsonProperty("text")]
    public string? ContentText { get; init; }

    [JsonProperty("url")]
    public string? Url { get; init; }

    [JsonProperty("url_text")]
    public string? UrlText { get; init; }

    [JsonProperty("img_path")]
    public string? ImagePath { get; init; }

    /// <summary>The picture, once it is loaded.</summary>
    public Sprite? Sprite { get; set; }

    public DateTime StartDate => DateTime.UnixEpoch.AddSeconds(Start);

    public DateTime EndDate => DateTime.UnixEpoch.AddSeconds(End);
}

/// <summary>What the news service remembers between starts.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
internal sealed class NewsServiceSaveData
{
    /// <summary>The cache name of each picture's address.</summary>
    public List<KeyValuePair<string, string>> NewsImageHashes { get; init; } = [];

    /// <summary>When each cache name expires, in UTC.</summary>
    public List<KeyValuePair<DateTime, string>> NewsImageExpirationDate { get; init; } = [];

    /// <summary>The device's date on which the news were last handled.</summary>
    public DateTime LastTimeOpened { get; set; }
}
