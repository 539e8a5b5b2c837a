/*
 * Plays quest lines, daily quests and the coin wager against a test server, through the calls a
 * client makes. A test first puts the player's stored state in place with Arrange or StandAt, then
 * checks what Call returns or which error code Refused gives. Progress lives on the server, so the
 * order of steps within a test matters: counting a customer before a level is reached gives
 * another result than after. Days pass only by moving the test server's clock. Two tests start
 * servers of their own on a shared data folder, to see what a restart makes of stored quests.
 */
using Fernhollow.Model.Quests;
using Fernhollow.Server.Quests;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Tests.Quests;

/// <summary>
/// xUnit builds a new instance for each test case, so server and player are fresh and no stock,
/// coins or quest state carries over between cases.
/// </summary>
public sealed class QuestTests : IDisposable
{
    private const int GardenLine = 1, MonsterLine = 6, Carrot = 1, Lettuce = 2;

    private readonly TestServer _test = new();
    private readonly ProtocolClient _ada;

    public QuestTests() => _ada = _test.NewPlayer();

    public void Dispose() => _test.Dispose();

    [Fact]
    public void A_quest_is_paid_once_and_only_against_its_goods()
    {
        Assert.Equal("quest_not_active", _ada.Refused(ApiCalls_Quest.QuestComplete, new(3001)));
        // The request names 3016 but the answer is 3001: the server picks the quest from the
        // line's own state and not from the id that was sent.
        Assert.Equal(3001, _ada.Call(ApiCalls_Quest.QuestNext, new(GardenLine, 3016)).QuestId);
        // Amount is set and not added to, so the check does not depend on what a new player starts
        // with. 11 is one short of the 12 that the quest takes; exactly 12 would leave none to
        // sow, which gives last_seeds; 30 leaves 18.
        _ada.Arrange(player => player.Stock.Entry(Lettuce).Amount = 11);
        Assert.Equal("quest_needs_missing", _ada.Refused(ApiCalls_Quest.QuestComplete, new(3001)));
        _ada.Arrange(player => player.Stock.Entry(Lettuce).Amount = 12);
        Assert.Equal("last_seeds", _ada.Refused(ApiCalls_Quest.QuestComplete, new(3001)));
        _ada.Arrange(player => player.Stock.Entry(Lettuce).Amount = 30);
        var coins = _ada.User.Money[CurrencyIds.Money];

        // The next quest needs level 2, and is answered all the same.
        Assert.Equal(3002, _ada.Call(ApiCalls_Quest.QuestComplete, new(3001)).QuestId);

        Assert.Equal((18, coins + 95, 30), (_ada.User.Products[Lettuce].Amount, _ada.User.Money[CurrencyIds.Money], _ada.User.Experience));
        // Completing 3001 only names 3002 and does not start it. Until QuestNext is called the
        // line has no active quest, so even 3002 is refused here.
        Assert.All([3001, 3002, 3003], id => Assert.Equal("quest_not_active", _ada.Refused(ApiCalls_Quest.QuestComplete, new(id))));
        Assert.Equal(3002, _ada.Call(ApiCalls_Quest.QuestNext, new(GardenLine, 3001)).QuestId);
    }

    [Theory]
    [InlineData(2, 2, 3003)]
    [InlineData(2, 3, 3002)]
    [InlineData(6, 50, 3016)]
    public void A_line_does_not_start_below_its_level_or_before_its_quest_or_for_a_feature(int line, int level, int gardenQuest)
    {
        StandAt(gardenQuest, level);
        Assert.Equal("not_available", _ada.Refused(ApiCalls_Quest.QuestNext, new(line, 3201)));
    }

    [Fact]
    public void Customers_count_only_while_the_quest_is_active_and_start_again_with_the_next()
    {
        // Quest 3002 needs level 2, so at level 1 it is not active yet. The first customer must
        // not count; the one after the level is raised does.
        StandAt(3002, level: 1);
        _ada.Arrange(player =>
        {
            player.Stock.Add(Carrot, 20);
            player.CountCustomerForQuests();
            player.User.Level = 2;
            player.CountCustomerForQuests();
        });
        // The quest wants 20 carrots and 2 customers. Had the customer at level 1 counted, there
        // would be two by now and this call would succeed.
        Assert.Equal("quest_needs_missing", _ada.Refused(ApiCalls_Quest.QuestComplete, new(3002)));
        _ada.Arrange(player => player.CountCustomerForQuests());

        _ada.Call(ApiCalls_Quest.QuestComplete, new(3002));

        // No QuestNext comes between, so the count must already be back at zero once the quest is
        // handed in.
        Assert.Equal(0, _ada.Call(ApiCalls_Quest.QuestOverview).Quests.Single().CustomersServed);
    }

