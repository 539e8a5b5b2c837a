using System.Data.Common;
using System.Net.Sockets;
using Fernhollow.Server.Content;
using Fernhollow.Server.Hosting;

namespace Fernhollow.Desktop.Installation;

/// <summary>The game's server in this process, on loopback, with its store in the profile. It starts in the background.</summary>
/// <remarks>Its port, store and data get ready side by side, and a call waits only for what it needs.</remarks>
internal sealed class LocalServer : IDisposable
{
    private const string PortKey = "Port";

    private readonly Task<LoopbackPort> _port;
    private readonly Task<GameServer> _server;
    private readonly Task<HttpHost> _host;
    private readonly Task _ready;

    public LocalServer(string profileFolder, LaunchOptions options)
    {
        var folder = Path.Combine(profileFolder, "server");
        _port = Background.Run(() => OpenPort(folder));
        var data = Background.Run(() => GameData.Load(Settings(folder, options).ContentFolder));
        _server = Background.Run(() => new GameServer(Settings(folder, options), data));
        _host = Task.Run(async () => await HttpHost.StartAsync(_server, await _port));
        _ready = Task.WhenAll(data, _server, _host);
    }

    public Uri AwaitAddress()
    {
        Await(_port);
        return _port.Result.Address;
    }

    /// <summary>Calls back, on any thread, if the server cannot start; <see cref="ThrowIfFailed"/> then tells why.</summary>
    public void WhenFailed(Action react) =>
        _ready.ContinueWith(_ => react(), CancellationToken.None, TaskContinuationOptions.OnlyOnFaulted, TaskScheduler.Default);

    public void ThrowIfFailed() => Await(_ready);

    public void Dispose()
    {
        // A failed start is for the methods above to report.
        Task.WaitAny(_ready);
        if (_host.IsCompletedSuccessfully)
        {
            _host.Result.DisposeAsync().AsTask().GetAwaiter().GetResult();
        }

        if (_server.IsCompletedSuccessfully)
        {
            _server.Result.Dispose();
        }
    }

    private static ServerOptions Settings(string folder, LaunchOptions options) => EnvironmentSettings.ApplyTo(new ServerOptions()) with
    {
        DataFolder = folder,
        ApiKey = options.ApiKey,
        DevMode = options.Development,
        LogError = Log.Error,
    };

    // The port is kept so that links to the server's pages, and what is cached by address, stay good.
    private static LoopbackPort OpenPort(string folder)
    {
        var remembered = new StoredSettings(Path.Combine(Directory.CreateDirectory(folder).FullName, "address.json"));
        var port = new LoopbackPort(Math.Clamp(remembered.GetInt(PortKey), 0, ushort.MaxValue));
        remembered.Set(PortKey, port.Address.Port);
        WarmUp.Calls(port.Address);
        return port;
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
}
