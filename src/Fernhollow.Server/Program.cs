using System.Runtime.InteropServices;
using Microsoft.Extensions.Configuration;

namespace Fernhollow.Server;

internal static class Program
{
    private const string Usage = "Usage: Fernhollow.Server --data DIR [--urls http://127.0.0.1:5080] [--api-key KEY] [--dev]";
    private const string DefaultUrls = "http://127.0.0.1:5080";

    private static readonly Dictionary<string, string> Switches = new()
    {
        ["--data"] = nameof(ServerOptions.DataFolder),
        ["--api-key"] = nameof(ServerOptions.ApiKey),
    };

    private static async Task<int> Main(string[] args)
    {
        // Any other setting goes by its own name: --ContentFolder DIR, or FERNHOLLOW_ContentFolder in the environment.
        var settings = new ConfigurationBuilder()
            .AddEnvironmentVariables("FERNHOLLOW_")
            .AddCommandLine([.. args.Select(word => word == "--dev" ? $"--{nameof(ServerOptions.DevMode)}=true" : word)], Switches)
            .Build();
        if (settings.Get<ServerOptions>() is not { DataFolder: not null } options)
        {
            Console.Error.WriteLine(Usage);
            return 2;
        }

        try
        {
            using var server = new GameServer(options);
            await using var host = await HttpHost.StartAsync(server, settings["urls"] ?? DefaultUrls);
            Console.WriteLine($"Fernhollow server listening on {host.Address}");
            await UntilAskedToStop();
            return 0;
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"The server cannot start: {error.Message}");
            return 1;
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
