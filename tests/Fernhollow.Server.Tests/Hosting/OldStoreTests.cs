/*
 * Checks how the server takes over state that does not fit it: ids the game data lacks, missing or
 * unreadable JSON members, schema steps still to run or unknown, and name keys of an older kind. A
 * test first writes the odd state, through Arrange or in plain SQL, and then lets the server work
 * on it, by assigning its data, loading the player or running a history. What came of it is read
 * through client calls, stored state or direct lookups.
 */
using Fernhollow.Model.Garden;
using Fernhollow.Model.Quests;
using Fernhollow.Model.Trade;
using Fernhollow.Server.Attractions;
using Fernhollow.Server.Garden;
using Fernhollow.Server.Quests;
using Fernhollow.Server.Storage;
using Fernhollow.Server.Trade;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Tests.Hosting;

/// <summary>Stores and players that another build has written.</summary>
public sealed class OldStoreTests : IDisposable
{
    /// <summary>
    /// Gone serves as product, crop, field state, garden, level, quest and quest line; the tests
    /// rely on the shipped data having none of these under 987.
    /// </summary>
    private const int Home = 2000, Carrot = 1, Gone = 987;

    private readonly TestServer _test = new();
    private readonly ProtocolClient _ada;

    public OldStoreTests() => _ada = _test.NewPlayer();

    public void Dispose() => _test.Dispose();

    [Fact]
    public void What_the_data_no_longer_has_is_dropped_and_the_rest_plays_on()
    {
        _ada.Arrange(player =>
        {
            (player.User.Products[Gone], player.User.Products[Carrot].Level) = (new() { Level = 1, Amount = 5 }, Gone);
            player.Garden(Home).Plots[0].Crop = new() { ProductId = Gone };
            player.Garden(Home).Plots[1].Crop = new() { ProductId = Carrot };
            player.Garden(Home).Plots[2].Block((FieldBlockedState)Gone, player.Now);
            (player.Gardens.Owned[Gone], player.Gardens.Shown) = (new() { Id = Gone }, Gone);
            player.Research(Carrot).Level = Gone;
            player.State<CustomerBook>().Gardens[Home] = new() { Waiting = [new() { RequiredProducts = { [Gone] = 1 } }] };
        });

        Update();

        var garden = Assert.Single(_ada.Call(ApiCalls_Garden.GardenAll).Gardens ?? []);
        // Plots 0 and 2 held an unknown crop and an unknown state and drop out, while the carrot
        // on plot 1 stays. Fields above 2 were not touched and are left out of the comparison.
        Assert.Equal([1], garden.Fields.Select(each => each.FieldId).Where(id => id <= 2));
        Assert.DoesNotContain(Gone, _ada.Call(ApiCalls.Load).Products.Keys);
        // A level beyond the known ones comes down to the highest there is, so the player does not
        // start again from the first.
        Assert.Equal(TestServer.ShippedData.Config.OrderedStorage[Carrot].Keys.Max(), _ada.User.Products[Carrot].Level);
        Assert.Empty(_ada.Call(ApiCalls_Customer.CustomerOverview, new(Home)).Customers ?? []);
        Assert.Equal(TestServer.ShippedData.Research[Carrot].Keys.Max(), _ada.Read(player => player.Research(Carrot).Level));
    }

    [Theory]
    [InlineData(1, 3002, "1: 3002")]
    [InlineData(Gone, 3202, "2: 3202")]
    [InlineData(2, 3200, "2: 3201")]
    [InlineData(Gone, Gone, "")]
    public void A_quest_line_follows_its_quest_or_skips_a_removed_one(int line, int quest, string expected)
    {
        _ada.Arrange(player => player.Quests.Lines[line] = new Quest { QuestLine = line, QuestId = quest });

        Update();

        var lines = _ada.Call(ApiCalls_Quest.QuestOverview).Quests;
        Assert.Equal(expected, string.Concat(lines.Select(each => $"{each.QuestLine}: {each.QuestId}")));
    }

