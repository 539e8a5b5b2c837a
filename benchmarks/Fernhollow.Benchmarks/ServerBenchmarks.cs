/*
 * Times signed calls over loopback HTTP against a server that stores its data in a temporary
 * folder, with a bare route that updates one counter as the baseline. The set-up methods call
 * Start with 1 or 10,000 players; it creates the server, the measured player and the bare route,
 * then starts the host and points the HTTP client at it. Body builds the signed and compressed
 * request, for this class and for the other benchmarks that talk to a server. Nothing can be
 * posted before Start has finished, and Stop takes down what Start built.
 */
using System.Diagnostics.CodeAnalysis;
using BenchmarkDotNet.Attributes;
using Fernhollow.Model.Core;
using Fernhollow.Server.Content;
using Fernhollow.Server.Hosting;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Benchmarks;

/// <summary>
/// A signed call that changes the player's record, over loopback and on disk. It may cost at most 3 times a route that only commits,
/// and among 10,000 players at most 1.2 times what it costs alone.
/// </summary>
[MemoryDiagnoser]
[SuppressMessage("Design", "CA1001", Justification = "The global clean-up disposes it.")]
public class ServerBenchmarks
{
    private const string BarePath = "bare";
    private const int Crowd = 10_000;

    /// <summary>
    /// Without the proxy setting, a proxy configured on the machine could affect the loopback
    /// calls.
    /// </summary>
    private readonly HttpClient _http = new(new SocketsHttpHandler { UseProxy = false });
    private readonly GameData _data = GameData.Load(new ServerOptions().ContentFolder);
    private GameServer? _server;
    /// <summary>
    /// Does nothing until Start replaces it, so Stop may be called even if no server was started.
    /// </summary>
    private Func<Task> _stop = () => Task.CompletedTask;
    private (string Id, string Passphrase) _player;
    private int _requestId;

    internal GameServer Server => _server ?? throw new InvalidOperationException("The server has not been started.");
    internal HttpClient Http => _http;

    /// <summary>
    /// Set-ups are bound to benchmarks by name. A new benchmark has to be named in one of them, or
    /// it runs without a server.
    /// </summary>
    [GlobalSetup(Targets = [nameof(BareCommit), nameof(SignedCall)])]
    public Task StartWithOnePlayer() => Start(players: 1);

    [GlobalSetup(Target = nameof(SignedCallInACrowd))]
    public Task StartWithACrowd() => Start(Crowd);

    [GlobalCleanup]
    public Task Stop() => _stop();

    [Benchmark(Baseline = true)]
    public Task BareCommit() => Post(BarePath, []);

    /// <summary>Includes the client's signing and packing of the request.</summary>
    [Benchmark]
    public Task SignedCall()
    {
        var call = ApiCalls_Player.CurrencyExchange;
        return Post(call.Path, Body(call, new(_data.Config.CurrencyExchange.Keys.First()), _player, _requestId++));
    }

    [Benchmark]
    public Task SignedCallInACrowd() => SignedCall();

    /// <summary>Stores save blobs of some size, never the same twice.</summary>
    internal Task Save(int characters)
    {
        // Body raises the request number only further down, so the blob carries the number of its
        // own request, and that is what makes it differ from the one before.
        var blob = new JObject { ["Number"] = _requestId, ["Text"] = new string('x', characters) };
        var call = ApiCalls_Player.UpdateBlobs;
        return Post(call.Path, Body(call, new(new() { ["Journal"] = blob }), _player, _requestId++));
    }

    /// <summary>
    /// The signature is computed from the payload, and the same payload then goes into the body; a
    /// change to it between these steps would leave the signature wrong. Compression comes last,
    /// over the whole body.
    /// </summary>
    internal static byte[] Body<TRequest, TAnswer>(
        Call<TRequest, TAnswer> call, TRequest request, (string Id, string Passphrase) player, int requestId)
        where TRequest : class
        where TAnswer : class
    {
        var payload = call.Payload(request);
        var signature = Wire.Signature(call.SignedText(payload), player.Id, player.Passphrase);
        var common = new GeneralInformation(player.Id, player.Passphrase, signature, DateTime.UnixEpoch, requestId, "en");
        return Wire.Gzip(common.ToBody(payload));
    }

    private async Task Start(int players)
    {
        var folder = Directory.CreateTempSubdirectory("fernhollow-benchmark-");
        var server = _server = new GameServer(new ServerOptions { DataFolder = folder.FullName }, _data);
        _player = server.Transact(session =>
        {
            // Creates the table with a single row holding 0, which the bare route's UPDATE needs
            // in order to change anything.
            session.Database.Execute("CREATE TABLE counter AS SELECT 0 AS value");
            // Takes the player in the middle: 1 / 2 = 0 is the only one, and 10,000 / 2 gives
            // index 5,000. The list makes sure that the whole crowd is created.
            var (player, passphrase) = Enumerable.Range(0, players).Select(_ => session.Players.Create()).ToList()[players / 2];
            // A balance this large keeps the repeated currency exchanges from running out of
            // money.
            player.Wallet.Add(CurrencyIds.Premium, int.MaxValue);
            return (player.Id, passphrase);
        });
        // Mapped before the host starts, so the route is there for the first request.
        server.Routes.MapPlain(HttpMethod.Post, BarePath, (session, _) =>
        {
            session.Database.Execute("UPDATE counter SET value = value + 1");
            return Reply.Text("");
        });

        var host = await HttpHost.StartAsync(Task.FromResult(server), new LoopbackPort());
        _http.BaseAddress = host.Address;
        _http.DefaultRequestHeaders.Add("apiKey", server.Options.ApiKey);
        // Taken down from the outside in: the client, the host, the server, and last the folder,
        // because the server keeps its data there.
        _stop = async () =>
        {
            _http.Dispose();
            await host.DisposeAsync();
            server.Dispose();
            folder.Delete(recursive: true);
        };
    }

    private async Task Post(string path, byte[] body)
    {
        using var response = await _http.PostAsync(path, new ByteArrayContent(body));
        // A failed call throws instead of being timed as a quick one.
        response.EnsureSuccessStatusCode();
    }
}
