/*
 * Forwards each call to the keyed method with Unit.Value, so all calls made through these
 * shortcuts on one cache reach the same entry.
 */
using System.Diagnostics.CodeAnalysis;
using Fernhollow.Foundation.Await;
using Fernhollow.Foundation.Helpers;

namespace Fernhollow.Foundation.Files.Caching;

/// <summary>Shortcuts for caches that hold one value and so need no key.</summary>
public static class UnitCacheExtensions
{
    extension<TValue>(ICache<Unit, TValue> cache)
    {
        public void Insert(TValue value, ICacheExpiration? expiration) => cache.Insert(Unit.Value, value, expiration);

        public bool TryGetCached(out TValue? value) => cache.TryGetCached(Unit.Value, out value);
    }

    extension<TValue>(IAsyncCache<Unit, TValue> cache)
    {
        public bool TryGetCachedOrPending([NotNullWhen(true)] out IAwaitable<TValue>? value) =>
            cache.TryGetCachedOrPending(Unit.Value, out value);

        public IAwaitable<TValue> GetCachedOrQueryAsync(Func<Unit, IAwaitable<(TValue, ICacheExpiration)>> query) =>
            cache.GetCachedOrQueryAsync(Unit.Value, query);

        // For queries that take no argument; the key is discarded because it carries no
        // information. The compiler tells the two overloads apart by the lambda's parameter count.
        public IAwaitable<TValue> GetCachedOrQueryAsync(Func<IAwaitable<(TValue, ICacheExpiration)>> query) =>
            cache.GetCachedOrQueryAsync(Unit.Value, _ => query());
    }
}
