/*
 * Turns the command line into an immutable record that the rest of the start reads. TryParse
 * queues the words and folds them one by one into a record of defaults, each step giving a changed
 * copy. An option with a value takes the next word from the same queue, so the loop goes on after
 * it. Mistakes travel inside as FormatException and leave as one line of text.
 */
using System.Diagnostics.CodeAnalysis;
using Fernhollow.Model.Core;

namespace Fernhollow.Desktop;

/// <summary>What the command line asks for.</summary>
internal sealed record LaunchOptions
{
    public const string Usage = """
        Fernhollow, a gardening game.

        Options:
          --profile DIR   Keep all that this installation stores in DIR (default: your data folder).
          --portrait      Use the upright layout.
          --dev           Play in development mode, with the developer's tools.
          --no-neighbours Play without the computer-run neighbours.
          --server URL    Play on that server and start no local one. Each server needs a profile of its own.
          --api-key KEY   The key that the server expects.
          --help          Show this text.

        The keys that game and server share are read from the environment, where it has them: FERNHOLLOW_ followed by
        NewsSecret, StatisticsKey, PortalKey, ReportSecret, PaymentSalt, StoreKey, CrossPromotionSecret or SupportSalt.
        """;

    /// <summary>
    /// DoNotVerify gives the path even where the folder does not exist yet; without it the result
    /// would be empty and the profile would land in the working directory.
    /// </summary>
    public string ProfileFolder { get; private init; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
        "Fernhollow");

    public bool Portrait { get; private init; }

    public bool Development { get; private init; }

    public bool Neighbours { get; private init; } = true;

    /// <summary>
    /// Null means that this process runs a local server of its own.
    /// </summary>
    public Uri? Server { get; private init; }

    public string ApiKey { get; private init; } = SharedSettings.Shipped.ApiKey;

    public bool Help { get; private init; }

    /// <summary>
    /// Reading goes on after --help, so a wrong word behind it is still a mistake. On failure,
    /// options holds what was read before the mistake.
    /// </summary>
    public static bool TryParse(string[] args, out LaunchOptions options, [NotNullWhen(false)] out string? mistake)
    {
        var words = new Queue<string>(args);
        (options, mistake) = (new LaunchOptions(), null);
        try
        {
            while (words.TryDequeue(out var word))
            {
                options = options.With(word, words);
            }
        }
        catch (FormatException error)
        {
            mistake = error.Message;
        }

        return mistake is null;
    }

    /// <summary>
    /// Refuses a word that starts with two dashes, so "--profile --dev" complains instead of naming
    /// a folder "--dev". A single dash passes.
    /// </summary>
    private static string ValueOf(string option, Queue<string> rest) =>
        rest.TryDequeue(out var value) && value is not ("" or ['-', '-', ..])
            ? value
            : throw new FormatException($"{option} needs a value.");

    private static Uri WebAddress(string text) =>
        Uri.TryCreate(text, UriKind.Absolute, out var address) && address.Scheme is "http" or "https"
            ? address
            : throw new FormatException("--server needs an address that starts with http:// or https://.");

    /// <summary>
    /// A repeated option overwrites the earlier one: after "--profile a --profile b" the folder is
    /// b. Case counts.
    /// </summary>
    private LaunchOptions With(string option, Queue<string> rest) => option switch
    {
        "--profile" => this with { ProfileFolder = ValueOf(option, rest) },
        "--portrait" => this with { Portrait = true },
        "--dev" => this with { Development = true },
        "--no-neighbours" => this with { Neighbours = false },
        "--server" => this with { Server = WebAddress(ValueOf(option, rest)) },
        "--api-key" => this with { ApiKey = ValueOf(option, rest) },
        "--help" or "-h" => this with { Help = true },
        _ => throw new FormatException($"There is no option \"{option}\"."),
    };
}
