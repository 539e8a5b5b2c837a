using Fernhollow.Foundation.Await;
using Fernhollow.Foundation.Files.Caching;
using Fernhollow.Foundation.Files.Caching.Single;
using Fernhollow.Foundation.Files.Checksum;
using Fernhollow.Foundation.Files.Zip;
using Fernhollow.Foundation.Helpers;

namespace Fernhollow.Foundation.Payment.Caching;

/// <summary>Keeps the lists of packages and sales on disk for as long as the payment server's hash of them stays the same.</summary>
public sealed class PaymentCache : IDisposable
{
    private static readonly TimeSpan s_hashLife = TimeSpan.FromDays(15), s_listLife = TimeSpan.FromDays(28);

    private readonly ChecksumFileProvider _files = new(OpenArchive(Path.Combine(Application.DataFolder, "cache", "payment")), "SHA1");

    public SingleValueCache<Unit, T> GetCacheFor<T>(string name) => new(_files.GetDirectory(name));

    /// <summary>Forgets the lists unless they were stored under this hash.</summary>
    public void CheckHash(string hash)
    {
        const string Entry = "hash";
        if (!GetCacheFor<string>(Entry).TryGetCached(Unit.Value, out var stored) || stored != hash)
        {
            Clear();
        }

        var entry = GetCacheFor<string>(Entry);
        entry.Insert(hash, CacheExpiration.AfterDelay(s_hashLife));
        entry.Flush();
    }

    /// <summary>The stored list, or else the fetched one, which is then stored.</summary>
    public IAwaitable<T[]> GetCachedOrQuery<T>(Func<IAwaitable<T[]>> fetch)
    {
        var entry = GetCacheFor<T[]>(typeof(T).Name);
        var list = entry.GetCachedOrQueryAsync(Unit.Value, _ => fetch().Select(items => (items, CacheExpiration.AfterDelay(s_listLife))));
        list.Await(_ => entry.Flush());
        return list;
    }

    public void Clear() => _files.RootDirectory.Delete(recursive: true);

    public void Dispose()
    {
        try
        {
            _files.Dispose();
        }
        catch (DirectoryNotFoundException)
        {
            // The game has wiped its data folder meanwhile, and the cache is meant to go with it.
        }
    }

    private static ZipFileProvider OpenArchive(string path)
    {
        try
        {
            return ZipFileProvider.FromPath(path);
        }
        catch (InvalidDataException exception)
        {
            // Kept, it would stop this start and every later one; all that it held can be fetched again.
            Log.Warning($"The payment cache cannot be read and is begun anew: {exception.Message}");
            File.Delete(path);
            return ZipFileProvider.FromPath(path);
        }
    }
}
