/*
 * Answers lookups with a miss and ignores changes, so code that expects a cache can run without
 * one.
 */
using System.Diagnostics.CodeAnalysis;
using Fernhollow.Foundation.Await;

namespace Fernhollow.Foundation.Files.Caching;

/// <summary>A cache that keeps nothing, so that every request runs its query.</summary>
public sealed class NullCache<TKey, TValue> : IAsyncCache<TKey, TValue>
{
    public void Insert(TKey key, TValue value, ICacheExpiration? expiration)
    {
    }

    public bool TryGetCached(TKey key, out TValue? value)
    {
        value = default;
        return false;
    }

    public void Remove(TKey key)
    {
    }

    public void Clear()
    {
    }

    public void Flush()
    {
    }

    public bool TryGetCachedOrPending(TKey key, [NotNullWhen(true)] out IAwaitable<TValue>? value)
    {
        value = null;
        return false;
    }

    /// <summary>
    /// Two calls for one key run the query twice, since no promise is shared. The policy in Item2
    /// is dropped, as nothing is kept that could expire.
    /// </summary>
    public IAwaitable<TValue> GetCachedOrQueryAsync(TKey key, Func<TKey, IAwaitable<(TValue, ICacheExpiration)>> query) =>
        query(key).Select(result => result.Item1);
}
