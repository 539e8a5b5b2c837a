/*
 * Loads the list of entries at construction and reads each value file only when its key is first
 * asked for. A lookup goes through GetCellIfCached, which tries the cells in memory, then the disk
 * list, then the value file. Insert, Remove and queries change only cells; Flush carries those
 * changes to the value files and then rewrites the list. A cell and its list entry share one
 * metadata object, so a new policy shows in both. Nothing here takes a lock, so calls must not
 * overlap on several threads.
 */
using System.Diagnostics.CodeAnalysis;
using Fernhollow.Foundation.Await;
using Fernhollow.Foundation.Files.Caching.Serializers;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.Files.Caching.Sharded;

/// <summary>A cache of many entries, listed in the file "meta"; each value has a file of its own, read when first asked for.</summary>
public sealed class ShardedCache<TKey, TValue> : IAsyncCache<TKey, TValue>
    where TKey : notnull
{
    /// <summary>
    /// Create, unlike CreateDefault, ignores the application's global JSON defaults, so these
    /// cannot alter the format of the list.
    /// </summary>
    private readonly JsonSerializer _metaSerializer = JsonSerializer.Create(CacheTypeBinder.Settings);
    private readonly Dictionary<TKey, CacheCell<TKey, TValue>> _cacheCells = [];
    /// <summary>
    /// Holds what the next Flush writes to "meta", including entries whose values were never read
    /// in this run.
    /// </summary>
    private readonly Dictionary<TKey, ShardedMetaData<TKey>> _diskMetaData = [];
    /// <summary>
    /// Ids held by listed entries and by cells not yet flushed. One is released only when its cell
    /// is dropped, so a new key cannot take over a file still in use.
    /// </summary>
    private readonly HashSet<int> _usedIds = [];
    private readonly IDirectory _baseDirectory;
    private readonly ISerializer<TValue> _valueSerializer;
    private readonly IFile _metaFile;

    public ShardedCache(IDirectory baseDirectory, ISerializer<TValue> valueSerializer)
    {
        _baseDirectory = baseDirectory;
        _valueSerializer = valueSerializer;
        baseDirectory.Create();
        _metaFile = baseDirectory.GetFile("meta");
        LoadMetadata();
    }

    public IEqualityComparer<TKey> KeyComparer => _cacheCells.Comparer;

    /// <summary>
    /// A query under way for the key is overtaken: its waiters get this value and its own result is
    /// ignored. With a null policy the value counts as expired at once.
    /// </summary>
    public void Insert(TKey key, TValue value, ICacheExpiration? expiration) => GetOrCreateCell(key).SetValue(value, expiration);

    public bool TryGetCached(TKey key, out TValue? value)
    {
        value = default;
        return GetCellIfCached(key) is { } cell && cell.TryGetValue(out value);
    }

    /// <summary>
    /// A cell is made even for a key not yet loaded, because it hides the disk entry; without it
    /// the next lookup would read the old value back from its file.
    /// </summary>
    public void Remove(TKey key) => GetOrCreateCell(key).SetDeleted();

    public void Clear()
    {
        // A query under way keeps its detached cell, so its callers still get their answer, but
        // the value is no longer found through the cache.
        _cacheCells.Clear();
        _diskMetaData.Clear();
        _usedIds.Clear();
    }

    public void Flush()
    {
        // The matches are copied to a list first, because the loop removes cells from the
        // dictionary it searches.
        foreach (var (key, cell) in _cacheCells.Where(pair => pair.Value.IsDeleted).ToList())
        {
            GetValueFile(cell.MetaData.Id).Delete();
            _diskMetaData.Remove(key);

            // A cell has no policy until its first query ends; dropping it now would lose that query's value.
            if (!cell.IsPending)
            {
                _cacheCells.Remove(key);
                _usedIds.Remove(cell.MetaData.Id);
            }
        }

        foreach (var (key, cell) in _cacheCells)
        {
            // A cell whose file could not be read has neither a value nor a query, so it falls
            // through here and keeps its list entry and file.
            if (cell.TryGetValue(out var value))
            {
                WriteValue(cell.MetaData.Id, value);
                _diskMetaData[key] = cell.MetaData;
            }
            else if (cell.IsPending)
            {
                Log.Warning("Attempted to flush while a cell had a pending value");
            }
        }

        // The list is written last. If writing a value throws, this is not reached and the
        // previous list stays on disk.
        using var writer = new StreamWriter(_metaFile.Open(AccessMode.WriteTruncate));
        _metaSerializer.Serialize(writer, _diskMetaData.Values);
    }

    public bool TryGetCachedOrPending(TKey key, [NotNullWhen(true)] out IAwaitable<TValue>? value)
    {
        value = null;
        return GetCellIfCached(key) is { } cell && cell.TryGetValueOrPending(out value);
    }

    /// <summary>
    /// The cell is created before the query function runs. If that function throws, a new cell is
    /// left empty and without a policy, and the next Flush drops it.
    /// </summary>
    public IAwaitable<TValue> GetCachedOrQueryAsync(TKey key, Func<TKey, IAwaitable<(TValue, ICacheExpiration)>> query) =>
        TryGetCachedOrPending(key, out var known) ? known : GetOrCreateCell(key).SetPending(query(key));

    private void LoadMetadata()
    {
        // Without a readable list no value file can be matched to its key, so the whole directory
        // goes. This is also the path of a cache opened for the first time.
        if (ReadMetadata() is not { } entries)
        {
            _baseDirectory.Delete(recursive: true);
            return;
        }

        foreach (var entry in entries)
        {
            if (entry.IsExpired)
            {
                GetValueFile(entry.Id).Delete();
            }
            else
            {
                _diskMetaData[entry.Key] = entry;
                _usedIds.Add(entry.Id);
            }
        }
    }

    private List<ShardedMetaData<TKey>>? ReadMetadata()
    {
        if (!_metaFile.Exists)
        {
            return null;
        }

        try
        {
            using var reader = new JsonTextReader(new StreamReader(_metaFile.Open(AccessMode.Read)));
            var entries = _metaSerializer.Deserialize<List<ShardedMetaData<TKey>>>(reader);
            // Catches null entries as well as null keys. The dictionary in LoadMetadata would
            // throw on these outside any handler; thrown here, the error makes the list count as
            // unreadable.
            return entries?.Exists(entry => entry is not { Key: not null }) == true
                ? throw new JsonSerializationException("An entry has no key.")
                : entries;
        }
        catch (Exception exception)
        {
            Log.Error($"Failed to deserialize metadata at '{_metaFile.Path}'");
            Log.Exception(exception);
            return null;
        }
    }

    /// <summary>
    /// The format gives eight hex digits for negative ids too: 26 becomes "0000001a" and -1 becomes
    /// "ffffffff". No id can therefore collide with "meta".
    /// </summary>
    private IFile GetValueFile(int id) => _baseDirectory.GetFile($"{id:x8}");

    private CacheCell<TKey, TValue>? GetCellIfCached(TKey key)
    {
        // If the key is in neither dictionary, cell is null here, which is the right answer for an
        // unknown key.
        if (_cacheCells.TryGetValue(key, out var cell) || !_diskMetaData.TryGetValue(key, out var entry))
        {
            return cell;
        }

        if (GetValueFile(entry.Id) is not { Exists: true } file)
        {
            Log.Warning($"Cache expected entry {entry.Id:x8} which seems to have been deleted");
            return null;
        }

        // An expired entry gets a cell without its file being read. That cell counts as deleted,
        // so the next Flush removes both file and entry.
        cell = GetOrCreateCell(key);
        if (!entry.IsExpired)
        {
            ReadValue(file, cell);
        }

        return cell;
    }

    private void ReadValue(IFile file, CacheCell<TKey, TValue> cell)
    {
        try
        {
            TValue value;

            // Closed before the value is trusted: a checksummed file may object only then.
            using (var stream = file.OpenRead())
            {
                value = _valueSerializer.Deserialize(stream);
            }

            cell.SetValue(value, cell.MetaData.Expiration);
        }
        catch (Exception exception)
        {
            // The cell stays in memory without a value, so later lookups miss without reading the
            // file again, and a query can fill it.
            Log.Warning("Failed to deserialize cache entry");
            Log.Exception(exception);
        }
    }

    private void WriteValue(int id, TValue value)
    {
        try
        {
            using var stream = GetValueFile(id).OpenWriteTruncate();
            _valueSerializer.Serialize(stream, value);
        }
        catch (Exception exception)
        {
            Log.Error($"Exception occured while serializing cache value of {typeof(TValue).FullName}");
            Log.Exception(exception);
            throw;
        }
    }

    /// <summary>
    /// Metadata from the disk list comes first, since its id names the existing file. Recomputing
    /// the id would not do: string hash codes differ between processes, and a collision may have
    /// shifted it.
    /// </summary>
    private CacheCell<TKey, TValue> GetOrCreateCell(TKey key) =>
        _cacheCells.TryGetValue(key, out var cell)
            ? cell
            : _cacheCells[key] = new(_diskMetaData.GetValueOrDefault(key) ?? new(TakeId(key), key, null));

    // Keys with equal hash codes must not share a value file.
    private int TakeId(TKey key)
    {
        var id = KeyComparer.GetHashCode(key);
        // Add returns false for an id in use, so the search moves up to the first free one: if 5
        // and 6 are taken, a hash code of 5 gives 7. After int.MaxValue it goes on from
        // int.MinValue.
        while (!_usedIds.Add(id))
        {
            id = unchecked(id + 1);
        }

        return id;
    }
}
