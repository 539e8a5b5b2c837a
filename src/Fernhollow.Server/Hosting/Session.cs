using Fernhollow.Server.Content;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Hosting;

/// <summary>One transaction, with all that a rule may use during it: the time, the game's data, the players and the store.</summary>
public sealed class Session
{
    private readonly GameServer _server;
    private readonly Dictionary<string, object> _read = [];

    internal Session(GameServer server, Database database)
    {
        _server = server;
        Database = database;
        Now = Options.Clock.GetUtcNow().UtcDateTime;
        Departure = (Now, 0);
        Players = new Players(this);
    }

    public ServerOptions Options => _server.Options;
    public GameData Data => field ??= _server.Data;
    public Database Database { get; }
    public Players Players { get; }
    public Deadlines Deadlines => new(this);

    /// <summary>The UTC time at which the transaction began.</summary>
    public DateTime Now { get; }

    /// <summary>The address under which the caller reached the server.</summary>
    public Uri BaseUrl => new(RequestUrl ?? throw new InvalidOperationException("Only a request has an address."), "/");

    internal Uri? RequestUrl { get; set; }

    /// <summary>When, by its own clock, and under which number the client sent the signed call.</summary>
    internal (DateTime Time, int RequestId) Departure { get; set; }

    internal FeatureSet Features => _server.Features;

    /// <inheritdoc cref="GameServer.Edition"/>
    internal string Edition => _server.Edition;

    public Ranking Ranking(string name) => new(this, name);

    /// <summary>Reads a stored document that many rules look at. The same text gives the same object, so nobody may change it.</summary>
    internal T ReadOnce<T>(string json, Func<string, T> read)
        where T : class
    {
        if (!_read.TryGetValue(json, out var document))
        {
            _read[json] = document = read(json);
        }

        return (T)document;
    }

    /// <summary>A fresh id of 24 hexadecimal digits, for anything that the client must be able to name.</summary>
    public string NewId() => Options.Random.GetHexString(24, lowercase: true);
}
