/*
 * Runs the backend module against an in-process game server and records the traffic and events
 * between them. Start adds a new BackendCoreModule, ties its events to Heard, registers the
 * submodules and waits until the queue is idle, so a test begins with a load that has already
 * ended. Requests pass through a Line, which notes the path and lets an interceptor answer in the
 * server's place. The Line and its server outlive Restart, so a test can see what a second start
 * finds.
 */
using System.Net;
using Fernhollow.Game.Attractions.ProductResearch;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Backend.SubModules;
using Fernhollow.Game.Core.Config;
using Fernhollow.Model.Core;
using Fernhollow.Server.Content;
using Fernhollow.Server.Core;
using Fernhollow.Server.Hosting;

namespace Fernhollow.Game.Tests.Core.Backend;

/// <summary>The backend alone against a real server, with a line between them that a test can disturb.</summary>
internal sealed class BackendHost : TestHost
{
    private static readonly GameData Data = GameData.Load(new ServerOptions().ContentFolder);

    private readonly Line _line;

    /// <summary>
    /// A positive value puts the server's clock ahead of the device's, a negative one behind it.
    /// </summary>
    public BackendHost(double serverAheadSeconds = 0)
        : this(new DeviceClock(StartTime), serverAheadSeconds) { }

    /// <summary>
    /// The constructors are chained so that one DeviceClock drives both device and server, and one
    /// Line goes to the base class as well as into the field.
    /// </summary>
    private BackendHost(DeviceClock clock, double serverAheadSeconds)
        : this(clock, new Line(new GameServer(new ServerOptions { Clock = new ShiftedClock(clock, serverAheadSeconds) }, Data))) { }

    private BackendHost(DeviceClock clock, Line line)
        : base(options => options with { Clock = clock, Http = line, LongestFrame = TimeSpan.FromSeconds(10) })
    {
        // Has to be set before Start, which clears Sent through it.
        _line = line;
        NetworkPatience = TimeSpan.Zero;
        Start();
    }

    /// <summary>The paths that were sent, in order.</summary>
    public List<string> Sent => _line.Sent;

    /// <summary>The backend's events, and what the tests' handlers add.</summary>
    public List<string> Heard { get; } = [];

    public static Task<HttpResponseMessage> Answer(int status, string body) =>
        Task.FromResult(new HttpResponseMessage((HttpStatusCode)status) { Content = new StringContent(body) });

    /// <summary>Replaces the answers of the paths for which the function gives one; it is also handed the real server's call.</summary>
    public void Intercept(Func<string, Func<Task<HttpResponseMessage>>, Task<HttpResponseMessage>?>? interceptor) =>
        _line.Interceptor = interceptor;

    public T OnServer<T>(Func<Player, T> work) => _line.Server.WithPlayer(Credentials.PlayerId, work);

    public void OnServer(Action<Player> work) => _line.Server.WithPlayer(Credentials.PlayerId, work);

    public void Settle() => WaitUntil(() => BackendCoreModule.Module.IsIdle, 200);

    /// <summary>
    /// Heard and the interceptor are kept, so events of earlier starts stay in the list; Sent
    /// begins anew in Start.
    /// </summary>
    public void Restart()
    {
        RestartHost();
        Start();
    }

    protected override void OnDisposed() => _line.Server.Dispose();

    private void Start()
    {
        // The handlers are attached before loading starts, or events raised during the load would
        // be missed.
        var backend = Add(new BackendCoreModule());
        backend.OnError += error => Heard.Add($"error {error}");
        backend.OnCriticalError += error => Heard.Add($"critical {error}");
        backend.OnNeedReload += reason => Heard.Add($"reload {reason}");
        backend.OnAccountBanned += _ => Heard.Add("banned");
        backend.OnConnectionChanged += offline => Heard.Add(offline ? "offline" : "online");
        backend.OnMaintenanceChanged += on => Heard.Add(on ? "maintenance" : "open");
        backend.SetApiKey(SharedSettings.Shipped.ApiKey, "http://localhost/");
        // From here on Sent holds the requests of this start alone.
        Sent.Clear();
        backend.RegisterSubModule<SubModule_Config>();
        backend.StartLoading();
        backend.RegisterSubModule<SubModule_Notification>();
        backend.RegisterSubModule<SubModule_Research>();
        Settle();
    }

    private sealed class ShiftedClock(TimeProvider clock, double seconds) : TimeProvider
    {
        public override long TimestampFrequency => clock.TimestampFrequency;

        /// <summary>
        /// Just the calendar time is shifted. Timestamps are passed on as they are, so elapsed time
        /// is equal on both sides.
        /// </summary>
        public override DateTimeOffset GetUtcNow() => clock.GetUtcNow().AddSeconds(seconds);

        public override long GetTimestamp() => clock.GetTimestamp();
    }

    private sealed class Line(GameServer server) : DelegatingHandler(new InProcessHandler(server))
    {
        public GameServer Server => server;
        public List<string> Sent { get; } = [];
        public Func<string, Func<Task<HttpResponseMessage>>, Task<HttpResponseMessage>?>? Interceptor { get; set; }

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            var path = request.RequestUri?.LocalPath.TrimStart('/') ?? "";
            // Noted before the interceptor runs, so replaced and lost requests count too, and an
            // interceptor already finds its own request in Sent.
            Sent.Add(path);
            // No interceptor, or null from it, leads to the real server. An interceptor that has
            // called the server itself and then gives null makes it handle the request twice.
            return Interceptor?.Invoke(path, () => base.SendAsync(request, cancellationToken))
                ?? base.SendAsync(request, cancellationToken);
        }
    }
}
