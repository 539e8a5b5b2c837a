using System.Net;
using Fernhollow.Server.Hosting;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Tests.Hosting;

/// <summary>What one sender can take of the server's room and time.</summary>
public sealed class LimitTests : IDisposable
{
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

        Assert.InRange(Count("count(*)"), 1, 32);
        Assert.InRange(Count("sum(length(answer))"), 1, 400_000);

        static BlobData Blob(int length) => new(new() { ["Large"] = new JObject { ["Text"] = new string('x', length) } });
        long Count(string what) => _test.Server.Transact(session => session.Database.Number($"SELECT {what} FROM replays")) ?? 0;
    }

    [Theory]
    [InlineData("gs/batch", 300_000)]
    [InlineData("mobile/directPay", 20_000)]
    public void A_small_packed_body_is_not_unpacked_beyond_its_routes_limit(string path, int length) =>
        Assert.Equal("request_too_large", ProtocolClient.Send(_test.Server, path, Wire.Gzip(new string(' ', length))).AsRefusal());

    [Fact]
    public async Task One_address_gets_only_so_many_accounts_and_the_others_still_get_theirs()
    {
        await using var host = await HttpHost.StartAsync(Task.FromResult(_test.Server), new LoopbackPort());
        using var http = new HttpClient(new SocketsHttpHandler { UseProxy = false }) { BaseAddress = host.Address };
        http.DefaultRequestHeaders.Add("apiKey", SharedSettings.Shipped.ApiKey);

        var answers = await Task.WhenAll(Enumerable.Range(0, 2 * HttpHost.RationedBurst).Select(_ => http.GetAsync(ApiCalls.CreateUser)));

        Assert.InRange(answers.Count(answer => answer.IsSuccessStatusCode), HttpHost.RationedBurst, HttpHost.RationedBurst + 2);
        var refused = answers.First(answer => !answer.IsSuccessStatusCode);
        Assert.Equal("too_many_requests", new Answer(refused.StatusCode, await refused.Content.ReadAsStringAsync()).AsRefusal());
        http.DefaultRequestHeaders.Add("X-Forwarded-For", "192.0.2.7");
        Assert.Equal(HttpStatusCode.OK, (await http.GetAsync(ApiCalls.CreateUser)).StatusCode);
    }
}
