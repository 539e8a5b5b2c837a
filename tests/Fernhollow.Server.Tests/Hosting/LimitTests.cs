/*
 * Checks the bounds on what one sender can use up: the size of saves, stored answers and unpacked
 * bodies, the calls under way, and the new accounts for one address. Some tests call the
 * TestServer directly; the others put an HttpHost on a loopback port in front of it and, where
 * senders must differ, name them in X-Forwarded-For. Two tests hold calls inside the server with
 * an event and set it only after seeing what they wait for, so an assertion that comes before the
 * release must not depend on the held calls finishing.
 */
using System.Diagnostics;
using System.Globalization;
using System.Net;
using System.Threading.Channels;
using Fernhollow.Server.Hosting;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Tests.Hosting;

/// <summary>What one sender can take of the server's room and time.</summary>
public sealed class LimitTests : IDisposable
{
    /// <summary>
    /// UnderWay has to equal the host's own limit for one sender, since the test expects exactly
    /// that many successes. TooMany is what is sent on top of it.
    /// </summary>
    private const int UnderWay = 64, TooMany = 10;

    /// <summary>Then what holds the others up goes on by itself, and the test fails instead of waiting for ever.</summary>
    private static readonly TimeSpan s_longestWait = TimeSpan.FromMinutes(1);

    private readonly TestServer _test = new();

    public void Dispose() => _test.Dispose();

    [Theory]
    [InlineData(100_000)]
    [InlineData(10)]
    public void Saves_and_replays_stay_bounded_whatever_the_requests_numbers(int blobLength)
    {
        var ada = _test.NewPlayer();
        Assert.Equal("request_too_large", ada.Refused(ApiCalls_Player.UpdateBlobs, Blob(4_000_000)));
        ada.Call(ApiCalls_Player.UpdateBlobs, Blob(blobLength));

        for (var load = 0; load < 60; load++)
        {
            // A new client numbers its request 0.
            _test.Clock.Advance(TimeSpan.FromSeconds(1));
            new ProtocolClient(_test.Server, ada.Id, ada.Passphrase).Call(ApiCalls.Load);
        }

        // The player has made 61 accepted calls by now, yet at most 32 rows may remain. The lower
        // bound of 1 shows that answers are stored at all.
        Assert.InRange(Count("count(*)"), 1, 32);
        Assert.InRange(Count("sum(length(answer))"), 1, 400_000);

        static BlobData Blob(int length) => new(new() { ["Large"] = new JObject { ["Text"] = new string('x', length) } });
        // An SQL sum over no rows is null, which becomes 0 here and fails the range check.
        long Count(string what) => _test.Server.Transact(session => session.Database.Number($"SELECT {what} FROM replays")) ?? 0;
    }

    [Fact]
    public void Accounts_that_nobody_played_make_room_for_new_ones()
    {
        // Only the first of the three has neither a name nor a higher level, and so it is the one
        // to go.
        var (unused, named, grown) = (_test.NewPlayer(), _test.NewPlayer("Ada"), _test.NewPlayer());
        grown.Arrange(player => player.User.Level = 2);
        _test.Clock.Advance(TimeSpan.FromDays(31));
        var recent = _test.NewPlayer();
        // One more account is created so that recent, just as unplayed as the removed one but
        // young, is seen to survive it.
        _test.NewPlayer();

        string[] ids = [unused.Id, named.Id, grown.Id, recent.Id];
        Assert.Equal([named.Id, grown.Id, recent.Id], ids.Where(id => _test.Server.Transact(session => session.Players.Find(id) is not null)));
    }

    /// <summary>
    /// Blanks pack about a thousand to one, so 300,000 of them arrive as a few hundred bytes and
    /// only the unpacked length can give them away.
    /// </summary>
    [Theory]
    [InlineData("gs/batch", 300_000)]
    [InlineData("mobile/directPay", 20_000)]
    public void A_small_packed_body_is_not_unpacked_beyond_its_routes_limit(string path, int length) =>
        Assert.Equal("request_too_large", ProtocolClient.Send(_test.Server, path, Wire.Gzip(new string(' ', length))).AsRefusal());

    [Fact]
    public async Task One_sender_has_only_so_many_calls_under_way()
    {
        await using var host = await HttpHost.StartAsync(Task.FromResult(_test.Server), new LoopbackPort());
        using var http = Connect(host);
        var ada = _test.NewPlayer();
        using var release = new ManualResetEventSlim();
        // Without this option the test could go on inside SetResult, on the thread that holds the
        // store, and would not get to set the event before the longest wait is over.
        var isBusy = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        // The transaction keeps the store busy, so the Loads that are let in cannot finish and
        // stay under way. It runs on another thread because Wait blocks.
        var busyStore = Task.Run(() => _test.Server.Transact(_ =>
        {
            isBusy.SetResult();
            return release.Wait(s_longestWait);
        }));
        await isBusy.Task;

        var calls = Enumerable.Range(0, UnderWay + TooMany)
            .Select(_ => http.PostAsync(ApiCalls.Load.Path, new ByteArrayContent(ada.Body(ApiCalls.Load, None.Value)))).ToList();
        // Of 74 calls, 64 are held up by the busy store, so the first 10 to finish can only be
        // refusals. Awaiting all the calls before the release would wait on the held ones.
        var refused = await Task.WhenAll(await FirstOf(calls, TooMany));
        release.Set();
        await busyStore;

        Assert.All(refused, answer => Assert.Equal(HttpStatusCode.TooManyRequests, answer.StatusCode));
        Assert.Equal(UnderWay, (await Task.WhenAll(calls)).Count(answer => answer.IsSuccessStatusCode));
    }

