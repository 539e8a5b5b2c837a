/*
 * Holds one entry in _entry, which is null when the cache is empty, Stored when it has a value and
 * Querying while a query runs. The constructor loads an unexpired entry from disk, and later calls
 * work in memory until Flush. Every change goes through Replace, which returns the promise it
 * displaced; the caller must then complete, fail or cancel it, or its waiters would hang. Nothing
 * here takes a lock, so calls must not overlap on several threads.
 */
using System.Diagnostics.CodeAnalysis;
using Fernhollow.Foundation.Await;
using Fernhollow.Foundation.Files.Caching.Serializers;

namespace Fernhollow.Foundation.Files.Caching.Single;

/// <summary>A cache of at most one entry, stored as the files "meta" and "value"; expiry is tested only when they are loaded.</summary>
public sealed class SingleValueCache<TKey, TValue> : IAsyncCache<TKey, TValue>
{
    private const string MetaFile = "meta";
    private const string ValueFile = "value";
    private const string CancelledByNewKey = "SingleValueCache cancelled operation on new key";

    private readonly IDirectory _baseDirectory;
    private readonly IEqualityComparer<TKey> _keyComparer;
    private readonly ISerializer<TValue> _valueSerializer;
    private readonly ISerializer<(TKey, ICacheExpiration?)> _metaSerializer;
    private Entry? _entry;

    public SingleValueCache(IDirectory baseDirectory)
        : this(baseDirectory, new ObjectJsonSerializer<TValue>())
    {
    }

    public SingleValueCache(IDirectory baseDirectory, ISerializer<TValue> valueSerializer)
        : this(baseDirectory, EqualityComparer<TKey>.Default, valueSerializer, new ObjectJsonSerializer<(TKey, ICacheExpiration?)>())
    {
    }

    public SingleValueCache(
        IDirectory baseDirectory,
        IEqualityComparer<TKey> keyComparer,
        ISerializer<TValue> valueSerializer,
        ISerializer<(TKey, ICacheExpiration?)> metaSerializer)
    {
        ArgumentNullException.ThrowIfNull(baseDirectory);
        ArgumentNullException.ThrowIfNull(valueSerializer);
        ArgumentNullException.ThrowIfNull(keyComparer);
        (_baseDirectory, _keyComparer, _valueSerializer, _metaSerializer) = (baseDirectory, keyComparer, valueSerializer, metaSerializer);

        baseDirectory.Create();
        // The value is read only once the key and an unexpired policy are known. An entry stored
        // with a null policy fails the pattern, so it lasts only as long as this object.
        if (TryLoad(MetaFile, metaSerializer, out var meta) && meta is (var key, { } expiration) && !expiration.IsExpired()
            && TryLoad(ValueFile, valueSerializer, out var value))
        {
            _entry = new Stored(key, value, expiration);
        }
    }

    public void Insert(TKey key, TValue value, ICacheExpiration? expiration)
    {
        // Compared before Replace, which overwrites the entry that IsKey looks at.
        var isSameKey = IsKey(key);
        var displaced = Replace(new Stored(key, value, expiration));
        if (isSameKey)
        {
            // Waiters for the same key get the inserted value, and the outcome of their own query
            // is ignored when it arrives.
            displaced?.Complete(value);
        }
        else
        {
            displaced?.Cancel(CancelledByNewKey);
        }
    }

    /// <summary>Also answers true, with no value, while the key's query is under way.</summary>
    public bool TryGetCached(TKey key, out TValue? value)
    {
        var isKey = IsKey(key);
        value = isKey && _entry is Stored stored ? stored.Value : default;
        return isKey;
    }

    public void Remove(TKey key)
    {
        if (IsKey(key))
        {
            Clear();
        }
    }

    /// <summary>
    /// Changes memory only; the files go at the next Flush, if the cache is still empty by then.
    /// </summary>
    public void Clear() => Replace(null)?.Cancel("SingleValueCache cancelled operation on a removed key");

