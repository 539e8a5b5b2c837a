/*
 * Tests SingleValueCache and ShardedCache: what outlives a restart, what the files contain, how
 * damage is treated and how callers share an asynchronous query. A restart is played by making a
 * new cache over the same directory, which can then see only what was flushed. Tests that take
 * BothCaches run the same steps on either kind through Open. Query starts a lookup that the test
 * answers later through a SyncOneshot, so that inserts, removals and flushes can happen in
 * between.
 */
using System.Text;
using Fernhollow.Engine.Device;
using Fernhollow.Engine.Drawing;
using Fernhollow.Foundation.Await;
using Fernhollow.Foundation.Files;
using Fernhollow.Foundation.Files.Caching;
using Fernhollow.Foundation.Files.Caching.Serializers;
using Fernhollow.Foundation.Files.Caching.Sharded;
using Fernhollow.Foundation.Files.Caching.Single;
using Fernhollow.Foundation.Files.Checksum;
using Fernhollow.Foundation.Files.Memory;
using Fernhollow.Foundation.Files.Physical;
using Fernhollow.Foundation.Files.Zip;
using Fernhollow.Foundation.Helpers;
using Fernhollow.Testing;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.Tests.Files;

public sealed class CacheTests : IDisposable
{
    private static readonly ICacheExpiration Never = CacheExpiration.NeverExpire();

    private readonly TestHost _host = new();
    /// <summary>
    /// The test framework makes a new instance for each test, so no files pass from one test to
    /// another.
    /// </summary>
    private readonly IDirectory _folder = new MemoryFileProvider().GetDirectory("cache");

    /// <summary>
    /// Open reads false as the single-value cache and true as the sharded one.
    /// </summary>
    public static TheoryData<bool> BothCaches => [false, true];

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_value_in_a_checksummed_zip_outlives_restarts_until_its_deadline()
    {
        var path = Path.Combine(Application.DataFolder, "cache", "payment");
        // Each call is one run of the program: it opens the files, applies the change, flushes and
        // reads. Leaving the method disposes the provider, so the next call starts from the zip on
        // disk.
        List<int>? Restart(Action<ICache<Unit, List<int>>>? change = null)
        {
            using var files = new ChecksumFileProvider(ZipFileProvider.FromPath(path), "SHA1");
            var cache = new SingleValueCache<Unit, List<int>>(files.GetDirectory("prices"));
            change?.Invoke(cache);
            cache.Flush();
            return cache.TryGetCached(out var value) ? value : null;
        }

        Restart(cache => cache.Insert([1, 2], CacheExpiration.AfterDelay(TimeSpan.FromDays(28))));
        // The deadline itself still counts: the value is there after exactly 28 days and gone one
        // tick later.
        _host.Clock.Advance(TimeSpan.FromDays(28));
        Assert.Equal([1, 2], Restart());

        _host.Clock.Advance(TimeSpan.FromTicks(1));
        Assert.Null(Restart());
    }

    [Fact]
    public void The_stored_forms_are_fixed()
    {
        const string Policy =
            """{"$type":"Tolvan.Caching.Expiration.FixedTimeCacheExpiration, Tolvan.Caching","Expiration":{"Value":4102444800}}""";
        // The 900 milliseconds are dropped: the stored Value is 2100-01-01 00:00:00 in whole Unix
        // seconds.
        var deadline = CacheExpiration.AtTime(new DateTime(2100, 1, 1, 0, 0, 0, 900, DateTimeKind.Local));
        var single = new SingleValueCache<Unit, string>(_folder.GetDirectory("single"));
        var sharded = new ShardedCache<int, string>(_folder.GetDirectory("sharded"), new ObjectJsonSerializer<string>());

        single.Insert("rose", deadline);
        // This insert and the Clear must leave no trace: the index ends up with one entry, and the
        // key gets its usual file name again.
        sharded.Insert(-1, "weed", deadline);
        sharded.Clear();
        sharded.Insert(-1, "rose", deadline);
        single.Flush();
        sharded.Flush();

        // The byte order marks are part of the format: the single cache's index and the sharded
        // value begin with one, the sharded index does not.
        Assert.Equal("\uFEFF" + $$"""{"Item1":{},"Item2":{{Policy}}}""", Raw("single/meta"));
        Assert.Equal($$"""[{"Id":-1,"Key":-1,"Expiration":{{Policy}}}]""", Raw("sharded/meta"));
        // The file is named after the key's hash code in eight hex digits; for the int -1 that is
        // ffffffff.
        Assert.Equal("\uFEFF\"rose\"", Raw("sharded/ffffffff"));
    }

