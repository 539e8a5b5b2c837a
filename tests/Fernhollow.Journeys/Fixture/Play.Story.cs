using System.Globalization;
using System.Text.RegularExpressions;
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Backend.Requests;
using Fernhollow.Server.Tests.Protocol;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Journeys.Fixture;

// What the journey's story tells. Upright it would be the same story.
public sealed partial class Play
{
    private const int LongestValue = 160;

    /// <summary>What the client saves for itself, when it did, what the neighbours are up to, and the code that moves a garden.</summary>
    private const string Untold = "'blobs', 'last-save', 'neighbours', 'transfer'";

    private static readonly HashSet<string> s_toldCalls =
    [
        .. DeclaredCalls.ByName.Values.Select(call => (string)((dynamic)call).Path)
            .Except(DeclaredCalls.Refreshes.Append(ApiCalls_Player.UpdateBlobs.Path)),
    ];

    /// <summary>What is in every payload, and dates that are written in the device's own way.</summary>
    private static readonly string[] s_untoldMembers =
        [.. Wire.ToObject(new GeneralInformation("", "", "", default, 0, null)).Properties().Select(member => member.Name), "SendTime", "DateString"];

    private JObject _stored = [];

    /// <summary>Adds the screen in front or, if none is open, the place.</summary>
    public void Tell(string name)
    {
        if (_settings.Landscape)
        {
            Story.Show(name, FindAll<Game.Ui.Screens.Screen>().FindLast(screen => !screen.IsClosing) ?? Root);
        }
    }

    private void TellScreens()
    {
        if (_settings.Landscape)
        {
            GameManager.PopUpModule.EventPopupClosing -= TellClosing;
            GameManager.PopUpModule.EventPopupClosing += TellClosing;
        }
    }

    private static void TellClosing(IPopup popup)
    {
        if (popup is Game.Ui.Screens.Screen screen and not UICity)
        {
            Story.Show($"{screen.GetType().Name} closes", screen);
        }
    }

    /// <summary>Adds what a call has changed on the server since the one before, or how it was refused.</summary>
    private void TellCall(string path, HttpRequestMessage request, HttpResponseMessage response)
    {
        if (!Story.IsTold || !_settings.Landscape || !s_toldCalls.Contains(path) || Credentials.PlayerId is not { Length: > 0 } id)
        {
            return;
        }

        if (path == ApiCalls.GetTransferCode.Path && response.IsSuccessStatusCode)
        {
            Story.Conceal(Wire.Read<GetTransferCodeResponse>(Unpacked(response.Content)).TransferCode);
        }

        var before = _stored;
        _stored = Wire.Read<JObject>(Server.Transact(session => session.Database.Text(
            $"SELECT json_group_object(key, json(json)) FROM player_state WHERE player = $1 AND key NOT IN ({Untold})", id)) ?? "{}");
        if (IsPlaying && Changes(before, _stored).ToList() is var changes && (changes is not [] || !response.IsSuccessStatusCode))
        {
            var payload = Wire.Read<JObject>(Unpacked(request.Content));
            Array.ForEach(s_untoldMembers, member => payload.Remove(member));
            Story.Tell($"{path} {Value(payload)}{(response.IsSuccessStatusCode ? "" : $" is refused: {Unpacked(response.Content)}")}");
            Story.Tell(changes.Select(change => $"  {change}"));
        }
    }

    private static string Unpacked(HttpContent? content)
    {
        using var body = new MemoryStream();
        content?.CopyTo(body, null, CancellationToken.None);
        return new BackendModuleGZipCompressor().Decompress(body.ToArray());
    }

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
        var text = Date().Replace(value?.ToString(Formatting.None) ?? "nothing", date => FromNow(Wire.Read<DateTime>(date.Value)));
        return text.Replace("\"", "") is { Length: > LongestValue } longer ? $"{longer[..LongestValue]}…" : text.Replace("\"", "");
    }

    private string FromNow(DateTime date)
    {
        var minutes = Math.Round((date - Server.Options.Clock.GetUtcNow().UtcDateTime).TotalMinutes);
        return date.Year < 2000 ? "never" : minutes == 0 ? "now" : minutes.ToString("+0 min;-0 min", CultureInfo.InvariantCulture);
    }

    [GeneratedRegex(@"""\d{4}-\d\d-\d\dT[^""]+""")]
    private static partial Regex Date();
}
