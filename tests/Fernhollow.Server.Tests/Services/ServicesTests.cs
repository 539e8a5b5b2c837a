/*
 * Tests three services beside the game proper: rewards for watched videos, uploads of statistics,
 * and news. The video tests go through a player's client, while the other two send raw requests
 * with ProtocolClient.Send, since they have their own keys and formats. Each test has its own
 * server, whose routes, data and clock it may change freely.
 */
using System.Net;
using System.Security.Cryptography;
using System.Text;
using Fernhollow.Model.Services;
using Fernhollow.Server.Services;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Tests.Services;

public sealed class ServicesTests : IDisposable
{
    private readonly TestServer _test = new();

    public void Dispose() => _test.Dispose();

    /// <summary>
    /// The middle part holds the kind and then numbers, each closed by its own letter: tb2g1004e17f
    /// gives garden 2, blocker 1004 and field 17. A letter without digits before it gives null, as
    /// in tb2gef, and so does a number that the kind doesn't have, such as the garden of hb.
    /// </summary>
    [Theory]
    [InlineData("tb2g1004e17f", VideoAdType.removeBlockers, 2, 1004, 17)]
    [InlineData("hb1004e0f", VideoAdType.removeBlockers, null, 1004, 0)]
    [InlineData("tb2gef", VideoAdType.removeBlockers, 2, null, null)]
    [InlineData("tc3g", VideoAdType.requestCustomer, 3, null, null)]
    [InlineData("tl", VideoAdType.dailyLoginBonus, null, null, null)]
    [InlineData("gh", VideoAdType.gifthouseVideo, null, null, null)]
    [InlineData("wf", VideoAdType.wheelOfFortune, null, null, null)]
    [InlineData("df", VideoAdType.dwarvenFavour, null, null, null)]
    public void A_video_goes_to_the_rule_of_its_kind(string middle, VideoAdType type, int? garden, int? blocker, int? field)
    {
        var (player, credited) = (_test.NewPlayer(), new List<VideoParameter>());
        // The rule only notes what it is given, so the test sees how the text was read and not
        // what a reward does.
        _test.Server.Routes.MapVideo(type, (_, video) => credited.Add(video));
        player.Call(ApiCalls.AdmobCheat, Watched($"1000{middle}{player.Id}"));
        Assert.Equal([new VideoParameter(type, garden, blocker, field)], credited);
    }

    [Fact]
    public void A_video_for_another_game_or_player_or_with_the_wrong_numbers_is_refused()
    {
        var (player, other) = (_test.NewPlayer(), _test.NewPlayer());
        // In turn: no kind, an unknown kind, a number where none belongs, a missing number, a
        // missing garden, a garden too many, and a number beyond the range of an int.
        string[] middles = ["", "zz", "tl4g", "tc", "tb1e2f", "hb1g1e2f", "tc99999999999g"];
        string[] texts = ["", $"2000tl{player.Id}", $"1000tl{other.Id}", .. middles.Select(middle => $"1000{middle}{player.Id}")];
        Assert.All(texts, text => Assert.Equal("invalid_request", player.Refused(ApiCalls.AdmobCheat, Watched(text))));
    }

    [Fact]
    public void A_batch_is_answered_entry_by_entry_and_kept_until_the_account_goes()
    {
        var (player, other) = (_test.NewPlayer(), _test.NewPlayer());
        var key = player.User.SupportKey;
        JToken[] records = [Record("log"), Record("log", other.Id), Record("weather"), 7, Record("session")];

        // Six answers come for five records, because Upload puts a player record in front. The
        // others are answered in the order sent: a good log, one for another player, an unknown
        // kind, a bare number and a good session. A bad entry doesn't stop those after it.
        Assert.Equal([200, 200, 403, 404, 400, 200], Upload(key, records));
        Assert.Equal([200, 200], Upload(key, Record("session")));
        // The support key stands only in the opening record, yet a wrong one has the log after it
        // refused as well.
        Assert.Equal([403, 403], Upload("guess", Record("log")));
        var kept = player.Read(StatisticsFeature.Kept);
        // The player and session records were each accepted twice, but one of each kind is kept.
        Assert.Equal(["log", "player", "session"], kept.Select(record => (string?)record["batchType"]));
        Assert.DoesNotContain(key, string.Concat(kept));
        Assert.Equal(HttpStatusCode.Unauthorized, ProtocolClient.Send(_test.Server, "gs/batch", "[]"u8.ToArray(), "wrong").Status);

        player.Call(ApiCalls.DeleteUser);
        Assert.Equal(0, _test.Server.Transact(session => session.Database.Number("SELECT count(*) FROM statistics")));

        JObject Record(string kind, string? id = null) => new() { ["batchType"] = kind, ["playerId"] = id ?? player.Id };

        IEnumerable<int> Upload(string supportKey, params JToken[] sent)
        {
            var opening = Record("player");
            opening["supportKey"] = supportKey;
            var body = Encoding.UTF8.GetBytes(new JArray(sent.Prepend(opening)).ToString());
            var answer = ProtocolClient.Send(_test.Server, "gs/batch", body, SharedSettings.Shipped.StatisticsKey).As<JObject>();
            return answer.SelectTokens("batch[*].statusCode").Values<int>();
        }
    }

    [Fact]
    public void The_news_are_those_that_run_now_in_the_asked_language_or_else_in_English()
    {
        _test.Server.Data = TestServer.ShippedData.With("services/News", news => ((JArray)news).ReplaceAll(JArray.Parse("""
            [{ "Heading": "over", "End": "2026-05-01T00:00:00Z" }, { "Heading": "soon", "Start": "2026-06-01T00:00:00Z" },
             { "Heading": "now", "Start": "2026-05-01T00:00:00Z" }, { "Heading": "jetzt", "Language": "de" }, { "Heading": "morgen", "Language": "de" }]
            """).Children()));

        // There is no French entry, so the English one is given. An entry that names no language
        // counts as English, and the start comes back in Unix seconds.
        var english = Assert.Single(Ask("fr", SharedSettings.Shipped.NewsSecret).As<JArray>());
        Assert.Equal(("now", 1777593600), ((string?)english["heading"], (int?)english["start"]));
        // Six requests, a day apart, bring each German entry once in all, so at least four of them
        // bring nothing. Sorting leaves open on which day an entry comes.
        Assert.Equal(["jetzt", "morgen"], Enumerable.Range(0, 6).SelectMany(_ => InGerman()).Order());
        Assert.Equal(HttpStatusCode.Forbidden, Ask("en", "guess").Status);

        IEnumerable<string?> InGerman()
        {
            _test.Clock.Advance(TimeSpan.FromDays(1));
            return Ask("de", SharedSettings.Shipped.NewsSecret).As<JArray>().Select(entry => (string?)entry["heading"]);
        }

        Answer Ask(string language, string secret)
        {
            // The hash covers the secret, the game's number and the language, so the 1 here must
            // match game=1 in the query.
            var hash = Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes($"{secret}1{language}")));
            var query = $"action=getNews&game=1&language={language}&hash={hash}";
            return ProtocolClient.Send(_test.Server, $"tv_partner/public/index.php?{query}", null);
        }
    }

    private static AdMobCheatRequestData Watched(string parameter) => new(0, null, null, 0, parameter);
}
