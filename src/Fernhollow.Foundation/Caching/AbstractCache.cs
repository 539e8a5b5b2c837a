using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Fernhollow.Foundation.Helpers;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.Caching;

/// <summary>Keeps downloaded items as files with an index; a subclass says how an item is fetched and turned into bytes and back.</summary>
public abstract class AbstractCache<T> : Component
{
    public abstract event Action<string, T>? EventFileDownloaded;

    public bool ShowLogs { get; set; }

    public string CacheName { get; private set; } = "Default";

    public virtual string PathToCacheConfig => PathToCache() + "cache.json";

    protected virtual bool UseStream => false;

    private CacheWrapper Index { get; set; } = new();

    public virtual string PathToCache() => $"{Application.DataFolder}/Cache/{CacheName}/";

    public virtual string GetCachedFile(string url) => PathToCache() + GetUrlHash(url);

    /// <summary>A 32-bit hash that, unlike the string's own, is the same in every run.</summary>
    public virtual string GetUrlHash(string url) => HashData(Encoding.UTF8.GetBytes(url))[..8].ToUpperInvariant().TrimStart('0');

    public virtual string HashData(byte[] bytes) => Convert.ToHexStringLower(SHA256.HashData(bytes));

    public virtual string HashData(string text) => HashData(Encoding.ASCII.GetBytes(text));

    public virtual List<CacheEntity> GetCachedEntities() => Index.CachedFiles.ConvertAll(entry => entry.Obj);

    /// <summary>Opens the cache of that name; an index that cannot be read counts as an empty one.</summary>
    public virtual void LoadCache(string cacheName)
    {
        CacheName = cacheName;
        SpareFile.TryUse(() => Directory.CreateDirectory(PathToCache()));
        Index = SpareFile.Read(PathToCacheConfig, path => JsonConvert.DeserializeObject<CacheWrapper>(File.ReadAllText(path))) ?? new();
        Index.CachedFiles.RemoveAll(entry => entry is not { Obj: not null, Key: not null });
    }

