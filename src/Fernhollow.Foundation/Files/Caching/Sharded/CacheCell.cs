/*
 * Tracks one key through its states, with at most one of _value and _pending set at any time.
 * SetPending starts a shared promise, which SetValue completes and Delete hands back to be
 * cancelled or failed. Each change updates the fields before it settles the waiters, because their
 * callbacks may use this cell again.
 */
using System.Diagnostics.CodeAnalysis;
using Fernhollow.Foundation.Await;

namespace Fernhollow.Foundation.Files.Caching.Sharded;

/// <summary>What a sharded cache knows of one key in memory: nothing, a value, a query under way, or its deletion.</summary>
internal sealed class CacheCell<TKey, TValue>(ShardedMetaData<TKey> metaData)
{
    private PendingValue<TValue>? _pending;
    private CompletedAwaitable<TValue>? _value;
    private bool _isRemoved;

    public ShardedMetaData<TKey> MetaData => metaData;

    /// <summary>
    /// A missing policy counts as expired, so a new cell is "deleted" even while its first query
    /// runs; callers that clean up must look at IsPending as well.
    /// </summary>
    public bool IsDeleted => _isRemoved || metaData.IsExpired;

    public bool IsPending => _pending is not null;

    public void SetDeleted() => Delete()?.Cancel("ShardedCache cancelled operation on a removed key");

    public void SetValue(TValue value, ICacheExpiration? expiration)
    {
        var waiters = _pending;
        metaData.Expiration = expiration;
        _value = new CompletedAwaitable<TValue>(value);
        _pending = null;
        _isRemoved = false;
        waiters?.Complete(value);
    }

    public IAwaitable<TValue> SetPending(IAwaitable<(TValue, ICacheExpiration)> query)
    {
        // A promise that already has waiters is kept and follows this query too; the first outcome
        // settles it and later ones are ignored. The local variable matters, because an outcome
        // reported during Follow clears _pending before the return.
        var pending = _pending ?? new PendingValue<TValue>();
        _value = null;
        _pending = pending;
        _isRemoved = false;
        pending.Follow(query, SetValue, failure => Delete()?.Fail(failure));
        return pending.Result;
    }

    public bool TryGetValue([MaybeNullWhen(false)] out TValue value)
    {
        if (_value is { } held && !IsDeleted)
        {
            value = held.GetResult();
            return true;
        }

        value = default;
        return false;
    }

    /// <summary>An expired value is handed out too, but with the answer false.</summary>
    public bool TryGetValueOrPending([NotNullWhen(true)] out IAwaitable<TValue>? wait)
    {
        wait = _pending?.Result ?? _value;
        // A running query counts whatever the policy says, since that policy is missing or belongs
        // to an earlier value.
        return wait is not null && (IsPending || !metaData.IsExpired);
    }

    private PendingValue<TValue>? Delete()
    {
        var waiters = _pending;
        _value = null;
        _pending = null;
        _isRemoved = true;
        return waiters;
    }
}
