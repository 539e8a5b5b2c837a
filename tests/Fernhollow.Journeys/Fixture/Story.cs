using System.Globalization;
using System.Text.RegularExpressions;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Backend.Requests;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Server.Hosting;
using Fernhollow.Server.Tests.Protocol;
using Fernhollow.Testing;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Journeys.Fixture;

/// <summary>What happens in a journey, in words: each call that changes what the server stores, with the change, and each picture.</summary>
public sealed partial class Story(GameServer server)
{
    private const int LongestValue = 160;

    /// <summary>What the client saves for itself, when it did, what the neighbours are up to, and secrets.</summary>
    private const string Unheeded = "'blobs', 'last-save', 'neighbours', 'transfer'";

    private static readonly string[] s_envelope =
        [.. Wire.ToObject(new GeneralInformation("", "", "", default, 0, null)).Properties().Select(member => member.Name), "SendTime", "DateString"];

    private static readonly HashSet<string> s_told =
        [.. DeclaredCalls.ByName.Values.Select(call => (string)((dynamic)call).Path).Except(DeclaredCalls.Refreshes).Except([ApiCalls_Player.UpdateBlobs.Path])];

    private static readonly List<string> s_ids = [], s_codes = [];
    private static readonly HashSet<string> s_seen = [];
    private static List<string>? s_lines;

    private JObject _state = [];

    /// <summary>Begins the story of the next journey, which fills the list as it goes.</summary>
    public static List<string> Begin(bool isTold)
    {
        List<string> lines = [];
        s_ids.Clear();
        s_codes.Clear();
        s_seen.Clear();
        s_lines = isTold ? lines : null;
        return lines;
    }

    public static void Tell(params IEnumerable<string> lines) => s_lines?.AddRange(lines.Select(Lasting));

    /// <summary>Tells what a picture shows that the journey has not shown before.</summary>
    public static void Show(string name, Node node)
    {
        if (s_lines is not null)
        {
            Tell($"[{name}]");
            Tell(Outline.Of(node).Select(Lasting).Where(s_seen.Add).Select(line => $"  {line}"));
        }
    }

    /// <summary>The screen in front or, if none is open, the place.</summary>
    public static Node Front(Node root) => root.FindAll<Screen>().FindLast(screen => !screen.IsClosing) ?? root;

    /// <summary>Tells what a call has changed since the last one, or how it was refused.</summary>
    public void Hear(string path, HttpRequestMessage request, HttpResponseMessage response, bool isPlaying)
    {
        if (s_lines is null || !s_told.Contains(path) || Credentials.PlayerId is not { Length: > 0 } id)
        {
            return;
        }

        if (path == ApiCalls.GetTransferCode.Path && response.IsSuccessStatusCode)
        {
            s_codes.Add(Wire.Read<GetTransferCodeResponse>(Body(response.Content)).TransferCode!);
        }

        var before = _state;
        _state = Stored(id);
        if (isPlaying && Changes(before, _state).ToList() is var changes && (changes is not [] || !response.IsSuccessStatusCode))
        {
            Tell($"{path} {Payload(request)}{(response.IsSuccessStatusCode ? "" : $" is refused: {Body(response.Content)}")}");
            Tell(changes.Select(change => $"  {change}"));
        }
    }

    /// <summary>A time with a part too many.</summary>
    [GeneratedRegex(@"(\d+[dhm]) \d+[hms]\b(?! \d)")]
    private static partial Regex Countdown();

    [GeneratedRegex("[0-9a-f]{24}")]
    private static partial Regex Id();

    [GeneratedRegex(@"""(\d{4}-\d\d-\d\dT[^""]+)""")]
    private static partial Regex Date();

    /// <summary>The line with numbers for ids, and without what is secret or only tells how long each animation takes.</summary>
    private static string Lasting(string line)
    {
        s_codes.ForEach(code => line = line.Replace(code, "(code)", StringComparison.OrdinalIgnoreCase));
        s_ids.AddRange(Id().Matches(line).Select(id => id.Value).Distinct().Except(s_ids));
        return Countdown().Replace(Id().Replace(line, id => $"#{s_ids.IndexOf(id.Value) + 1}"), "$1");
    }

    private static string Body(HttpContent? content)
    {
        using var body = new MemoryStream();
        content?.CopyTo(body, null, CancellationToken.None);
        return new BackendModuleGZipCompressor().Decompress(body.ToArray());
    }

    private string Payload(HttpRequestMessage request)
    {
        var payload = Wire.Read<JObject>(Body(request.Content));
        Array.ForEach(s_envelope, member => payload.Remove(member));
        return Value(payload);
    }

    private JObject Stored(string id) => Wire.Read<JObject>(server.Transact(session => session.Database.Text(
        $"SELECT json_group_object(key, json(json)) FROM player_state WHERE player = $1 AND key NOT IN ({Unheeded})", id)) ?? "{}");

    private IEnumerable<string> Changes(JToken? before, JToken? now, string path = "") => (before, now) switch
    {
        _ when JToken.DeepEquals(before, now) => [],
        (JObject was, JObject it) => was.Properties().Concat(it.Properties()).Select(member => member.Name).Distinct()
            .SelectMany(name => Changes(was[name], it[name], path.Length > 0 ? $"{path}.{name}" : name)),
        (JArray was, JArray it) when was.Count == it.Count =>
            was.Zip(it).SelectMany((pair, index) => Changes(pair.First, pair.Second, $"{path}.{index}")),
        (JArray was, JArray it) when (was.Select(Value).ToList(), it.Select(Value).ToList()) is var (old, fresh) =>
            [.. old.Except(fresh).Select(item => $"{path}: without {item}"), .. fresh.Except(old).Select(item => $"{path}: with {item}")],
        _ => Value(before) is var old && Value(now) is var fresh && old != fresh ? [$"{path}: {old} -> {fresh}"] : [],
    };

    private string Value(JToken? value)
    {
        var text = Date().Replace(value?.ToString(Formatting.None) ?? "nothing", date => FromNow(Wire.Read<DateTime>(date.Value))).Replace("\"", "");
        return text.Length > LongestValue ? $"{text[..LongestValue]}…" : text;
    }

    private string FromNow(DateTime date)
    {
        var minutes = Math.Round((date - server.Options.Clock.GetUtcNow().UtcDateTime).TotalMinutes);
        return date.Year < 2000 ? "never" : minutes == 0 ? "now" : string.Create(CultureInfo.InvariantCulture, $"{minutes:+0;-0} min");
    }
}
