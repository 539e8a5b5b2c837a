/*
 * Follows statistics records from the log call through the queue file to the upload and back.
 * Start initializes the GameStats object for the player "ada", the log calls fill the queue, and
 * the host's steps send batches to the fake web. Answer scripts one reply per record of a batch,
 * and Uploaded reads the levels from the latest one. Until a test calls Answer the server fails,
 * so records stay in the queue and can be read from the file.
 */
using System.Formats.Nrbf;
using System.Net;
using System.Text;
using Fernhollow.Engine.Device;
using Fernhollow.Foundation.Statistics;
using Fernhollow.Foundation.Statistics.Queue;
using Fernhollow.Testing;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Foundation.Tests.Statistics;

public sealed class StatisticsTests : IDisposable
{
    private const string Accepted = """{"success":true}""";

    private readonly FakeWeb _web = new() { Status = HttpStatusCode.InternalServerError };
    private readonly TestHost _host;
    private GameStats _stats = new("http://stats.test/gs", "http://stats.test");

    public StatisticsTests() => _host = new TestHost(options => options with { Http = _web });

    private static string QueuePath => Path.Combine(Application.DataFolder, QueueFile.FileName);

    /// <summary>
    /// Reads through _stats each time, because the reload test replaces that object.
    /// </summary>
    private LoggingHandler Logging => _stats.LoggingHandler;

    public void Dispose() => _host.Dispose();

    [Fact]
    public void An_early_record_waits_for_its_player_and_travels_between_a_player_and_a_session_record()
    {
        // Logged before Init, so no player is known yet. The record must go out later with the
        // player, level and version filled in.
        Logging.Log(0, 5, 9000, "Buy", "Seed", "7", forced: true);
        Start();

        var now = TestHost.StartTime.ToUnixTimeMilliseconds();
        var common = $""" "playerId":"ada", "timestamp":{now}, "clientVersion":"{Application.Version}", "userLevel":4 """;
        var expected = JArray.Parse($$"""
            [{ {{common}}, "batchType":"player", "role":0, "supportKey":"key" },
             { {{common}}, "batchType":"log", "action":"Buy", "currency":9000, "item":"7", "money":5, "target":"Seed", "value":0 },
             { {{common}}, "batchType":"session", "start":{{now}}, "end":{{now}} }]
            """);
        // Compares the JSON as a tree, so the order of members does not matter, but that of the
        // three records does.
        Assert.True(JToken.DeepEquals(expected, JArray.Parse(Assert.Single(_web.Bodies))), _web.Bodies[0]);
    }

    /// <summary>
    /// Two letters are too few for an action, and a line break at its end is refused like any other
    /// stray character. Where target and item are both empty, the item is the one named. Despite
    /// the wording of the message, the value 0 is accepted in the other tests.
    /// </summary>
    [Theory]
    [InlineData("ab", "t", "i", 0, "Action: ab")]
    [InlineData("a bc", "t", "i", 0, "Action: a bc")]
    [InlineData("abc\n", "t", "i", 0, "Action: abc")]
    [InlineData("abc", "", "", 0, "Item: ")]
    [InlineData("abc", "t.", "i", 0, "Target: t.")]
    [InlineData("abc", "t", "i", -1, "Value: -1 must be greater than 0")]
    public void A_record_that_breaks_the_rules_is_refused(string action, string target, string item, int value, string fault)
    {
        _host.AllowErrors($"[GameStats] Request Invalid because of {fault}");
        Start();
        Logging.Log(value, 0, 0, action, target, item);
        Assert.Empty(QueueFile.Read());
    }

    [Fact]
    public void Uploads_come_in_slices_and_keep_only_what_is_worth_another_try()
    {
        Start();
        Enumerable.Range(1, 110).ToList().ForEach(level => Logging.LogLevel(level));
        // The upload begun with the first record holds only that one; the rest wait in the queue.
        Assert.Equal([1], Uploaded());

        // 102 replies, one for the player record, 100 for the levels and one for the session.
        // Level 1 gets 500 and level 2 gets 404, so the first is tried again and the second is
        // given up.
        Answer([Accepted, """{"statusCode":500}""", """{"statusCode":404}""", .. Enumerable.Repeat(Accepted, 99)]);
        LogAfter(21, level: 111);
        Assert.Equal(Enumerable.Range(1, 100), Uploaded());

        Answer();
        LogAfter(21, level: 112);
        // Level 1 comes back ahead of 101 to 112, the records that did not fit into the slice or
        // came later.
        Assert.Equal([1, .. Enumerable.Range(101, 12)], Uploaded());
    }

    [Fact]
    public void Maintenance_stretches_the_interval_until_the_server_is_back()
    {
        _web.Status = HttpStatusCode.ServiceUnavailable;
        Start();
        LogAfter(0, level: 1);
        LogAfter(50, level: 2);
        // After 50 seconds of maintenance there is still no second attempt, although 21 seconds
        // are enough otherwise.
        Assert.Single(_web.Bodies);

        Answer();
        LogAfter(11, level: 3);
        LogAfter(21, level: 4);
        // The second attempt falls between 50 and 61 seconds. Its good answer restores the shorter
        // interval, so the third follows within 21 seconds.
        Assert.Equal(3, _web.Bodies.Count);
    }

