using System.Diagnostics;
using System.Net;
using Fernhollow.Server.Hosting;
using Xunit.Abstractions;

namespace Fernhollow.Server.Tests.Hosting;

/// <summary>The server's own process, killed while players are calling. FERNHOLLOW_FAULT_SEEDS asks for more kills.</summary>
public sealed class KillTests(ITestOutputHelper output) : IDisposable
{
    private const int Players = 4, Exchange = 1, MostCallsBetweenKills = 60;
    private const long Gems = 10_000_000;

    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("fernhollow-killed-");

    private static int Kills => int.TryParse(Environment.GetEnvironmentVariable("FERNHOLLOW_FAULT_SEEDS"), out var count) ? count : 3;

    public void Dispose() => _folder.Delete(recursive: true);

    // Where exactly a kill lands is up to the machine; what is asserted holds wherever it does.
    [Fact]
    public async Task What_was_acknowledged_is_kept_and_what_is_sent_again_is_booked_once()
    {
        var chance = new Random(1);
        var price = TestServer.ShippedData.Config.CurrencyExchange[Exchange].Price;
        var callers = CreateCallers();
        for (var kill = 0; kill < Kills; kill++)
        {
            await CallUntilKilled(callers, chance.Next(Players, MostCallsBetweenKills));
        }

        // Every caller is left with a request whose fate it does not know, and sends it again.
        using var store = OpenStore();
        foreach (var caller in callers)
        {
            ProtocolClient.Send(store.Server, ApiCalls_Player.CurrencyExchange.Path, caller.Unanswered).As<None>();
            var left = store.Server.WithPlayer(caller.Client.Id, player => player.User.Money[CurrencyIds.Premium]);
            Assert.Equal(Gems - (caller.Acknowledged + 1) * price, left);
        }

        Assert.Equal("ok", store.Server.Transact(session => session.Database.Text("PRAGMA integrity_check")));
        output.WriteLine($"{callers.Sum(caller => caller.Acknowledged)} calls acknowledged between {Kills} kills");
    }

    private TestServer OpenStore() => new(options => options with { DataFolder = _folder.FullName });

    private List<Caller> CreateCallers()
    {
        using var store = OpenStore();
        var clients = Enumerable.Range(0, Players).Select(_ => store.NewPlayer()).ToList();
        clients.ForEach(client => client.Arrange(player => player.User.Money[CurrencyIds.Premium] = Gems));
        return clients.ConvertAll(client => new Caller(client));
    }

    private async Task CallUntilKilled(List<Caller> callers, int calls)
    {
        var command = $"\"{typeof(GameServer).Assembly.Location}\" --data \"{_folder.FullName}\" --urls http://127.0.0.1:0 --api-key ours";
        using var server = Process.Start(new ProcessStartInfo("dotnet", command) { RedirectStandardOutput = true })
            ?? throw new InvalidOperationException("The server's process did not start.");
        try
        {
            var greeting = await server.StandardOutput.ReadLineAsync();
            using var http = new HttpClient(new SocketsHttpHandler { UseProxy = false });
            http.BaseAddress = new Uri($"{greeting?.Split()[^1]}");
            http.DefaultRequestHeaders.Add("apiKey", "ours");
            await Task.WhenAll(callers.Select(caller => caller.CallUntilCutOff(http, KillWhenDue)));
            Assert.True(calls <= 0, "The server was lost before it was killed.");
        }
        finally
        {
            server.Kill();
            await server.WaitForExitAsync();
        }

        void KillWhenDue()
        {
            if (Interlocked.Decrement(ref calls) == 0)
            {
                server.Kill();
            }
        }
    }

    private sealed class Caller(ProtocolClient client)
    {
        public ProtocolClient Client => client;
        public long Acknowledged { get; private set; }
        public byte[] Unanswered { get; private set; } = NextBody(client);

        public async Task CallUntilCutOff(HttpClient http, Action answered)
        {
            while (await TrySend(http) is { } status)
            {
                Assert.Equal(HttpStatusCode.OK, status);
                (Acknowledged, Unanswered) = (Acknowledged + 1, NextBody(client));
                answered();
            }
        }

        private static byte[] NextBody(ProtocolClient client) => client.Body(ApiCalls_Player.CurrencyExchange, new(Exchange));

        private async Task<HttpStatusCode?> TrySend(HttpClient http)
        {
            try
            {
                using var answer = await http.PostAsync(ApiCalls_Player.CurrencyExchange.Path, new ByteArrayContent(Unanswered));
                return answer.StatusCode;
            }
            catch (HttpRequestException)
            {
                return null;
            }
        }
    }
}
