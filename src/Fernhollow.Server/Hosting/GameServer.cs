using System.Net;
using Fernhollow.Server.Content;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Hosting;

/// <summary>The game's server without its socket: <see cref="HttpHost"/> or <see cref="InProcessHandler"/> brings it requests.</summary>
public sealed class GameServer : IDisposable
{
    private static readonly TimeSpan SecondTry = TimeSpan.FromHours(1);

    // Clocks are corrected by moments all the time.
    private static readonly TimeSpan LeastSetBack = TimeSpan.FromSeconds(1);

    private readonly Database _database;
    private readonly CurrentData _data;

    /// <summary>The clock at the last request, and the timer, which nobody can set.</summary>
    private (DateTime Date, long Timer)? _lastSeen;

    /// <param name="data">Data that is already loaded, to share between servers; null reads the content folder.</param>
    public GameServer(ServerOptions options, GameData? data = null)
        : this(options, Task.FromResult(data ?? GameData.Load(options.ContentFolder, options.Clock.GetUtcNow().UtcDateTime))) { }

    /// <param name="data">Data that may still be loading; only the calls that need it wait for it.</param>
    public GameServer(ServerOptions options, Task<GameData> data)
    {
        Options = options;
        _data = new CurrentData(data, options.Clock);
        Features = new FeatureSet(Routes);
        _database = new Database(options.DataFolder);
        try
        {
            _database.InTransaction(() =>
            {
                History.CatchUp(_database, [Players.History, .. Features.Histories]);
                return None.Value;
            });
        }
        catch
        {
            _database.Dispose();
            throw;
        }
    }

    public ServerOptions Options { get; }
    public Routes Routes { get; } = new();

    /// <summary>The game's data, with a calendar that moves on by itself; setting it publishes a new configuration.</summary>
    public GameData Data
    {
        get => _data.Get();
        set => _data.Publish(value);
    }

    internal FeatureSet Features { get; }

    /// <inheritdoc cref="CurrentData.Edition"/>
    internal string Edition => _data.Edition;

    /// <summary>Learns the records that players are stored as, ahead of the first call. Any thread may call this.</summary>
    public static void LearnPlayers() => StoredJson.Learn(
    [
        typeof(User),
        .. typeof(GameServer).Assembly.GetTypes().Where(type => type.IsClass && type.IsAssignableTo(typeof(IPlayerState))),
    ]);

    public Reply Handle(Incoming request)
    {
        try
        {
            var route = Routes.Find(request) ?? throw new Refusal("unknown_call", HttpStatusCode.NotFound);
            request.ReadBody(route.MostBytes);
            return route.Answer(this, request);
        }
        catch (Exception fault)
        {
            return Explain(fault, request);
        }
    }

    /// <summary>Runs the work as one transaction, storing every player that it changed.</summary>
    public T Transact<T>(Func<Session, T> work) => _database.InTransaction(() =>
    {
        var session = new Session(this, _database);
        var result = work(session);
        session.Players.Save();
        return result;
    });

    /// <inheritdoc cref="Transact{T}"/>
    public void Transact(Action<Session> work) => Transact(session =>
    {
        work(session);
        return None.Value;
    });

    /// <summary>Makes the answer to a request that could not be carried out.</summary>
    internal Reply Explain(Exception fault, Incoming request)
    {
        switch (fault)
        {
            case Refusal refusal:
                return refusal.Reply ?? Reply.Error(refusal.Error, refusal.Status);
            case OverflowException:
                // The server's arithmetic is checked, so that no rule has to fear an amount that wraps around.
                return Reply.Error(Errors.InvalidAmount, HttpStatusCode.BadRequest);
            default:
                // The path alone: bodies and queries hold credentials.
                Options.LogError($"{request.Method} {request.Path} failed: {fault}");
                return Reply.Error("server_error", HttpStatusCode.InternalServerError);
        }
    }

    /// <summary>Runs a request's transaction, after whatever has fallen due.</summary>
    internal T TransactFor<T>(Incoming request, Func<Session, T> work)
    {
        FollowClock();
        SettleDeadlines();
        return Transact(session =>
        {
            session.RequestUrl = request.Url;
            return work(session);
        });
    }

    /// <summary>Reads or changes a stored player outside any request.</summary>
    public T WithPlayer<T>(string id, Func<Player, T> work) => Transact(session => work(session.Players.Known(id)));

    /// <inheritdoc cref="WithPlayer{T}"/>
    public void WithPlayer(string id, Action<Player> work) => Transact(session => work(session.Players.Known(id)));

    /// <inheritdoc cref="Database.Check"/>
    public void CheckStore() => _database.Check(Players.DamagedRecord);

    public void Dispose() => _database.Dispose();

    private void FollowClock() => Transact(session =>
    {
        var expected = _lastSeen is var (date, timer) ? date + Options.Clock.GetElapsedTime(timer) : Replays.LastAnswer(session);
        _lastSeen = (session.Now, Options.Clock.GetTimestamp());
        if (expected - session.Now is var by && by >= LeastSetBack)
        {
            StoredDates.MoveBack(session, "replays", "answered", by);
            session.Deadlines.MoveBack(by);
            StoredDates.MoveBack(session, "player_state", "rowid", "json", by);
            Features.Tell(feature => feature.OnClockSetBack(session, by));
        }
    });

    // Each in a transaction of its own, so that no refusal undoes one and no faulty one holds up the server.
    private void SettleDeadlines()
    {
        Deadline? deadline;
        do
        {
            deadline = null;
            try
            {
                Transact(session =>
                {
                    deadline = session.Deadlines.TakeDue();
                    if (deadline is not null)
                    {
                        Routes.Deadlines[deadline.Kind](session, deadline);
                    }
                });
            }
            catch (Exception fault) when (deadline is { } failed)
            {
                Options.LogError($"{failed} is put off: {fault}");
                Transact(session => session.Deadlines.Set(failed.Kind, failed.Subject, session.Now + SecondTry));
            }
        }
        while (deadline is not null);
    }
}
