
/*
 * Kills the server's process repeatedly amid parallel purchases, then reopens the store and checks
 * that each acknowledged exchange was booked exactly once. The callers outlive the single
 * processes: each keeps its client, its count of acknowledged calls and the request still without
 * an answer. DoomedServer starts each process on the same folder, and a null from TrySend ends a
 * caller's loop for that run.
 */
namespace Fernhollow.Server.Tests.Hosting;

/// <summary>The server's own process, killed while players are calling.</summary>
public sealed class KillTests(ITestOutputHelper output) : IDisposable
{
    private const int Players = 4, Exchange = 1, MostCallsBetweenKills = 60;
    private const long Gems = 10_000_000;

    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("fernhollow-killed-");

    public void Dispose() => _folder.Delete(recursive: true);

    // Where exactly a kill lands is up to the machine; what is asserted holds wherever it does.
    [Fact]
    public async Task What_was_acknowledged_is_kept_and_what_is_sent_again_is_booked_once()
    {
        // The fixed seed gives the same counts in every run. Next leaves out its upper bound, so a
        // kill is set for after 4 to 59 answers.
        var chance = new Random(1);
        var price = TestServer.ShippedData.Config.CurrencyExchange[Exchange].Price;
        var callers = CreateCallers();
        for (var kill = 0; kill < DoomedServer.Kills; kill++)
        {
            var calls = chance.Next(Players, MostCallsBetweenKills);
            await DoomedServer.Run(_folder, calls, server => callers.Select(caller => caller.Call(server)));
        }

        // Every caller is left with a request whose fate it does not know, and sends it again.
        using var store = OpenStore();
        foreach (var caller in callers)
        {
            ProtocolClient.Send(store.Server, ApiCalls_Player.CurrencyExchange.Path, caller.Unanswered).As<None>();
            var left = store.Server.WithPlayer(caller.Client.Id, player => player.User.Money[CurrencyIds.Premium]);
            // With 7 calls acknowledged, 8 prices must be gone, whether the last request was
            // booked before the kill or only just now.
            Assert.Equal(Gems - (caller.Acknowledged + 1) * price, left);
        }

        Assert.Equal("ok", store.Server.Transact(session => session.Database.Text("PRAGMA integrity_check")));
        output.WriteLine($"{callers.Sum(caller => caller.Acknowledged)} calls acknowledged between {DoomedServer.Kills} kills");
    }

    private TestServer OpenStore() => new(options => options with { DataFolder = _folder.FullName });

    /// <summary>
    /// The store is closed on return, before another process opens the same folder. The clients are
    /// needed later only for their ids and to build bodies.
    /// </summary>
    private List<Caller> CreateCallers()
    {
        using var store = OpenStore();
        var clients = Enumerable.Range(0, Players).Select(_ => store.NewPlayer()).ToList();
        clients.ForEach(client => client.Arrange(player => player.User.Money[CurrencyIds.Premium] = Gems));
        return clients.ConvertAll(client => new Caller(client));
    }

    private sealed class Caller(ProtocolClient client)
    {
        public ProtocolClient Client => client;
        public long Acknowledged { get; private set; }
        public byte[] Unanswered { get; private set; } = NextBody(client);

        public async Task Call(DoomedServer server)
        {
            // Only an answer moves the caller on. On null Unanswered stays as it is, so the next
            // run starts by sending the very same bytes again.
            while (await server.TrySend(ApiCalls_Player.CurrencyExchange.Path, Unanswered) is { } answer)
            {
                answer.As<None>();
                (Acknowledged, Unanswered) = (Acknowledged + 1, NextBody(client));
            }
        }

        private static byte[] NextBody(ProtocolClient client) => client.Body(ApiCalls_Player.CurrencyExchange, new(Exchange));
    }
}
