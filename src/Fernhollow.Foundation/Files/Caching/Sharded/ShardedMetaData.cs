using Newtonsoft.Json;

namespace Fernhollow.Foundation.Files.Caching.Sharded;

/// <summary>One line of a sharded cache's list; the id names the value's file.</summary>
internal sealed class ShardedMetaData<TKey>(int id, TKey key, ICacheExpiration? expiration)
{
    public int Id => id;

    public TKey Key => key;

    public ICacheExpiration? Expiration { get; set; } = expiration;

    [JsonIgnore]
    public bool IsExpired => Expiration?.IsExpired() ?? true;
}
