using System.Text;
using Fernhollow.Model.Core;
using Fernhollow.Model.Services;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Benchmarks.Targets;

/// <summary>What one player's call costs while eight connections of somebody else send the costliest things as fast as they can.</summary>
internal static class BystanderTargets
{
    private const int Connections = 8, Limit = 3;

    private static readonly TimeSpan s_measuring = TimeSpan.FromSeconds(2);
    private static readonly SharedSettings s_keys = SharedSettings.Shipped;

    public static IEnumerable<Result> Measure()
    {
        var server = new ServerBenchmarks();
        server.StartWithOnePlayer().Wait();
        using var http = new HttpClient(new SocketsHttpHandler { UseProxy = false }) { BaseAddress = server.Address };
        Action bystander = () => server.SignedCall().Wait();
        Sampling.InTurns(bystander);

        foreach (var (what, request) in Loads(http))
        {
            var usual = Median(bystander);
            yield return Result.Ratio($"a bystander's call during {what}, against none", Under(http, request, bystander), usual, Limit);
        }

        server.Stop().Wait();
    }

    private static (string What, Func<HttpRequestMessage> Request)[] Loads(HttpClient http)
    {
        var created = Wire.Read<NewUserData>(http.Send(NewAccount()).Content.ReadAsStringAsync().Result);
        var blobs = new BlobData(new() { ["Large"] = new JObject { ["Text"] = new string('x', 4_000_000) } });
        var hugeSave = ServerBenchmarks.Body(ApiCalls_Player.UpdateBlobs, blobs, (created.Id, created.Passphrase), requestId: 0);
        var (hugeBatch, largestBatch) = (Batch(1_300_000), Batch(65_000));
        return
        [
            ("4 MB saves", () => Post(ApiCalls_Player.UpdateBlobs.Path, hugeSave, s_keys.ApiKey)),
            ("4 MB statistics batches", () => Post("gs/batch", hugeBatch, s_keys.StatisticsKey)),
            ("the largest statistics batches that are read", () => Post("gs/batch", largestBatch, s_keys.StatisticsKey)),
            ("portal registrations from ever new addresses", Registration),
            ("requests for new accounts", NewAccount),
        ];

        static byte[] Batch(int objects) => Wire.Gzip($"[[{string.Join(',', Enumerable.Repeat("{}", objects))}]]");
    }

    private static HttpRequestMessage NewAccount() =>
        new(HttpMethod.Get, ApiCalls.CreateUser) { Headers = { { "apiKey", s_keys.ApiKey } } };

    private static HttpRequestMessage Registration()
    {
        var name = $"rose{Random.Shared.Next()}";
        var form = $"action=register&username={name}&password=compost-heap&email=a@b.org&key={s_keys.PortalKey}";
        var request = Post(ApiCalls_Portal.Form, Encoding.UTF8.GetBytes(form), s_keys.ApiKey);
        request.Headers.Add("X-Forwarded-For", name);
        return request;
    }

    private static HttpRequestMessage Post(string path, byte[] body, string key) =>
        new(HttpMethod.Post, path) { Content = new ByteArrayContent(body), Headers = { { "apiKey", key } } };

    private static double Under(HttpClient http, Func<HttpRequestMessage> request, Action bystander)
    {
        using var stop = new CancellationTokenSource();
        var senders = Enumerable.Range(0, Connections).Select(_ => new Thread(Send)).ToList();
        senders.ForEach(sender => sender.Start());
        var median = Median(bystander);
        stop.Cancel();
        senders.ForEach(sender => sender.Join());
        return median;

        void Send()
        {
            while (!stop.IsCancellationRequested)
            {
                http.Send(request()).Dispose();
            }
        }
    }

    private static double Median(Action call) => Sampling.Median(Sampling.Sample([call], s_measuring)[0]);
}
