using Fernhollow.Foundation.Statistics.Queue;
using Fernhollow.Foundation.Statistics.Records;

namespace Fernhollow.Foundation.Statistics;

/// <summary>The statistics client, as its service uses it.</summary>
public interface IGameStats
{
    LoggingHandler LoggingHandler { get; }

    void Init(string? apiKey, string? playerId, string? supportKey, int userLevel, bool dev);

    void UpdateUserLevel(int level);

    /// <summary>Logs language, device and region, once for each installation.</summary>
    void OneTimeLogs();
}

/// <summary>The statistics client: it knows the player and the session, and feeds the queue.</summary>
public sealed class GameStats : IGameStats
{
    private const string TrackedKey = $"{Application.Identifier}_stats_tracked";
    private const int MostEarlyRecords = 100;

    private readonly string _urlLive, _urlDev;
    private readonly List<Action> _early = [];
    private GameStatsHandler? _queue;

    public GameStats(string urlLive, string urlDev)
    {
        (_urlLive, _urlDev) = (urlLive, urlDev);
        LoggingHandler = new LoggingHandler(this);
    }

    public LoggingHandler LoggingHandler { get; }

    /// <summary>Whether <see cref="Init"/> has succeeded.</summary>
    public bool IsRunning => _queue is not null;

    public bool RequestInProgress => _queue is { RequestInProgress: true };

    public string PlayerId { get; private set; } = "";

    public string SupportKey { get; private set; } = "";

    public int UserLevel { get; private set; }

    public DateTime SessionStartTime { get; private set; }

    public DateTime SessionEndTime { get; private set; }

    public void Init(string? apiKey, string? playerId, string? supportKey, int userLevel, bool dev)
    {
        if (string.IsNullOrEmpty(playerId) || string.IsNullOrEmpty(apiKey) || string.IsNullOrEmpty(supportKey))
        {
            var missing = string.IsNullOrEmpty(playerId) ? "player ID" : string.IsNullOrEmpty(apiKey) ? "api key" : "support key";
            Log.Error($"[GameStats] Invalid {missing}");
            return;
        }

        (PlayerId, SupportKey, UserLevel) = (playerId, supportKey, userLevel);
        _queue = Scene.Find<GameStatsHandler>()
            ?? Scene.Root.Add(new Node(nameof(GameStatsHandler)) { KeepAcrossScenes = true }).Add(new GameStatsHandler());
        _queue.Init(dev ? _urlDev : _urlLive, apiKey, this);
        _early.ForEach(static log => log());
        _early.Clear();
    }

    public void UpdateUserLevel(int level) => UserLevel = level;

    public void OneTimeLogs()
    {
        if (IsRunning && !Application.Settings.Has(TrackedKey))
        {
            LoggingHandler.LogLanguage();
            LoggingHandler.LogDevice();
            LoggingHandler.LogRegion();
            Application.Settings.Set(TrackedKey, 1);
        }
    }

    public void AddRequest(IRequest request)
    {
        SetEndTime(delay: 0);
        ResendRequest(request);
    }

    /// <summary>Queues a request without counting it as a sign of life of this session.</summary>
    public void ResendRequest(IRequest request) => _queue?.SendRequest(request);

    public void RestoreRequestFromData(string? route, string data)
    {
        if (RequestFactory.CreateRequestByRoute(route) is { } request and not (LogSessionRequest or LogPlayerRequest))
        {
            request.RestoreContent(data);
            ResendRequest(request);
        }
    }

    /// <summary>Takes over what an earlier version of the game left unsent.</summary>
    public void LoadOfflineData() => _queue?.StartRoutine(new OfflineDataHandler(this).LoadRequests());

    public void SetStartTime() => SessionStartTime = Time.UtcNow;

    public void SetEndTime(int delay) => SessionEndTime = Time.UtcNow.AddSeconds(delay);

    /// <summary>Logs now or, since a record needs its player, as soon as the client has started.</summary>
    internal void WhenRunning(Action log)
    {
        if (IsRunning)
        {
            log();
        }
        else if (_early.Count < MostEarlyRecords)
        {
            _early.Add(log);
        }
    }

    internal IRequest Sign(IRequest request, int? userLevel = null)
    {
        if (request.GetContent() is { } record)
        {
            record.PlayerId = PlayerId;
            record.UserLevel = userLevel ?? UserLevel;
        }

        return request;
    }

    internal IRequest CreatePlayerRequest() =>
        Sign(new LogPlayerRequest(new() { Referer = LoggingHandler.Referer, Role = LoggingHandler.PlayerRole, SupportKey = SupportKey }));

    internal IRequest CreateSessionRequest() =>
        Sign(new LogSessionRequest(new() { Start = Milliseconds(SessionStartTime), End = Milliseconds(SessionEndTime) }));

    private static long Milliseconds(DateTime time) => (long)(time - DateTime.UnixEpoch).TotalMilliseconds;
}
