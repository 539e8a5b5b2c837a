namespace Fernhollow.Foundation.Files.Caching;

/// <summary>Keeps values under keys, each with an expiry policy; changes reach the disk only on <see cref="Flush"/>.</summary>
public interface ICache<TKey, TValue>
{
    void Insert(TKey key, TValue value, ICacheExpiration? expiration);

    bool TryGetCached(TKey key, out TValue? value);

    void Remove(TKey key);

    void Clear();

    void Flush();
}