    /// <summary>
    /// The second type is a harmless List with a foreign type as its argument, so checking the
    /// outer type alone would let it through.
    /// </summary>
    [Theory]
    [InlineData("System.Diagnostics.Process, System.Diagnostics.Process")]
    [InlineData("System.Collections.Generic.List`1[[System.IO.MemoryStream, System.Private.CoreLib]], System.Private.CoreLib")]
    public void A_file_cannot_name_a_type_that_is_not_ours(string type)
    {
        var serializer = new ObjectJsonSerializer<object>();
        var file = _folder.GetFile("value");
        using (var stream = file.OpenWriteTruncate())
        {
            // The serializer is declared for object, so the file itself has to name the concrete
            // type for the list to come back as List<Seed>.
            serializer.Serialize(stream, new List<Seed> { new("rose") });
        }

        Assert.Equal(new List<Seed> { new("rose") }, serializer.Deserialize(file.OpenRead()));

        file.WriteText($$"""{"$type":"{{type}}"}""");
        var failure = Assert.Throws<JsonSerializationException>(() => serializer.Deserialize(file.OpenRead()));
        // The refusal arrives wrapped in a JsonSerializationException, so its message is found on
        // the inner exception.
        Assert.StartsWith("A cache may not hold", failure.InnerException?.Message);
    }

    /// <summary>
    /// The single cache keeps its value in one file, the sharded one in a file for each key,
    /// 00000001 for key 1. Damage to either the index or the value is enough to make the entry
    /// absent.
    /// </summary>
    [Theory]
    [InlineData(false, "meta", "{")]
    [InlineData(false, "value", "")]
    [InlineData(true, "meta", "[null]")]
    [InlineData(true, "00000001", "")]
    public void A_damaged_file_is_logged_and_counts_as_absent(bool sharded, string name, string damage)
    {
        var cache = Open(sharded);
        cache.Insert(1, "rose", Never);
        cache.Flush();
        _folder.GetFile(name).WriteText(damage);
        _host.AllowErrors("deserializ");
        _host.AllowErrors("Json");

        Assert.False(Open(sharded).TryGetCached(1, out _));
        Assert.Contains(_host.Logged, entry => entry.Type == LogType.Exception);
    }

    [Theory]
    [MemberData(nameof(BothCaches))]
    public void Callers_share_one_query_and_a_failed_one_leaves_nothing(bool sharded)
    {
        var cache = Open(sharded);
        var (failing, first) = Query(cache, 1);
        // While the first query is running, a second caller gets the same awaitable and its own
        // query function must not be called.
        Assert.Same(first, cache.GetCachedOrQueryAsync(1, _ => throw new InvalidOperationException("queried twice")));

        failing.SetFailed(new IOException());
        Assert.Throws<IOException>(() => first.GetAwaiter().GetResult());
        Assert.False(cache.TryGetCached(1, out _));

        // The failure must not stick to the key: a new query is accepted, and its answer reaches
        // both the caller and the files.
        var second = cache.GetCachedOrQueryAsync(1, _ => new CompletedAwaitable<(string, ICacheExpiration)>(("rose", Never)));
        cache.Flush();
        Assert.Equal(("rose", "rose"), (second.GetAwaiter().GetResult(), Value(Open(sharded), 1)));
    }

    [Theory]
    [MemberData(nameof(BothCaches))]
    public void A_query_that_has_ended_before_it_is_handed_over_counts_at_once(bool sharded)
    {
        var cache = Open(sharded);
        SyncOneshot<(string, ICacheExpiration)> failed = new(), answered = new();
        // Both sources are settled before the cache sees them, so their continuations run as soon
        // as they are attached, while GetCachedOrQueryAsync is still at work.
        failed.SetFailed(new IOException());
        answered.SetResult(("rose", Never));

        Assert.Throws<IOException>(() => cache.GetCachedOrQueryAsync(1, _ => failed).GetAwaiter().GetResult());
        Assert.Equal("rose", cache.GetCachedOrQueryAsync(1, _ => answered).GetAwaiter().GetResult());
        Assert.Equal("rose", Value(cache, 1));
    }

    [Theory]
    [MemberData(nameof(BothCaches))]
    public void A_flush_during_a_query_loses_nothing_and_no_other_key_gets_the_value(bool sharded)
    {
        var cache = Open(sharded);
        var (query, _) = Query(cache, 1);
        _host.AllowErrors("still pending");
        // The first flush finds the query unanswered, and must neither drop it nor keep the second
        // flush from writing the answer.
        cache.Flush();
        query.SetResult(("rose", Never));
        cache.Flush();

        Assert.Equal("rose", Value(Open(sharded), 1));
        // Key 2 was never stored. The single cache has room for one value and must compare keys
        // before handing it out.
        Assert.Equal((false, null), (cache.TryGetCached(2, out var other), other));
    }

    [Theory]
    [MemberData(nameof(BothCaches))]
    public void Inserting_or_removing_settles_the_waiters_and_drops_the_late_result(bool sharded)
    {
        var cache = Open(sharded);
        var (query, result) = Query(cache, 1);
        // The insert answers the waiter with its own value, and the query's later answer is
        // ignored by waiter and cache alike.
        cache.Insert(1, "inserted", Never);
        query.SetResult(("late", Never));
        Assert.Equal(("inserted", "inserted"), (result.GetAwaiter().GetResult(), Value(cache, 1)));

        (query, result) = Query(cache, 2);
        // A removal has no value to give, so the waiter is cancelled, and the late answer must not
        // bring the key back.
        cache.Remove(2);
        query.SetResult(("late", Never));
        Assert.Throws<OperationCanceledException>(() => result.GetAwaiter().GetResult());
        Assert.Null(Value(cache, 2));
    }

