/*
 * Starts the server from the command line and the environment, and keeps it running until a signal
 * asks it to stop. ReadSettings merges both sources and answers null after printing what is wrong,
 * upon which Main prints the usage and returns 2. Otherwise the store is checked, the HTTP host is
 * started and Main waits. It returns 0 after a requested stop and 1 when files or the database
 * prevent the start.
 */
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

    /// <summary>
    /// The short names must be written exactly so, while the full names of the settings are matched
    /// without regard to case.
    /// </summary>
    private static readonly Dictionary<string, string> s_shortNames = new()
    {
        ["data"] = nameof(ServerOptions.DataFolder),
        ["api-key"] = nameof(ServerOptions.ApiKey),
    };

    /// <summary>
    /// These words stand alone and take no value, so the word after them is read as a new option.
    /// </summary>
    private static readonly Dictionary<string, (string Name, string Value)> s_flags = new()
    {
        ["--dev"] = (nameof(ServerOptions.DevMode), "true"),
        ["--no-neighbours"] = (nameof(ServerOptions.Neighbours), "false"),
    };

    // Any other setting goes by its own name: --ContentFolder DIR, or FERNHOLLOW_ContentFolder in the environment.
    private static readonly HashSet<string> s_settings = new(
        typeof(ServerOptions).GetProperties().Select(option => option.Name).Append(UrlsKey), StringComparer.OrdinalIgnoreCase);

    private static async Task<int> Main(string[] args)
    {
        // The pattern fails in three cases: the settings were mistaken, nothing was set from which
        // options could be built, or no data folder was given.
        if (ReadSettings(args) is not ({ DataFolder: not null } options, var urls))
        {
            Console.Error.WriteLine(Usage);
            return 2;
        }

        try
        {
            using var server = new GameServer(options);
            // Done before the host starts, so a store that fails the check ends the program before
            // it accepts any request. On the way out the host is disposed first and the server
            // after it.
            server.CheckStore();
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

    /// <summary>Null for a mistaken command line, since no slip may leave the shipped key in force.</summary>
    private static (ServerOptions? Options, string Urls)? ReadSettings(string[] args)
    {
        try
        {
            // The later source wins, so an option on the command line overrides the same setting
            // in the environment.
            var settings = new ConfigurationBuilder().AddEnvironmentVariables("FERNHOLLOW_").AddInMemoryCollection(Given(args)).Build();
            // FERNHOLLOW_API_KEY arrives as API_KEY. Without its underscore it is a known setting,
            // but as written it is not, so it would be silently ignored and is reported instead. A
            // known name with a blank value is a slip too, while an unrelated name passes.
            var slip = settings.GetChildren().FirstOrDefault(IsSlip);
            // The exception is caught just below, together with the binder's own for a value it
            // cannot convert, so both end in a message and null.
            return slip is null
                ? (settings.Get<ServerOptions>(), settings[UrlsKey] ?? DefaultUrls)
                : throw new FormatException($"The setting {slip.Key} is blank or misspelt.");
        }
        catch (Exception error) when (error is FormatException or InvalidOperationException)
        {
            Console.Error.WriteLine(error.Message);
            return null;
        }
    }

    // Other programs' settings may stand in the environment too, but FERNHOLLOW_API_KEY can only mean ApiKey.
    private static bool IsSlip(IConfigurationSection setting) =>
        s_settings.Contains(setting.Key.Replace("_", "")) && (!s_settings.Contains(setting.Key) || string.IsNullOrWhiteSpace(setting.Value));

    private static Dictionary<string, string?> Given(string[] args)
    {
        // An option given twice keeps its last value, even if the two are written in different
        // case.
        var given = new Dictionary<string, string?>(StringComparer.OrdinalIgnoreCase);
        var words = new Queue<string>(args);
        while (words.TryDequeue(out var word))
        {
            // A flag uses up one word. ReadOption may take a second one from the queue as the
            // value.
            var (name, value) = s_flags.TryGetValue(word, out var flag) ? flag : ReadOption(word, words);
            given[name] = value;
        }

        return given;
    }

    /// <param name="word">An option alone, whose value comes next, or the two joined by "=".</param>
    private static (string Name, string Value) ReadOption(string word, Queue<string> rest)
    {
        if (!word.StartsWith("--", StringComparison.Ordinal))
        {
            // Not quoted, for it may be part of a key.
            throw new FormatException("There is a word that belongs to no option.");
        }

        // Only the first equals sign divides, so --ContentFolder=a=b gives the value a=b.
        var parts = word.Split('=', 2);
        var name = s_shortNames.GetValueOrDefault(parts[0][2..], parts[0][2..]);
        if (!s_settings.Contains(name))
        {
            throw new FormatException($"There is no option {parts[0]}.");
        }

        // The value is the joined part, or else the next word. If there is none it is empty, which
        // the next check refuses.
        var value = parts is [_, var joined] ? joined : rest.TryDequeue(out var next) ? next : "";
        // A value that starts with two dashes is taken for a forgotten one: --data --dev fails
        // instead of naming a folder --dev.
        return string.IsNullOrWhiteSpace(value) || value.StartsWith("--", StringComparison.Ordinal)
            ? throw new FormatException($"{parts[0]} needs a value.")
            : (name, value);
    }

    private static async Task UntilAskedToStop()
    {
        // Without this option the rest of Main, including the shutdown, could run inside the
        // signal handler that completes the task.
        var asked = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);
        await asked.Task;

        void Stop(PosixSignalContext signal)
        {
            // Keeps the signal from ending the process at once, so that Main can go on and dispose
            // the host and the server.
            signal.Cancel = true;
            // A second signal may arrive before the handlers are removed. The Try form then does
            // nothing, where SetResult would throw.
            asked.TrySetResult();
        }
    }
}