    public virtual void SaveCache() => Write(PathToCacheConfig, Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(Index)));

    public virtual void DownloadToCache(string url, string? expireDate) => StartRoutine(DownloadAndCache(url, expireDate));

    public abstract void AddToCache(string url, T item, string? expireDate);

    public virtual void AddToCache(string url, byte[] bytes, string? expireDate, bool overwrite)
    {
        if (HasCached(url))
        {
            Note(overwrite ? "File already cached, but overwrite is enabled!" : "File already cached! Not caching again!");
            if (!overwrite)
            {
                return;
            }
        }

        Write(GetCachedFile(url), bytes);
        var entity = Find(url) ?? Append(url);
        entity.ExpireDate = expireDate ?? "";
        entity.Hash = HashData(bytes);
        SaveCache();
    }

    public virtual bool HasCached(string url)
    {
        var cached = ExistingFile(url) is not null;
        if (cached)
        {
            Note($"File is cached: {url}");
        }

        return cached;
    }

    /// <summary>Whether the item is cached with that hash, and its file has not changed since.</summary>
    public virtual bool HasCached(string url, string hash) =>
        HasCached(url) && Find(url)?.Hash == hash && SpareFile.Read(GetCachedFile(url), path => HashData(File.ReadAllBytes(path))) == hash;

    /// <returns>False also for a file that cannot be read.</returns>
    public virtual bool TryGetCachedEntity(string url, [MaybeNullWhen(false)] out T item)
    {
        T? read = default;
        var isRead = ExistingFile(url) is { } path && SpareFile.TryUse(() => read = Read(path));
        item = read;
        return isRead;
    }

    /// <summary>Deletes the item; the index file follows with the next <see cref="SaveCache"/>.</summary>
    public virtual void RemoveFromCache(string url)
    {
        Note($"Deleting {url} from cache");
        if (!Remove(url))
        {
            Note($"Deleting {url} not found!");
        }
    }

    /// <summary>Drops the items that have expired.</summary>
    public virtual void CleanUpCache()
    {
        Note("Cleaning up cache");
        var expired = Index.CachedFiles.FindAll(entry => IsExpired(entry.Obj));
        foreach (var entry in expired)
        {
            Note($"Deleting file {entry.Key} because file was expired!");
            Remove(entry.Key);
        }
        if (expired.Count > 0)
        {
            SaveCache();
        }
    }

    public virtual void ClearCache()
    {
        Note($"Clearing Cache | Deleting {Index.CachedFiles.Count} entries");
        Clear([.. Index.CachedFiles.Select(entry => GetCachedFile(entry.Key)), PathToCacheConfig]);
    }

    /// <summary>Deletes every file of the folder, also those that the index has lost.</summary>
    public void ClearCacheDirectory()
    {
        var files = Directory.Exists(PathToCache()) ? Directory.GetFiles(PathToCache()) : [];
        Note($"Clearing Cache | Deleting {files.Length} files.");
        Clear(files);
    }

    protected abstract IEnumerator<Wait> DownloadAndCache(string url, string? expireDate);

    protected abstract T ObjectFromBytes(byte[] bytes);

    protected virtual T ObjectFromStream(Stream stream) => throw new NotSupportedException("Loading from stream not supported!");

    // A date that cannot be read, perhaps one written in another culture, is no reason to keep a file for ever.
    private static bool IsExpired(CacheEntity entity) => !string.IsNullOrEmpty(entity.ExpireDate)
        && (string.IsNullOrEmpty(entity.FileName)
            || string.IsNullOrEmpty(entity.Url)
            || !DateTime.TryParse(entity.ExpireDate, CultureInfo.CurrentCulture, out var expiry)
            || expiry <= Time.Clock.GetLocalNow().DateTime);

    private CacheEntity? Find(string url) => Index.CachedFiles.Find(entry => entry.Key == url)?.Obj;

    // Paths come from the URL and never from the index, which could name any file.
    private string? ExistingFile(string url) => Find(url) is not null && File.Exists(GetCachedFile(url)) ? GetCachedFile(url) : null;

    private CacheEntity Append(string url)
    {
        var now = (int)Time.Clock.GetUtcNow().ToUnixTimeSeconds();
        var entity = new CacheEntity { Url = url, FileName = GetUrlHash(url), CreationTimestamp = now };
        Index.CachedFiles.Add(new UrlEntityPair(entity, url));
        return entity;
    }

    // What cannot be kept can still be used, so a full or locked disk is no failure of the caller's.
    private void Write(string path, byte[] bytes) => SpareFile.TryUse(
        () =>
        {
            Directory.CreateDirectory(PathToCache());
            AtomicFile.Write(path, bytes);
        },
        exception => Log.Warning($"Warning: Error while trying to write to cache in application.persistenPath. {exception}"));

    private T Read(string path)
    {
        try
        {
            if (UseStream)
            {
                using var stream = File.OpenRead(path);
                return ObjectFromStream(stream);
            }
        }
        catch (Exception exception)
        {
            Note($"Reading as a stream failed: {exception.Message}");
        }
        return ObjectFromBytes(File.ReadAllBytes(path));
    }

    private bool Remove(string url)
    {
        if (ExistingFile(url) is { } path)
        {
            SpareFile.TryUse(() => File.Delete(path));
        }

        return Index.CachedFiles.RemoveAll(entry => entry.Key == url) > 0;
    }

    private void Clear(string[] files)
    {
        foreach (var file in files.Where(File.Exists))
        {
            SpareFile.TryUse(() => File.Delete(file));
        }

        Index.CachedFiles.Clear();
    }

    private void Note(string message)
    {
        if (ShowLogs)
        {
            Log.Info($"[Cache] - {message}");
        }
    }
}
