using System.Data.Common;
using Fernhollow.Server.Content;
using Fernhollow.Server.Hosting;

namespace Fernhollow.Desktop.Installation;

/// <summary>The game's server in this process, on loopback, with its store in the profile. It starts in the background.</summary>
/// <remarks>It listens before it has read its data, so that the game can show its loading screen meanwhile.</remarks>
internal sealed class LocalServer : IDisposable
{
    private const string PortKey = "Port";

    private readonly Task<GameServer> _server;
    private readonly Task<HttpHost> _listening;
    private readonly Task _ready;

    public LocalServer(string profileFolder, LaunchOptions options)
    {
        string Folder() => Directory.CreateDirectory(Path.Combine(profileFolder, "server")).FullName;
        var settings = EnvironmentSettings.ApplyTo(new ServerOptions()) with
        {
            ApiKey = options.ApiKey,
            DevMode = options.Development,
            LogError = Log.Error,
        };
        var data = Task.Factory.StartNew(() => GameData.Load(settings.ContentFolder), TaskCreationOptions.LongRunning);
        _server = Task.Run(() => new GameServer(settings with { DataFolder = Folder() }, data));
        _ready = Task.WhenAll(data, _server);
        _listening = Task.Run(async () =>
        {
            // The port is kept so that links to the server's pages, and what is cached by address, stay good.
            var remembered = new StoredSettings(Path.Combine(Folder(), "address.json"));
            var host = await HttpHost.StartOnLoopbackAsync(_server, Math.Clamp(remembered.GetInt(PortKey), 0, ushort.MaxValue));
            remembered.Set(PortKey, host.Address.Port);
            return host;
        });
    }

    public Uri AwaitAddress()
    {
        Await(_listening);
        return _listening.Result.Address;
    }

    /// <summary>Calls back, on any thread, if the server cannot start; <see cref="ThrowIfFailed"/> then tells why.</summary>
    public void WhenFailed(Action react) =>
        _ready.ContinueWith(_ => react(), CancellationToken.None, TaskContinuationOptions.OnlyOnFaulted, TaskScheduler.Default);

    public void ThrowIfFailed() => Await(_ready);

    public void Dispose()
    {
        // A failed start is for the methods above to report.
        Task.WaitAny(Task.WhenAll(_ready, _listening));
        if (_listening.IsCompletedSuccessfully)
        {
            _listening.Result.DisposeAsync().AsTask().GetAwaiter().GetResult();
        }

        if (_server.IsCompletedSuccessfully)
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
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException or DbException)
        {
            throw new StartException($"its local server fails. {error.Message}");
        }
    }
}