    [Fact]
    public void A_missing_or_unreadable_member_starts_anew_and_an_unknown_one_is_kept()
    {
        List<string> log = [];
        using var test = new TestServer(options => options with { LogError = log.Add });
        var ada = test.NewPlayer();
        // An untouched player's values, to compare with the members that start anew.
        var start = ada.User;
        // One number is removed, one becomes an object, and one dictionary gets an unknown key
        // beside a known one. SQLite's json() inserts the text as JSON; without it the member
        // would be a plain string. Experience is a sound change and must come through.
        test.Server.Transact(session => session.Database.Execute("""
            UPDATE player_state SET json = json_set(json_remove(json, '$.MaxMarketOffers'),
                '$.Experience', 7, '$.UsernameChangeCount', json('{"Left":[3]}'), '$.Settings.ContentTypes', json('{"Odd":1,"Donate":2}'),
                '$.Later', 'kept', '$.Products."1".Later', json('[1]'))
            WHERE key = 'user'
            """));

        var user = ada.Call(ApiCalls.Load);

        Assert.Equal(
            (start.MaxMarketOffers, start.UsernameChangeCount, 7), (user.MaxMarketOffers, user.UsernameChangeCount, user.Experience));
        Assert.Equal([ProductSelectionType.Donate], user.Settings.ContentTypes.Keys);
        Assert.All(["\"Later\":\"kept\"", "\"Later\":[1]"], member => Assert.Contains(member, ada.StoredState()));
        Assert.Contains(log, line => line.Contains(nameof(User.UsernameChangeCount)));
    }

    [Fact]
    public void Steps_run_once_and_a_failing_or_newer_history_changes_nothing()
    {
        var rename = Step.Documents(documents => documents["renamed"] = new JObject { ["Level"] = documents["user"]?["Level"] });
        var before = _ada.StoredState();

        // The first two steps are sound and the third fails, so what they did has to be undone
        // with it.
        Assert.Contains("step 3", Assert.Throws<InvalidDataException>(() => CatchUp(rename, "CREATE TABLE t (a)", "nonsense")).Message);
        Assert.Equal(before, _ada.StoredState());

        // Creating t works only if the failed run left no table behind, and the second pass works
        // only if finished steps are not run again.
        CatchUp(rename, "CREATE TABLE t (a)");
        CatchUp(rename, "CREATE TABLE t (a)");
        Assert.Contains("{\"Level\":1}", _ada.StoredState());
        // Two steps are on record but only one is given, which counts as a store from a newer
        // server.
        Assert.Contains("newer", Assert.Throws<InvalidDataException>(() => CatchUp(rename)).Message);

        void CatchUp(params Step[] steps) => _test.Server.Transact(session =>
        {
            // Only the test's own history is given to CatchUp, so the other owners' rows are taken
            // out first. The test's row stays, since it tells the next run which steps are done.
            session.Database.Execute("DELETE FROM schema_versions WHERE owner != 'test'");
            History.CatchUp(session.Database, [new History("test", steps)]);
        });
    }

    [Fact]
    public void Players_whose_names_were_not_yet_held_to_look_alike_are_still_told_apart() => _test.Server.Transact(session =>
    {
        var (ali, all) = (session.Players.Create().Player, session.Players.Create().Player);
        session.Players.Rename(ali, "Ali");
        // Writes the key directly, as a store from before the look-alike rule would have it. The
        // lookup must find this player by it and not take Ali for All.
        session.Database.Execute("UPDATE players SET name_key = 'ALL' WHERE id = $1", all.Id);

        Assert.Equal((ali, all), (session.Players.FindByName("Ali"), session.Players.FindByName("All")));
    });

    /// <summary>
    /// Call this after the odd state is written: it stands for the server meeting that state with
    /// its current data.
    /// </summary>
    private void Update() => _test.Server.Data = TestServer.ShippedData;
}
