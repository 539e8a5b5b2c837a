using System.Globalization;
using System.Text.RegularExpressions;
using Fernhollow.Server.Hosting;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Tests.Runner;

// Calls, and what they change in the player's stored documents.
public static partial class Story
{
    private const int LongestValue = 160, LineLength = 110;

    /// <summary>What the client saves for itself, when it did, what the neighbours are up to, and the code that moves a garden.</summary>
    private const string Untold = "'blobs', 'last-save', 'neighbours', 'transfer'";

    /// <summary>When the server last let pests and customers come, which it does at every look at a garden.</summary>
    private static readonly HashSet<string> s_untoldChanges = ["SettledUntil", "PestsRolledAt", "NextArrival"];

    /// <summary>What is in every request or answer, and dates that are written in the device's own way.</summary>
    private static readonly string[] s_untoldMembers =
    [
        .. Wire.ToObject(new GeneralInformation("", "", "", default, 0, null)).Properties().Select(member => member.Name),
        .. Wire.ToObject(new BaseResponse(true, false, default, default)).Properties().Select(member => member.Name),
        "SendTime", "DateString",
    ];

    /// <summary>The player's documents, to be held against those after a call.</summary>
    public static JObject Stored(GameServer server, string player) => !IsTold ? [] : Wire.Read<JObject>(
        server.Transact(session => session.Database.Text(
            $"SELECT json_group_object(key, json(json)) FROM player_state WHERE player = $1 AND key NOT IN ({Untold})", player)) ?? "{}");

    /// <summary>Tells a call that was refused or has changed the player.</summary>
    /// <param name="call">Its path, and who else than the journey's player made it.</param>
    /// <param name="answer">Told of a call that has changed nothing; null for a call that is of no interest then.</param>
    public static void TellCall(
        GameServer server, string player, string call, string request, JObject before, string? answer, bool isRefused)
    {
        if (!IsTold)
        {
            return;
        }

        if (answer is not null && Wire.Read<GetTransferCodeResponse>(answer).TransferCode is { Length: > 0 } code)
        {
            Conceal(code);
        }

        var changes = Folded(Changes(before, Stored(server, player))).ToList();
        if (isRefused)
        {
            Tell($"{call} {Body(request)} is refused: {Body(answer!)}");
        }
        else if (changes is not [])
        {
            Tell(changes.Select(change => $"  {change}").Prepend($"{call} {Body(request)}"));
        }
        else if (answer is not null && Body(answer) is not "{}" and var said)
        {
            FirstTold($"{call} {Body(request)} says {said}").ForEach(news => Tell(news));
        }

        string Body(string json)
        {
            var members = Wire.Read<JObject>(json);
            Array.ForEach(s_untoldMembers, member => members.Remove(member));
            return Value(members);
        }

        IEnumerable<(string Path, string Change)> Changes(JToken? old, JToken? now, string path = "") => (old, now) switch
        {
            _ when JToken.DeepEquals(old, now) || s_untoldChanges.Contains(path.Split('.')[^1]) => [],
            (JObject was, JObject it) => was.Properties().Concat(it.Properties()).Select(member => member.Name).Distinct()
                .SelectMany(name => Changes(was[name], it[name], path.Length > 0 ? $"{path}.{name}" : name)),
            (JArray was, JArray it) when was.Count == it.Count =>
                was.Zip(it).SelectMany((pair, index) => Changes(pair.First, pair.Second, $"{path}.{index}")),
            (JArray was, JArray it) when (was.Select(Value).ToList(), it.Select(Value).ToList()) is var (lost, gained) =>
            [
                .. lost.Except(gained).Select(item => (path, $"without {item}")),
                .. gained.Except(lost).Select(item => (path, $"with {item}")),
            ],
            _ => Value(old) is var was && Value(now) is var it && was != it ? [(path, $"{was} -> {it}")] : [],
        };

        string Value(JToken? value)
        {
            var text = Date().Replace(value?.ToString(Formatting.None) ?? "nothing", date => FromNow(Wire.Read<DateTime>(date.Value)));
            text = Numbered(text.Replace("\"", ""));

            // Not through the middle of an emoji.
            var end = text.Length > LongestValue && char.IsHighSurrogate(text[LongestValue - 1]) ? LongestValue - 1 : LongestValue;
            return text.Length > LongestValue ? $"{text[..end]}…" : text;
        }

        string FromNow(DateTime date)
        {
            var minutes = Math.Round((date - server.Options.Clock.GetUtcNow().UtcDateTime).TotalMinutes);
            return date.Year < 2000 ? "never" : minutes == 0 ? "now" : minutes.ToString("+0 min;-0 min", CultureInfo.InvariantCulture);
        }
    }

    /// <summary>Each document has lines of its own. What changed alike in several places is told once: "Plots.0,1.Crop".</summary>
    private static IEnumerable<string> Folded(IEnumerable<(string Path, string Change)> changes) => changes
        .GroupBy(each => (Kind: Number().Replace(each.Path, "*"), each.Change))
        .Select(alike => (Places: Places([.. alike.Select(each => each.Path.Split('.'))]), alike.Key.Change))
        .GroupBy(
            each => each.Places[0],
            each => each.Places.Length > 1 ? $"{string.Join('.', each.Places.Skip(1))}: {each.Change}" : each.Change)
        .SelectMany(document => Filled(document).Select(line => $"{document.Key} {line}"));

    private static string[] Places(List<string[]> paths) =>
        [.. paths[0].Select((_, depth) => string.Join(',', paths.Select(path => path[depth]).Distinct()))];

    private static IEnumerable<string> Filled(IEnumerable<string> parts) => parts.Aggregate(new List<string>(), (lines, part) =>
    {
        if (lines is [.., var last] && last.Length + part.Length < LineLength)
        {
            lines[^1] = $"{last}, {part}";
        }
        else
        {
            lines.Add(part);
        }

        return lines;
    });

    [GeneratedRegex(@"(?<=\.)\d+(?=\.|$)")]
    private static partial Regex Number();

    [GeneratedRegex(@"""\d{4}-\d\d-\d\dT[^""]+""")]
    private static partial Regex Date();
}
