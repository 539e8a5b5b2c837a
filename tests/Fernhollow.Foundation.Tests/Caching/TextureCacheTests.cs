/*
 * Checks what the texture cache keeps on disk, with FakeWeb answering its downloads. Open makes a
 * new TextureCache on the same "Flowers" cache each time, so opening again plays the next run of
 * the program and shows what reached the disk, not what one instance remembers. Downloads are
 * started first and then given time to finish with the host's Wait.
 */
using System.Net;
using Fernhollow.Engine.Drawing;
using Fernhollow.Foundation.Caching;
using Fernhollow.Testing;

namespace Fernhollow.Foundation.Tests.Caching;

public sealed class TextureCacheTests : IDisposable
{
    private const string Url = "http://localhost/rose.png";

    private readonly FakeWeb _web = new() { Answer = new Texture(3, 5).EncodePng() };
    private readonly TestHost _host;

    /// <summary>
    /// The host is built here because a field initializer cannot read _web, another instance field.
    /// </summary>
    public TextureCacheTests() => _host = new TestHost(options => options with { Http = _web });

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData(HttpStatusCode.OK, 5)]
    [InlineData(HttpStatusCode.NotFound, null)]
    public void Only_a_successful_download_is_there_for_the_next_run(HttpStatusCode status, int? height)
    {
        // FakeWeb sends the valid picture whatever the status, so the NotFound case shows that the
        // status decides and not the body.
        _web.Status = status;
        Open().DownloadToCache(Url, null);
        _host.Wait(1);
        Open().TryGetCachedEntity(Url, out var texture);
        Assert.Equal(height, texture?.Height);
    }

    [Fact]
    public void A_file_is_replaced_only_on_request_and_a_change_on_disk_is_noticed()
    {
        var cache = Open();
        cache.AddToCache(Url, [1], null, overwrite: false);
        cache.AddToCache(Url, [2], null, overwrite: false);
        // Each write has a different byte, so the hash tells which one won: [1] outlasts the
        // second add, and [3] replaces it.
        Assert.True(cache.HasCached(Url, cache.HashData([1])));
        cache.AddToCache(Url, [3], null, overwrite: true);
        Assert.True(cache.HasCached(Url, cache.HashData([3])));

        // Written past the cache. A hash remembered from the last add would still match here, so
        // HasCached has to notice the file itself.
        File.WriteAllBytes(cache.GetCachedFile(Url), [4]);
        Assert.False(cache.HasCached(Url, cache.HashData([3])));
    }

    [Fact]
    public void Cleaning_up_drops_what_has_expired_with_its_file()
    {
        var cache = Open();
        var now = _host.Clock.GetLocalNow().DateTime;
        cache.AddToCache("forever", [1], "", false);
        // Stale lies one second behind the host's clock and fresh an hour ahead of it, so stale
        // has passed when CleanUpCache runs.
        cache.AddToCache("stale", [1], $"{now.AddSeconds(-1)}", false);
        cache.AddToCache("fresh", [1], $"{now.AddHours(1)}", false);
        cache.CleanUpCache();

        Assert.Equal(["forever", "fresh"], Open().GetCachedEntities().Select(entity => entity.Url));
        Assert.False(File.Exists(cache.GetCachedFile("stale")));
    }

    /// <summary>
    /// The indexes are cut off in mid-text, have a null list, have null and incomplete entries, or
    /// name a file outside the cache folder whose past expiry date would have cleaning up delete
    /// it.
    /// </summary>
    [Theory]
    [InlineData("""{"CachedFiles":[{"Obj":{"Expi""")]
    [InlineData("""{"CachedFiles":null}""")]
    [InlineData("""{"CachedFiles":[null,{"Key":"a"}]}""")]
    [InlineData("""{"CachedFiles":[{"Key":"a","Obj":{"Url":"a","ExpireDate":"2001-01-01","FileName":"../outside"}}]}""")]
    public void A_damaged_or_hostile_index_does_no_harm(string index)
    {
        var outside = Open().PathToCache() + "../outside";
        File.WriteAllText(outside, "");
        File.WriteAllText(Open().PathToCacheConfig, index);
        var cache = Open();
        Assert.False(cache.HasCached("a"));
        cache.CleanUpCache();
        Assert.True(File.Exists(outside));
    }

    [Fact]
    public void An_index_that_cannot_be_written_does_not_stop_the_download()
    {
        var cache = Open();
        var arrived = 0;
        cache.EventFileDownloaded += (_, _) => arrived++;
        // A directory with this name stands where a file would have to be written, so saving the
        // index fails while the download itself succeeds.
        Directory.CreateDirectory(cache.PathToCacheConfig + ".new");
        _host.AllowErrors("write to cache");
        cache.DownloadToCache(Url, null);
        _host.Wait(1);
        Assert.Equal(1, arrived);
    }

    private TextureCache Open()
    {
        var cache = _host.Add(new TextureCache());
        cache.LoadCache("Flowers");
        return cache;
    }
}
