namespace Fernhollow.Foundation.Caching;

/// <summary>The index of a download cache, as it is stored in "cache.json".</summary>
public sealed class CacheWrapper
{
    public List<UrlEntityPair> CachedFiles { get; } = [];
}

/// <summary>An entry of the index under its URL.</summary>
public sealed record UrlEntityPair(CacheEntity Obj, string Key);

/// <summary>What a download cache knows of one file.</summary>
public sealed class CacheEntity
{
    /// <summary>A local date and time in the current culture; empty for never.</summary>
    public string? ExpireDate { get; set; }

    /// <summary>The SHA-256 of the file as it was written.</summary>
    public string? Hash { get; set; }

    public string? FileName { get; init; }

    public string? Url { get; init; }

    public int CreationTimestamp { get; init; }
}
