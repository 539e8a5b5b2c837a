using Fernhollow.Foundation.Await;
using Fernhollow.Foundation.Files;
using Fernhollow.Foundation.Files.Caching;
using Fernhollow.Foundation.Files.Caching.Single;
using Fernhollow.Foundation.Files.Checksum;
using Fernhollow.Foundation.Files.Memory;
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

    /// <summary>Writes the archive. It may be too late for that, if the game has wiped its data folder meanwhile.</summary>
    public void Dispose() => SpareFile.TryUse(_files.Dispose);

    // A damaged archive is begun anew. One that another program holds is done without, and what it would hold is fetched.
    private static IFileProvider OpenArchive(string path)
    {
        IFileProvider? archive = null;
        var isDamaged = false;
        if (!SpareFile.TryUse(Open, Judge) && isDamaged)
        {
            SpareFile.TryUse(() =>
            {
                File.Delete(path);
                Open();
            });
        }

        return archive ?? new MemoryFileProvider();

        void Open() => archive = ZipFileProvider.FromPath(path);

        void Judge(Exception exception)
        {
            isDamaged = exception is InvalidDataException;
            Log.Warning($"The payment cache cannot be used: {exception.Message}");
        }
    }
}