    [Fact]
    public async Task A_flood_from_one_address_leaves_room_for_another()
    {
        await using var host = await HttpHost.StartAsync(Task.FromResult(_test.Server), new LoopbackPort());
        using var http = Connect(host);
        using var release = new ManualResetEventSlim();
        // Tells in order which senders have reached the handler, while the handler itself is still
        // held.
        var served = Channel.CreateUnbounded<string?>();
        _test.Server.Routes.Add(HttpMethod.Get, "slow", new((_, request) =>
        {
            served.Writer.TryWrite(request.Header("X-Forwarded-For"));
            release.Wait(s_longestWait);
            return Reply.Text("");
        }));

        // With 32 calls the flood stays below the 64 allowed to one sender, so it is held back by
        // sharing and not by refusal.
        var flood = Enumerable.Range(0, UnderWay / 2).Select(_ => GetSlow(http, "192.0.2.7")).ToList();
        Assert.Equal("192.0.2.7", await served.Reader.ReadAsync());
        var other = GetSlow(http, "192.0.2.8");
        // The second name to arrive must be the other's. A second call of the flood in the handler
        // before it would be read here instead and fail the test.
        Assert.Equal("192.0.2.8", await served.Reader.ReadAsync());

        release.Set();
        await Task.WhenAll([other, .. flood]);
    }

    [Fact]
    public async Task Players_who_start_together_on_a_slow_disk_are_served_without_a_pause()
    {
        const int Players = 4, Calls = 25;
        await using var host = await HttpHost.StartAsync(Task.FromResult(_test.Server), new LoopbackPort());
        using var http = Connect(host);
        // Sums the time spent in the handler over all calls: 100 calls of about 50 ms make some
        // five seconds. Taking longer than that sum would mean less than one call at a time on
        // average, that is, pauses. Handlers may overlap, hence the Interlocked.
        var served = 0L;
        _test.Server.Routes.Add(HttpMethod.Get, "slow", new((_, _) =>
        {
            var start = Stopwatch.GetTimestamp();
            Thread.Sleep(50);
            Interlocked.Add(ref served, Stopwatch.GetTimestamp() - start);
            return Reply.Text("");
        }));

        var start = Stopwatch.GetTimestamp();
        await Task.WhenAll(Enumerable.Range(0, Players).Select(Play));

        // Two at a time take half of it.
        Assert.InRange(Stopwatch.GetTimestamp() - start, 0, served);

        async Task Play(int home)
        {
            for (var call = 0; call < Calls; call++)
            {
                using var answer = await GetSlow(http, $"192.0.2.{home}");
            }
        }
    }

    /// <summary>
    /// The forms are a bare address, one with a changing port, and IPv6. Number 5 gives
    /// 2001:db8:0:105::1; up to 255 only the last byte of the fourth group changes, so these share
    /// one /56, while the 2001:db8:0:200::1 used below lies outside it.
    /// </summary>
    [Theory]
    [InlineData("192.0.2.1")]
    [InlineData("192.0.2.1:{0}")]
    [InlineData("2001:db8:0:1{0:x2}::1")]
    public async Task One_home_gets_only_so_many_accounts_and_the_others_still_get_theirs(string address)
    {
        await using var host = await HttpHost.StartAsync(Task.FromResult(_test.Server), new LoopbackPort());
        using var http = Connect(host);

        var answers = await Task.WhenAll(Enumerable.Range(0, 2 * HttpHost.RationedBurst).Select(number => CreateFrom(Address(number))));

        Assert.InRange(answers.Count(answer => answer.IsSuccessStatusCode), HttpHost.RationedBurst, HttpHost.RationedBurst + 2);
        var refused = answers.First(answer => !answer.IsSuccessStatusCode);
        Assert.Equal("too_many_requests", new Answer(refused.StatusCode, await refused.Content.ReadAsStringAsync()).AsRefusal());

        // Only the last sender named is a proxy's word; those before it are the caller's own.
        Assert.Equal(HttpStatusCode.TooManyRequests, (await CreateFrom($"192.0.2.8, {Address(0)}")).StatusCode);
        Assert.Equal(HttpStatusCode.OK, (await CreateFrom("192.0.2.7")).StatusCode);
        Assert.Equal(HttpStatusCode.OK, (await CreateFrom("2001:db8:0:200::1")).StatusCode);

        string Address(int number) => string.Format(CultureInfo.InvariantCulture, address, number);

        Task<HttpResponseMessage> CreateFrom(string sender) => http.SendAsync(
            new HttpRequestMessage(HttpMethod.Get, ApiCalls.CreateUser) { Headers = { { "X-Forwarded-For", sender } } });
    }

    private static Task<HttpResponseMessage> GetSlow(HttpClient http, string sender) =>
        http.SendAsync(new HttpRequestMessage(HttpMethod.Get, "slow") { Headers = { { "X-Forwarded-For", sender } } });

    /// <summary>
    /// Without UseProxy = false, a proxy configured on the machine could get between the test and
    /// the loopback address.
    /// </summary>
    private static HttpClient Connect(HttpHost host) => new(new SocketsHttpHandler { UseProxy = false })
    {
        BaseAddress = host.Address,
        DefaultRequestHeaders = { { "apiKey", SharedSettings.Shipped.ApiKey } },
    };

    /// <summary>
    /// WhenEach yields tasks in the order they finish, so the returned ones are complete. The
    /// others keep running, and the caller still has to await them.
    /// </summary>
    private static async Task<List<Task<T>>> FirstOf<T>(List<Task<T>> tasks, int count)
    {
        var first = new List<Task<T>>();
        await foreach (var task in Task.WhenEach(tasks))
        {
            first.Add(task);
            if (first.Count == count)
            {
                break;
            }
        }

        return first;
    }
}