    [Fact]
    public void A_finished_line_goes_on_only_when_it_has_gained_a_quest()
    {
        StandAt(3016, level: 30);
        // With DevMode on, the quest is handed in although this test puts no goods in stock for
        // it.
        _ada.Arrange(player => player.User.DevMode = true);
        // -1 is the answer when the line has no further quest.
        Assert.Equal(-1, _ada.Call(ApiCalls_Quest.QuestComplete, new(3016)).QuestId);
        Assert.Equal("not_available", _ada.Refused(ApiCalls_Quest.QuestNext, new(GardenLine, 3001)));

        // Setting the finished line back to 3015 makes it look as if 3016 had been added to the
        // data since, so the line can go on.
        _ada.Arrange(player => player.Quests.Lines[GardenLine].QuestId = 3015);
        Assert.Equal(3016, _ada.Call(ApiCalls_Quest.QuestNext, new(GardenLine, 3016)).QuestId);
    }

    [Fact]
    public void A_features_line_goes_on_with_the_next_quest_when_the_data_has_lost_its_own()
    {
        var folder = Directory.CreateTempSubdirectory();
        string id;
        // The first server must be disposed before the second opens the same folder, since the
        // player reaches the second only through what is stored there.
        using (var before = new TestServer(options => options with { DataFolder = folder.FullName }))
        {
            var player = before.NewPlayer();
            id = player.Id;
            player.Arrange(stored => stored.Quests.SpecialLines[MonsterLine] =
                new() { QuestLine = MonsterLine, QuestId = 6002 });
        }

        // Index 1 is the second row, which has to be that of quest 6002 for the test to mean
        // anything: the stored line then points at a quest the data no longer has, and 6003 is
        // next.
        var data = TestServer.ShippedData.With("monsterplants/MonsterQuests", rows => rows[1]!.Remove());
        using (var after = new TestServer(options => options with { DataFolder = folder.FullName }, data))
        {
            Assert.Equal(6003, after.Server.WithPlayer(id, player => player.Quests.SpecialLines[MonsterLine].QuestId));
        }

        folder.Delete(recursive: true);
    }

    [Fact]
    public void Daily_quests_hold_for_their_day_and_can_be_handed_in_once_until_the_next_are_asked_for()
    {
        Assert.Empty(Daily());
        _ada.Arrange(player => player.User.Level = 6);
        var drawn = Daily();
        Assert.Equal(2, drawn.Length);
        // The first look hands the quests out as unseen and marks them, so the second look differs
        // in Seen alone.
        Assert.Equal(drawn.Select(daily => daily with { Seen = true }), Daily());
        Assert.Equal("quest_needs_missing", _ada.Refused(ApiCalls_DailyQuest.QuestComplete, new(drawn[0].Id)));

        // Carrots are all that she can grow, so one quest asks for them, and another for customers.
        _test.Clock.Advance(TimeSpan.FromDays(1));
        _ada.Arrange(player =>
        {
            // Stock and customers arrive after the clock has moved on a day, yet they serve the
            // old quests, because no new overview has been asked for.
            player.Stock.Add(Carrot, 200);
            Enumerable.Range(0, 10).ToList().ForEach(_ => player.CountCustomerForQuests());
        });
        Assert.All(drawn, daily => _ada.Call(ApiCalls_DailyQuest.QuestComplete, new(daily.Id)));

        Assert.Equal("quest_not_active", _ada.Refused(ApiCalls_DailyQuest.QuestComplete, new(drawn[0].Id)));
        // This look draws the new day's quests, so it has to come after the old ones are handed
        // in. None may be completed or reuse an old id.
        Assert.All(Daily(), daily => Assert.False(daily.Completed || drawn.Any(old => old.Id == daily.Id)));

        // Calling this is not a mere read: the request marks quests as seen and may draw new ones.
        // A null list counts as empty.
        DailyQuest[] Daily() => _ada.Call(ApiCalls_DailyQuest.QuestOverview).DailyQuests ?? [];
    }

    [Fact]
    public void The_days_quests_ask_for_different_things_that_suit_the_level()
    {
        _ada.Arrange(player =>
        {
            player.User.Level = 17;
            Enumerable.Range(1, 11).ToList().ForEach(product => player.Stock.Add(product, 10));
        });
        // Twenty days give a clash between quests, or an unsuitable one, far more chances to show
        // than a single draw would.
        for (var day = 0; day < 20; day++)
        {
            var drawn = _ada.Call(ApiCalls_DailyQuest.QuestOverview).DailyQuests ?? [];
            var needs = drawn.SelectMany(daily => TestServer.ShippedData.Config.DailyQuests[daily.QuestId].Needs()).ToList();
            Assert.Equal(3, drawn.Length);
            // Needs are compared across all three quests of the day, by type and id together, so a
            // product and another kind of need may share an id.
            Assert.Distinct(needs.Select(need => (need.Type, need.Id)));
            Assert.DoesNotContain(needs, need => need is { Type: NeededType.Product, Id: Carrot });
            _test.Clock.Advance(TimeSpan.FromDays(1));
        }
    }

