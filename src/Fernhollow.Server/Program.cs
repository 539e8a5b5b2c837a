using System.Data.Common;
using System.Runtime.InteropServices;
using Microsoft.Extensions.Configuration;

namespace Fernhollow.Server;

internal static class Program
{
    private const string Usage =
        "Usage: Fernhollow.Server --data DIR [--urls http://127.0.0.1:5080] [--api-key KEY] [--dev] [--no-neighbours]";

    private const string UrlsKey = "urls";
    private const string DefaultUrls = "http://127.0.0.1:5080";

    private static readonly Dictionary<string, string> Switches = new()
    {
        ["--data"] = nameof(ServerOptions.DataFolder),
        ["--api-key"] = nameof(ServerOptions.ApiKey),
    };

    private static readonly Dictionary<string, string> Flags = new()
    {
        ["--dev"] = $"--{nameof(ServerOptions.DevMode)}=true",
        ["--no-neighbours"] = $"--{nameof(ServerOptions.Neighbours)}=false",
    };

    private static async Task<int> Main(string[] args)
    {
        if (ReadSettings(args) is not ({ DataFolder: not null } options, var urls))
        {
            Console.Error.WriteLine(Usage);
            return 2;
        }

        try
        {
            using var server = new GameServer(options);
            await using var host = await HttpHost.StartAsync(Task.FromResult(server), urls);
            Console.WriteLine($"Fernhollow server listening on {host.Address}");
            await UntilAskedToStop();
            return 0;
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException or DbException)
        {
            Console.Error.WriteLine($"The server cannot start: {error.Message}");
            return 1;
        }
    }

    /// <summary>Null for a mistaken command line, since a misspelt key must not leave the shipped one in force.</summary>
    private static (ServerOptions? Options, string Urls)? ReadSettings(string[] args)
    {
        try
        {
            // Any other setting goes by its own name: --ContentFolder DIR, or FERNHOLLOW_ContentFolder in the environment.
            string[] words = [.. args.Select(word => Flags.GetValueOrDefault(word, word))];
            var given = new ConfigurationBuilder().AddCommandLine(words, Switches).Build();
            var settings = new ConfigurationBuilder().AddEnvironmentVariables("FERNHOLLOW_").AddConfiguration(given).Build();
            var names = typeof(ServerOptions).GetProperties().Select(option => option.Name).Append(UrlsKey);
            return given.GetChildren().All(setting => names.Contains(setting.Key, StringComparer.OrdinalIgnoreCase))
                ? (settings.Get<ServerOptions>(), settings[UrlsKey] ?? DefaultUrls)
                : null;
        }
        catch (Exception error) when (error is FormatException or InvalidOperationException)
        {
            Console.Error.WriteLine(error.Message);
            return null;
        }
    }

    private static async Task UntilAskedToStop()
    {
        var asked = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);
        await asked.Task;

        void Stop(PosixSignalContext signal)
        {
            signal.Cancel = true;
            asked.TrySetResult();
        }
    }
}
