using System.Data.Common;
using System.Net.Sockets;
using Fernhollow.Server.Content;
using Fernhollow.Server.Hosting;

namespace Fernhollow.Desktop.Installation;

/// <summary>The game's server in this process, on loopback, with its store in the profile.</summary>
/// <remarks>Its port opens at once. Calls wait there until <see cref="Start"/>, and after it only for what they need.</remarks>
internal sealed class LocalServer : IDisposable
{
    private const string PortKey = "Port";

    private readonly string _folder;
    private readonly LaunchOptions _options;
    private readonly Task<LoopbackPort> _port;
    private Task<GameServer>? _server;
    private Task<HttpHost>? _host;
    private Task _ready = Task.CompletedTask;

    public LocalServer(string profileFolder, LaunchOptions options)
    {
        _folder = Path.Combine(profileFolder, "server");
        _options = options;
        _port = Background.Run(OpenPort);
    }

    public Uri AwaitAddress()
    {
        Await(_port);
        return _port.Result.Address;
    }

    /// <summary>Gets the data, the store and the web server ready, side by side in the background.</summary>
    /// <param name="whenFailed">Called, on any thread, if the server cannot start; <see cref="ThrowIfFailed"/> then tells why.</param>
    public void Start(Action whenFailed)
    {
        var data = Background.Run(() => GameData.Load(Settings().ContentFolder, Settings().Clock.GetUtcNow().UtcDateTime));
        _server = Background.Run(() => new GameServer(Settings(), data));
        _host = Task.Run(async () => await HttpHost.StartAsync(_server, await _port));
        _ready = Task.WhenAll(data, _server, _host);
        _ready.ContinueWith(_ => whenFailed(), CancellationToken.None, TaskContinuationOptions.OnlyOnFaulted, TaskScheduler.Default);
        WarmUp.Calls(AwaitAddress());
    }

    public void ThrowIfFailed() => Await(_ready);

    public void Dispose()
    {
        // A failed start is for the methods above to report.
        Task.WaitAny(_ready);
        if (_host is { IsCompletedSuccessfully: true })
        {
            _host.Result.DisposeAsync().AsTask().GetAwaiter().GetResult();
        }

        if (_server is { IsCompletedSuccessfully: true })
        {
            _server.Result.Dispose();
        }
    }

    private static void Await(Task start)
    {
        try
        {
            start.GetAwaiter().GetResult();
        }
        catch (Exception error)
            when (error is IOException or InvalidDataException or UnauthorizedAccessException or DbException or SocketException)
        {
            throw new StartException($"its local server fails. {error.Message}");
        }
    }

    private ServerOptions Settings() => EnvironmentSettings.ApplyTo(new ServerOptions()) with
    {
        DataFolder = _folder,
        ApiKey = _options.ApiKey,
        DevMode = _options.Development,
        Neighbours = _options.Neighbours,
        LogError = Log.Error,
    };

    // The port is kept so that links to the server's pages, and what is cached by address, stay good.
    private LoopbackPort OpenPort()
    {
        var remembered = new StoredSettings(Path.Combine(Directory.CreateDirectory(_folder).FullName, "address.json"));
        var port = new LoopbackPort(Math.Clamp(remembered.GetInt(PortKey), 0, ushort.MaxValue));
        remembered.Set(PortKey, port.Address.Port);
        return port;
    }
}
