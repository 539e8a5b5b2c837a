/*
 * Tests how the server replays batches of garden actions that a client reports after the fact.
 * Actions count at the time they are filed under, but within limits: a forged time, a step back
 * behind the garden's last batch or a run of idle hours must gain nothing. The later tests cover
 * what changes a field's ripening or yield, namely boosts, rain and aphids. Expected numbers rest
 * on a tomato's 480 seconds and the ten tomatoes in stock, so changing either shifts them.
 */
using Fernhollow.Model.Garden;
using Fernhollow.Server.Core;
using Fernhollow.Server.Garden;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Tests.Garden;

public sealed class ReplayTests : GardenTest
{
    [Fact]
    public void A_batch_and_a_garden_keep_their_wire_form()
    {
        // Pins the exact text, property order included: whole seconds carry no fraction, unset ids
        // are written as -1, and Currency is left out when the action has none.
        var batch = new FieldBulkData(
            Home, new() { [Now.AddSeconds(0.5)] = [Plant(3), new(4, FieldActionType.remove, Currency: Coins)] }, Now);
        Assert.Equal(
            """{"GardenId":2000,"Actions":{"2026-05-04T10:00:00.5Z":[{"FieldId":3,"Action":"plant","EventId":-1,"ProductId":5},"""
            + """{"FieldId":4,"Action":"remove","EventId":-1,"ProductId":-1,"Currency":9000}]},"SendTime":"2026-05-04T10:00:00Z"}""",
            Wire.Write(ApiCalls_Garden.GardenApply.Payload(batch)));

        Do(Plant(3));
        var body = Ada.Body(new JObject { ["gardenId"] = Home }, "2000");
        Assert.Contains(
            """[{"FieldId":3,"StartTime":"2026-05-04T10:00:00Z","ProductId":5,"State":101,"Event":null}]""",
            ProtocolClient.Send(Test.Server, "api/garden/load", body).Text);
        Assert.Equal(["gardens", "protections", "usedSummerstorms"],
            Wire.ToObject(Ada.Call(ApiCalls_Garden.GardenAll)).Properties().Select(p => p.Name));
    }

    /// <summary>
    /// Watering at 80 seconds takes a tenth off the 400 left, so the tomato is ripe at 440 instead
    /// of 480. The second Water must add nothing, or the harvest at 430 would succeed.
    /// </summary>
    [Theory]
    [InlineData(false, 470, 0)]
    [InlineData(false, 480, 1)]
    [InlineData(true, 430, 0)]
    [InlineData(true, 440, 1)]
    public void Actions_count_at_their_own_times_and_watering_cuts_the_time_left(bool watered, int harvestAt, int harvests)
    {
        var start = Now;
        Wait(500);
        // The harvest is listed ahead of the planting, so the test passes only if entries are
        // replayed in order of time.
        var answer = Ada.Call(ApiCalls_Garden.GardenApply, new(Home, new()
        {
            [start.AddSeconds(harvestAt)] = [Harvest()],
            [start] = [Plant()],
            [start.AddSeconds(80)] = watered ? [Water(), Water()] : [],
        }, Now));

        Assert.Equal((harvests, harvests * 9), (Harvests, Ada.User.Experience));
        Assert.Contains(new ChangedProducts(Tomato, 1, 9 + (3 * harvests), 0), answer.ChangedProducts ?? []);
    }

    [Fact]
    public void Forged_times_gain_nothing()
    {
        Wait(5000);
        // With this visit on record, the planting dated an hour back must not count from then; if
        // it did, the harvest after it would succeed.
        Load();
        DoAt(Now.AddHours(-1), Plant());
        Do(Harvest());
        DoAt(Now.AddHours(1), Harvest());

        // Nor can a batch reach back behind the one before it.
        Wait(TomatoSeconds);
        // Nothing grows on field 2; the action only puts a batch at this time, which the next one
        // may not reach behind.
        Do(Water(2));
        DoAt(Now.AddSeconds(-TomatoSeconds), Plant(1));
        Do(Harvest(1));
        Assert.Equal(0, Harvests);
    }