    [Fact]
    public void Every_kind_of_member_survives_in_the_queue_file_until_it_is_a_month_old()
    {
        Start();
        Logging.LogLevel(1);
        _host.Step();
        // With the 12 days further down the level record is 32 days old and expires, while the
        // later ones are 12 days old and stay.
        _host.Clock.Advance(TimeSpan.FromDays(20));
        Logging.LogCurrency(new Dictionary<int, int> { [9000] = 12, [9001] = 3 }, forced: true);
        Logging.LogCurrency(new Dictionary<int, int>());
        Logging.LogTutorial(1, "Säen", 2, userLevel: 9, 3, 4);
        _host.Step();
        // Index 0 is the player record and 1 the level, so 2 is the first currency record.
        var sent = JArray.Parse(_web.Bodies[^1])[2];

        _host.Clock.Advance(TimeSpan.FromDays(12));
        var read = QueueFile.Read().ConvertAll(request => request.GetContent());
        Assert.Equal(["playerUpdateCurrency", "playerUpdateCurrency", "tutorial"], read.Select(record => record?.BatchType));
        Assert.Equal(sent?.ToString(Formatting.None), JsonConvert.SerializeObject(read[0]));
        // The level 9 passed to LogTutorial is kept in place of the 4 given to Init.
        Assert.Equal((true, 9), (read[0]?.IsForced, read[2]?.UserLevel));

        using var file = File.OpenRead(QueuePath);
        // The file holds a serialized list, whose _size is its count. It is still four, since
        // reading leaves out the expired record without rewriting the file.
        Assert.Equal(4, NrbfDecoder.DecodeClassRecord(file).GetInt32("_size"));
    }

    [Fact]
    public void No_damage_to_the_queue_file_does_more_than_lose_records()
    {
        _host.AllowErrors("Error reading gamestats offlinedata");
        Start();
        Logging.LogCurrency(new Dictionary<int, int> { [1] = 2 });
        var sound = File.ReadAllBytes(QueuePath);

        for (var at = 0; at < sound.Length; at++)
        {
            // Flips one bit in each byte, with the bit moving along with the position: byte 10 has
            // bit 2 changed. Reading may lose the record but must neither throw nor invent
            // another.
            File.WriteAllBytes(QueuePath, [.. sound[..at], (byte)(sound[at] ^ (1 << at % 8)), .. sound[(at + 1)..]]);
            Assert.InRange(QueueFile.Read().Count, 0, 1);
        }

        File.WriteAllBytes(QueuePath, sound[..^9]);
        Assert.Empty(QueueFile.Read());
    }

    [Fact]
    public void The_older_file_is_taken_over_once_without_its_strays()
    {
        _host.AllowErrors("Error reading gamestats offlinedata");
        // Only the last entry can be taken over; the session, the /LOG entry and the broken JSON
        // are dropped.
        OfflineDataHandler.WriteToFile(
        [
            new("{}", "/session"),
            new("{}", "/LOG"),
            new("{", "/level"),
            new("""{"batchType":"add","action":"Sow","target":"a","item":"b"}""", "/add"),
        ]);
        Start();
        // A second load must not add the record again, as the older file is empty by then.
        _stats.LoadOfflineData();
        _host.Step(5);

        Assert.Equal("add", Assert.Single(QueueFile.Read()).GetContent()?.BatchType);
        Assert.Empty(OfflineDataHandler.ReadFromFile());
    }

    [Fact]
    public void A_reload_during_an_upload_sends_nothing_twice()
    {
        Answer(Accepted, Accepted, Accepted);
        Start();
        Logging.LogLevel(1);
        // Takes the place of the first object while the upload of level 1 is under way, as a
        // reload would. The new one must not send that level again.
        _stats = new GameStats("http://stats.test/gs", "");
        Start();

        LogAfter(21, level: 2);
        Assert.Equal([2], Uploaded());
    }

    private void Start()
    {
        _stats.Init("api", "ada", "key", userLevel: 4, dev: false);
        _host.Step(2);
    }

    /// <summary>
    /// Replies match records by position, so the first belongs to the player record and the last to
    /// the session. Without arguments the batch is empty.
    /// </summary>
    private void Answer(params string[] entries)
    {
        _web.Status = HttpStatusCode.OK;
        _web.Answer = Encoding.UTF8.GetBytes($$"""{"batch":[{{string.Join(',', entries)}}]}""");
    }

    private void LogAfter(int seconds, int level)
    {
        _host.Wait(seconds);
        Logging.LogLevel(level);
        _host.Step(2);
    }

    /// <summary>
    /// Drops the player record at the front and the session record at the end.
    /// </summary>
    private IEnumerable<int> Uploaded() => JArray.Parse(_web.Bodies[^1]).Skip(1).SkipLast(1).Select(record => record.Value<int>("value"));
}
