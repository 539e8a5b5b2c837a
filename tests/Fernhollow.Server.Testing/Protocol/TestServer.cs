using Fernhollow.Server.Content;
using Fernhollow.Server.Hosting;
using Microsoft.Extensions.Time.Testing;

namespace Fernhollow.Server.Testing.Protocol;

/// <summary>A real server in memory, on a virtual clock and with seeded chance. A fault that it logs fails the test.</summary>
public sealed class TestServer : IDisposable
{
    private readonly List<string> _faults = [];

    /// <param name="data">Other data than the shipped, made with <see cref="GameData.With"/>.</param>
    public TestServer(Func<ServerOptions, ServerOptions>? configure = null, GameData? data = null)
    {
        var options = new ServerOptions { Clock = Clock, Random = new Random(1), LogError = _faults.Add, Neighbours = false };
        Server = new GameServer(configure?.Invoke(options) ?? options, data ?? ShippedData);
    }

    public static GameData ShippedData { get; } = GameData.Load(new ServerOptions().ContentFolder);

    public GameServer Server { get; }
    public FakeTimeProvider Clock { get; } = new(new DateTimeOffset(2026, 5, 4, 10, 0, 0, TimeSpan.Zero));

    public ProtocolClient NewPlayer() => ProtocolClient.Create(Server);

    /// <summary>A named player who has the given features.</summary>
    public ProtocolClient NewPlayer(string name, params FeatureType[] features) => ProtocolClient.Create(Server, name, features);

    public void Dispose()
    {
        Server.Dispose();
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }
}