    [Fact]
    public void Batches_that_sleep_held_up_count_every_time()
    {
        for (var night = 1; night <= 2; night++)
        {
            Wait(3600);
            var evening = Now;
            Wait(8 * 3600);
            // The batches arrive eight hours late, but no visit came in between, so their own
            // times stand and both tomatoes are ripe by morning.
            DoAt(evening, Plant(0));
            DoAt(evening.AddSeconds(100), Plant(1));
            Do(Harvest(0), Harvest(1));
            Assert.Equal(2 * night, Harvests);

            // The herb garden's batch waited beside the garden's.
            var begunEarlier = evening.AddSeconds(-20);
            Assert.Equal(begunEarlier, Ada.Read(player => player.TimeOfAction(begunEarlier, notBefore: default)));
        }
    }

    [Theory]
    [InlineData(1)]
    [InlineData(60)]
    [InlineData(60, 121)]
    public void Idle_hours_cannot_be_played_afterwards(int roundsPerBatch, int? otherGardensDelay = null)
    {
        const int Dunes = 2001;
        Ada.Arrange(player => player.AddGarden(Dunes));
        var start = Now;
        Wait(8 * 3600);
        if (otherGardensDelay is { } delay)
        {
            Ada.Call(ApiCalls_Garden.GardenApply, new(Dunes, new() { [Now.AddSeconds(-delay)] = [] }, Now));
        }

        // Sixty rounds of 480 seconds fill the eight hours exactly. Sent one by one or in a single
        // batch, they may yield one harvest at most, even after another garden's batch dated 121
        // seconds back.
        foreach (var rounds in Enumerable.Range(0, 60).Chunk(roundsPerBatch))
        {
            var actions = rounds.ToDictionary(
                round => start.AddSeconds(round * TomatoSeconds), _ => new List<FieldAction> { Harvest(), Plant() });
            Ada.Call(ApiCalls_Garden.GardenApply, new(Home, actions, Now));
        }

        Assert.InRange(Harvests, 0, 1);
    }

    [Fact]
    public void What_the_rules_forbid_is_skipped_and_the_rest_of_the_batch_counts()
    {
        const int Unowned = 3, OfTheDunes = 101;
        Ada.Arrange(player =>
        {
            player.Stock.Add(OfTheDunes, 5);
            player.Garden(Home).Plots[4].Block(FieldBlockedState.BlockedStone, Now);
        });

        // Seeds that are unowned, from another garden or unknown are skipped, as are field ids 30
        // and -1, the blocked field 4 and a harvest from the empty field 5. The second Plant(6)
        // finds the field taken, so only one tomato is spent.
        Do(Plant(0, Unowned), Plant(1, OfTheDunes), Plant(2, 9999), Plant(30), Plant(-1), Plant(4), Harvest(5), Plant(6), Plant(6));

        Assert.Equal([6], Load().Where(each => each.ProductId is not null).Select(each => each.FieldId));
        Assert.Equal(9, Ada.User.Products[Tomato].Amount);
        Assert.Equal("garden_not_owned", Ada.Refused(ApiCalls_Garden.GardenApply, new(2001, new() { [Now] = [Plant()] }, Now)));
    }

    [Fact]
    public void Only_harvests_after_the_boost_are_doubled_and_each_needs_room()
    {
        Ada.Arrange(player => player.User.BoostFields = 3);
        Do(Plant(0), Plant(1), Plant(2));
        Wait(TomatoSeconds);
        var before = Now;
        Wait(10);
        Assert.Equal("invalid_request", Ada.Refused(ApiCalls_Garden.PlaceBoosterField, new(Home, [0, 0])));
        Assert.Equal("not_enough_boost_fields", Ada.Refused(ApiCalls_Garden.PlaceBoosterField, new(Home, [0, 1, 2, 3])));
        Assert.Equal([0, 1, 2], Ada.Call(ApiCalls_Garden.PlaceBoosterField, new(Home, [2, 1, 0])).BoostedFields);

        // Dated ten seconds before the boost, this harvest brings the plain 3; the next, only two
        // seconds before it, is still doubled to 6.
        DoAt(before, Harvest(0));

        // The client's clock lags by the time that its load took to arrive.
        DoAt(Now.AddSeconds(-2), Harvest(1));
        Assert.Equal(7 + 3 + 6, Ada.User.Products[Tomato].Amount);

        // Leaves room for 5, so the doubled harvest of 6 is turned away as a whole.
        Ada.Arrange(player => player.Stock.Add(Tomato, player.Stock.Room(Tomato) - 5));
        Do(Harvest(2));
        Assert.Equal(2, Harvests);
    }

