using System.Data.Common;
using Fernhollow.Server.Hosting;

namespace Fernhollow.Desktop.Installation;

/// <summary>The game's server in this process, on loopback, with its store in the profile. It starts in the background.</summary>
internal sealed class LocalServer : IDisposable
{
    private const string PortKey = "Port";

    private readonly Task<HttpHost> _listening;
    private GameServer? _server;

    public LocalServer(string profileFolder, LaunchOptions options) => _listening = Task.Run(async () =>
    {
        var folder = Directory.CreateDirectory(Path.Combine(profileFolder, "server")).FullName;
        _server = new GameServer(EnvironmentSettings.ApplyTo(new ServerOptions()) with
        {
            DataFolder = folder,
            ApiKey = options.ApiKey,
            DevMode = options.Development,
            LogError = Log.Error,
        });

        // The port is kept so that links to the server's pages, and what is cached by address, stay good.
        var remembered = new StoredSettings(Path.Combine(folder, "address.json"));
        var host = await HttpHost.StartOnLoopbackAsync(_server, Math.Clamp(remembered.GetInt(PortKey), 0, ushort.MaxValue));
        remembered.Set(PortKey, host.Address.Port);
        return host;
    });

    public Uri AwaitAddress()
    {
        try
        {
            return _listening.GetAwaiter().GetResult().Address;
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException or DbException)
        {
            throw new StartException($"its local server fails. {error.Message}");
        }
    }

    public void Dispose()
    {
        // A failed start is for AwaitAddress to report.
        Task.WaitAny(_listening);
        if (_listening.IsCompletedSuccessfully)
        {
            _listening.Result.DisposeAsync().AsTask().GetAwaiter().GetResult();
        }

        _server?.Dispose();
    }
}