    [Fact]
    public void A_cancelled_waiter_that_asks_again_never_gets_another_keys_value()
    {
        var cache = Open(sharded: false);
        (SyncOneshot<(string, ICacheExpiration)> Query, IAwaitable<string> Result)? retry = null;
        // Dealing with key 2 cancels the waiter for key 1, whose callback asks again at once, in
        // the middle of the cache's own work. That new waiter must get the answer to its own query
        // and not "two".
        Query(cache, 1).Result.GetAwaiter().OnCompleted(() => retry = Query(cache, 1));

        Query(cache, 2).Query.SetResult(("two", Never));
        retry?.Query.SetResult(("one", Never));

        // If the callback never ran, retry is null and this check fails too.
        Assert.Equal("one", retry?.Result.GetAwaiter().GetResult());
    }

    [Fact]
    public void Sharded_keys_with_one_hash_code_keep_their_own_files_and_expired_files_go()
    {
        // The hash code of a long combines its upper and lower halves by exclusive or, so 1 and 1L
        // << 32 both give 1 and compete for the file 00000001.
        const long First = 1, Twin = 1L << 32;
        ShardedCache<long, string> Reopen() => new(_folder, new ObjectJsonSerializer<string>());
        var cache = Reopen();
        cache.Insert(First, "first", CacheExpiration.AfterDelay(TimeSpan.FromHours(1)));
        cache.Flush();
        // Reopening before the twin is inserted means that the clash has to be recognised from the
        // stored index.
        cache = Reopen();
        cache.Insert(Twin, "twin", Never);
        cache.Flush();
        Assert.Equal(("first", "twin"), (Value(Reopen(), First), Value(Reopen(), Twin)));

        // Two hours are past the first key's one-hour delay. Its value and its file must go, while
        // the twin under the same hash code stays readable.
        _host.Clock.Advance(TimeSpan.FromHours(2));
        Assert.Equal((null, "twin"), (Value(Reopen(), First), Value(Reopen(), Twin)));
        Assert.False(_folder.GetFile("00000001").Exists);
    }

    [Fact]
    public void A_flush_that_fails_half_way_never_leaves_one_keys_value_under_another()
    {
        var folder = new PhysicalFileProvider(Application.DataFolder).GetDirectory("cache");
        var cache = new SingleValueCache<int, string>(folder);
        cache.Flush();
        cache.Flush();
        cache.Insert(1, "rose", Never);
        cache.Flush();

        _host.AllowErrors("value");
        cache.Insert(2, "tulip", Never);
        // Holding the value file open makes the flush fail before index and value have both been
        // replaced. A new cache must then find nothing for key 2, and above all not "rose", which
        // belonged to key 1.
        using (folder.GetFile("value").OpenRead())
        {
            cache.Flush();
        }

        Assert.Null(Value(new SingleValueCache<int, string>(folder), 2));
    }

    [Fact]
    public void A_texture_keeps_its_size_and_pixels()
    {
        var texture = new Texture(3, 2);
        texture.SetPixel(2, 0, Color.Black);
        var cache = new SingleValueCache<Unit, Texture>(_folder, new Texture2DSerializer());
        cache.Insert(texture, Never);
        cache.Flush();

        new SingleValueCache<Unit, Texture>(_folder, new Texture2DSerializer()).TryGetCached(out var read);

        // One corner is black and the pixel in the other row was never set, so flipped rows or
        // lost transparency would show up here.
        Assert.Equal((3, Color.Black, 0), (read?.Width, read?.GetPixel(2, 0), read?.GetPixel(2, 1).A));
    }

    /// <summary>
    /// Turns a miss into null, so that hits and misses fit into one comparison.
    /// </summary>
    private static string? Value<TKey>(ICache<TKey, string> cache, TKey key) => cache.TryGetCached(key, out var value) ? value : null;

    /// <summary>
    /// Starts a lookup and leaves it open: the caller settles Query whenever it likes, and Result
    /// is what the cache gave to the waiter.
    /// </summary>
    private static (SyncOneshot<(string, ICacheExpiration)> Query, IAwaitable<string> Result) Query(IAsyncCache<int, string> cache, int key)
    {
        var query = new SyncOneshot<(string, ICacheExpiration)>();
        return (query, cache.GetCachedOrQueryAsync(key, _ => query));
    }

    private IAsyncCache<int, string> Open(bool sharded) =>
        sharded ? new ShardedCache<int, string>(_folder, new ObjectJsonSerializer<string>()) : new SingleValueCache<int, string>(_folder);

    private string Raw(string name)
    {
        using var reader = new BinaryReader(_folder.GetFile(name).OpenRead());
        // GetString keeps a byte order mark as a character, where a text reader would swallow it,
        // so the expected texts can include it. ReadBytes stops early at the end of a shorter
        // file.
        return Encoding.UTF8.GetString(reader.ReadBytes(1000));
    }

    /// <summary>
    /// A record compares by content, so a list read back from a file can equal a newly made one.
    /// </summary>
    private sealed record Seed(string Name);
}