    [Fact]
    public void The_quest_book_keeps_its_order_from_start_to_start()
    {
        var folder = Directory.CreateTempSubdirectory();
        string id;
        using (var before = new TestServer(options => options with { DataFolder = folder.FullName }))
        {
            var player = before.NewPlayer();
            id = player.Id;
            // The lines are stored in the order 4, 3, 1, 2, so that sorted keys cannot come about
            // by chance.
            player.Arrange(stored => Array.ForEach(
                [(4, 3401), (3, 3301), (1, 3010), (2, 3203)],
                line => stored.Quests.Lines[line.Item1] = new() { QuestLine = line.Item1, QuestId = line.Item2 }));
        }

        // The second start reads what the first has left behind, so the order has to survive being
        // stored again as well as being loaded.
        for (var start = 0; start < 2; start++)
        {
            using var after = new TestServer(options => options with { DataFolder = folder.FullName });
            Assert.Equal([1, 2, 3, 4], after.Server.WithPlayer(id, player => player.Quests.Lines.Keys.ToArray()));
        }

        folder.Delete(recursive: true);
    }

    [Fact]
    public void No_daily_quest_asks_for_plants_of_a_biome_without_a_garden()
    {
        const int MelonsAndDates = 4014;
        // Level and stock are supplied so that neither of them is what keeps this quest from being
        // drawn.
        _ada.Arrange(player =>
        {
            var quest = player.Config.DailyQuests[MelonsAndDates];
            player.User.Level = 14;
            Array.ForEach(quest.Products, product => player.Stock.Add(product, 10));
        });
        for (var day = 0; day < 20; day++)
        {
            Assert.DoesNotContain(_ada.Call(ApiCalls_DailyQuest.QuestOverview).DailyQuests ?? [], daily => daily.QuestId == MelonsAndDates);
            _test.Clock.Advance(TimeSpan.FromDays(1));
        }
    }

    /// <summary>
    /// Each need is capped before the sum, at 20 carrots and 2 customers: 25 and 8 give 20 + 2 =
    /// 22, 4 and 0 give 4, 0 and 8 give 2.
    /// </summary>
    [Theory]
    [InlineData(25, 8, 22)]
    [InlineData(4, 0, 4)]
    [InlineData(0, 8, 2)]
    public void A_surplus_in_one_need_does_not_make_up_for_another(int carrots, int customers, long counted) => _ada.Arrange(player =>
    {
        player.Stock.Entry(Carrot).Amount = carrots;
        var line = new Quest { AdditionalData = new() { ["customers"] = customers } };
        Assert.Equal(new QuestProgress(22, counted), player.QuestRules.ProgressOf(player.Config.Quests[3002], line));
    });

    [Fact]
    public void The_wager_is_paid_once_and_only_for_coins_earned_after_its_quest()
    {
        const int Prize = TimeChallengeRules.CustomRewardId;
        // These 9000 coins come before the quest. If they counted, the 5000 that the wager asks
        // for would be reached at once.
        _ada.Arrange(player => player.Wallet.Add(CurrencyIds.Money, 9000));
        StandAt(3003, level: 3);
        _ada.Arrange(player =>
        {
            // 4999 is one coin short. The premium unit must not fill the gap, and paying out 13000
            // must not lower what was earned, or the single coin added later would not be enough.
            player.Wallet.Add(CurrencyIds.Money, 4999);
            player.Wallet.Add(CurrencyIds.Premium, 1);
            player.Wallet.Pay(CurrencyIds.Money, 13000);
        });
        Assert.Equal("not_available", _ada.Refused(ApiCalls_Player.Reward, new(Prize)));

        _ada.Arrange(player => player.Wallet.Add(CurrencyIds.Money, 1));
        _ada.Call(ApiCalls_Player.Reward, new(Prize));

        Assert.Equal("already_rewarded", _ada.Refused(ApiCalls_Player.Reward, new(Prize)));
    }

    [Fact]
    public void The_wire_keeps_its_form()
    {
        StandAt(3002, level: 2);
        _ada.Arrange(player => player.CountCustomerForQuests());
        var expected = JObject.Parse("""
            { "Quests": [{ "QuestId": 3002, "QuestLine": 1, "Completed": false, "AdditionalData": { "customers": 1 } }],
              "MonsterQuest": null, "BeeQuest": null, "SnailQuest": null, "SnailProductionQuest": null,
              "AnimalQuest": null, "HerbQuest": null }
            """);

        var overview = Wire.ToObject(_ada.Call(ApiCalls_Quest.QuestOverview));
        // Only the members named in the expected text are compared, so others in the answer do not
        // matter. One that is left out instead of sent as null fails the test.
        Assert.Equal(Wire.Write(expected), Wire.Write(new JObject(expected.Properties().Select(member => overview.Property(member.Name)))));
        // The signed text is QuestId followed by QuestLine, 512 and then 4, with nothing between,
        // although the JSON has them the other way round.
        Assert.Equal("5124", ApiCalls_Quest.QuestNext.SignedText(JObject.Parse("""{ "QuestLine": 4, "QuestId": 512 }""")));
    }

    /// <summary>
    /// Writes the line directly, without the checks of QuestNext, and replaces the whole entry, so
    /// progress held in the old one is gone.
    /// </summary>
    private void StandAt(int questId, int level) => _ada.Arrange(player =>
    {
        player.User.Level = level;
        player.Quests.Lines[GardenLine] = new Quest { QuestLine = GardenLine, QuestId = questId };
    });
}
