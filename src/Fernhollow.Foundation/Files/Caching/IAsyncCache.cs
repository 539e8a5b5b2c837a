using System.Diagnostics.CodeAnalysis;
using Fernhollow.Foundation.Await;

namespace Fernhollow.Foundation.Files.Caching;

/// <summary>A cache that can fill a missing value by a query, whose outcome all callers for that key share.</summary>
public interface IAsyncCache<TKey, TValue> : ICache<TKey, TValue>
{
    bool TryGetCachedOrPending(TKey key, [NotNullWhen(true)] out IAwaitable<TValue>? value);

    IAwaitable<TValue> GetCachedOrQueryAsync(TKey key, Func<TKey, IAwaitable<(TValue, ICacheExpiration)>> query);
}