    public void Flush()
    {
        switch (_entry)
        {
            // An empty cache is stored as no directory at all, so nothing old can be loaded next
            // time.
            case null when _baseDirectory.Exists:
                _baseDirectory.Delete(recursive: true);
                break;
            case null:
                break;
            // Expiry is not tested here: an expired value is still written, and the constructor
            // turns it down on the next load.
            case Stored stored:
                // The key is gone until the value is there, so that an interrupted flush never leaves another entry's value under it.
                Log.Guard(_baseDirectory.GetFile(MetaFile), static meta => meta.Delete());
                if (TryFlush(ValueFile, stored.Value, _valueSerializer))
                {
                    // Written only after the value succeeded. If the value fails there is no
                    // "meta", and the next load finds an empty cache.
                    TryFlush(MetaFile, (stored.Key, stored.Expiration), _metaSerializer);
                }

                break;
            default:
                // The files stay as the last Flush left them while a query is running.
                Log.Error("Attempted to flush cache while value was still pending");
                break;
        }
    }

    public bool TryGetCachedOrPending(TKey key, [NotNullWhen(true)] out IAwaitable<TValue>? value)
    {
        value = (IsKey(key) ? _entry : null) switch
        {
            Stored stored => new CompletedAwaitable<TValue>(stored.Value),
            Querying querying => querying.Pending.Result,
            _ => null,
        };
        return value is not null;
    }

    public IAwaitable<TValue> GetCachedOrQueryAsync(TKey key, Func<TKey, IAwaitable<(TValue, ICacheExpiration)>> query)
    {
        if (TryGetCachedOrPending(key, out var known))
        {
            return known;
        }

        // Runs before anything is replaced, so if the query function throws, the present entry and
        // its waiters stay as they were.
        var answer = query(key);
        var pending = new PendingValue<TValue>();
        Replace(new Querying(key, pending))?.Cancel(CancelledByNewKey);
        // Replacing a Querying entry also settles its promise, and Follow ignores outcomes once
        // that is done. So when either callback runs, this query's entry is still in place: Insert
        // finds the same key and completes the promise, and Replace(null) returns this promise to
        // be failed. If key B is asked for while A's query runs, A's waiters are cancelled and A's
        // late result cannot overwrite B.
        pending.Follow(answer, (value, expiration) => Insert(key, value, expiration), failure => Replace(null)?.Fail(failure));
        return pending.Result;
    }

    private bool IsKey(TKey key) => _entry is not null && _keyComparer.Equals(_entry.Key, key);

    /// <summary>Answers the waiters of the old entry. They are settled after the change, since they may call back into the cache.</summary>
    private PendingValue<TValue>? Replace(Entry? entry)
    {
        var displaced = (_entry as Querying)?.Pending;
        _entry = entry;
        return displaced;
    }

    private bool TryLoad<T>(string name, ISerializer<T> serializer, [MaybeNullWhen(false)] out T value)
    {
        try
        {
            if (_baseDirectory.GetFile(name) is { Exists: true } file)
            {
                using var stream = file.OpenRead();
                // The stream is closed on the way out but still inside the try, so an error on
                // closing is also logged, and the value just read is discarded.
                value = serializer.Deserialize(stream);
                return true;
            }
        }
        catch (Exception exception)
        {
            Log.Error($"Exception occured while deserializing {name} of type {typeof(T).FullName}");
            Log.Exception(exception);
        }

        value = default;
        return false;
    }

    private bool TryFlush<T>(string name, T item, ISerializer<T> serializer)
    {
        try
        {
            // Closing happens inside the try, so data that fails only when the stream is closed
            // still makes this return false.
            using var stream = _baseDirectory.GetFile(name).OpenWriteTruncate();
            serializer.Serialize(stream, item);
        }
        catch (Exception exception)
        {
            Log.Error($"Exception occured while serializing {name} of type {typeof(T).FullName}");
            Log.Exception(exception);
            return false;
        }

        return true;
    }

    private abstract record Entry(TKey Key);

    private sealed record Stored(TKey Key, TValue Value, ICacheExpiration? Expiration) : Entry(Key);

    private sealed record Querying(TKey Key, PendingValue<TValue> Pending) : Entry(Key);
}