    [Fact]
    public void A_boost_outlives_a_clock_that_is_set_back_to_before_it()
    {
        Ada.Arrange(player => player.User.BoostFields = 1);
        Ada.Call(ApiCalls_Garden.PlaceBoosterField, new(Home, [0]));
        Test.Clock.Advance(TimeSpan.FromDays(40));
        Load();
        // Now it is twenty days before the boost was placed, which must still double the harvest
        // to 6.
        Test.Clock.AdjustTime(Now.AddDays(-60));
        Assert.Empty(Load());
        Do(Plant());
        Wait(TomatoSeconds);
        Do(Harvest());
        Assert.Equal(9 + 6, Ada.User.Products[Tomato].Amount);
    }

    [Fact]
    public void Rain_ripens_each_field_once_even_if_it_is_planted_in_the_rain_or_the_rain_is_skipped()
    {
        Do(Plant(0), Plant(2));
        Ada.Call(ApiCalls_Garden.GardenSummerStorm, new(Home, Coins));
        Wait(1);
        Do(Harvest(0), Plant(0), Harvest(0), Plant(1));
        Assert.Equal(1, Harvests);

        Wait(10);
        Do(Plant(3));
        // SecondsLeft reads 0 when the start time has been moved back a full 480 seconds. Field 0
        // used up its rain with the first harvest and has grown ten seconds since its replanting;
        // field 3, planted 11 seconds after the storm, gets nothing from it.
        Assert.Equal([470, 0, 0, 480], Load().Select(SecondsLeft));
    }

    [Theory]
    [InlineData(10, 1)]
    [InlineData(60, 0)]
    public void A_field_that_was_empty_in_the_rain_keeps_its_share_only_briefly(int plantedAfter, int harvests)
    {
        Ada.Call(ApiCalls_Garden.GardenSummerStorm, new(Home, Coins));
        Wait(plantedAfter);
        Do(Plant(), Harvest());
        Assert.Equal(harvests, Harvests);
    }

    [Fact]
    public void Aphids_that_come_after_a_skipped_rain_do_not_double_what_it_took_off()
    {
        Do(Plant());
        Ada.Call(ApiCalls_Garden.GardenSummerStorm, new(Home, Coins));
        Do(new FieldAction(0, FieldActionType.fieldevent, (int)GardenEvents.Aphids));
        Assert.Equal(FieldState.Finished, Load()[0].State);
    }

    [Fact]
    public void Aphids_double_the_time_left_stop_the_harvest_and_give_half_back_when_they_go()
    {
        Do(Plant());
        Wait(80);
        Do(new FieldAction(0, FieldActionType.fieldevent, (int)GardenEvents.Aphids));
        Wait(100);
        // 400 seconds were left, the aphids made that 800, and 100 have passed. The start time is
        // dated so that the client's own doubling of 350 gives the true 700.
        Assert.Equal(700 / 2, SecondsLeft(Load()[0]));

        Do(new FieldAction(0, FieldActionType.remove, Currency: Coins));
        Wait(30 + 35);
        // The aphids stay for the 30 seconds of their removal: 700 - 30 = 670, halved to 335, and
        // 35 more seconds leave 300.
        Assert.Equal((300, null), (SecondsLeft(Load()[0]), Load()[0].Event));

        Do(new FieldAction(0, FieldActionType.fieldevent, (int)GardenEvents.Aphids));
        Wait(1000);
        // The doubled 600 seconds have run out within the 1000, but aphids still on the field bar
        // the harvest.
        Do(Harvest());
        Assert.Equal(0, Harvests);
    }
}
