/*
 * Tests what appears on fields by itself: the blockers of a new garden and the pests that come
 * between visits. Chance plays a part in the pests, so the second test repeats a wait and a Load
 * thirty times to reach the limits, then counts moles on empty fields and aphids on the tomato.
 */
using Fernhollow.Model.Garden;
using Fernhollow.Server.Garden;
using static Fernhollow.Model.Garden.FieldBlockedState;

namespace Fernhollow.Server.Tests.Garden;

public sealed class SpawningTests : GardenTest
{
    private const int Hour = 3600;

    [Fact]
    public void A_new_garden_has_stumps_stones_and_a_tent_clear_of_the_first_lessons_fields()
    {
        // Asks for a new player's garden, because the constructor has cleared Ada's plots.
        var fields = Test.NewPlayer().Call(ApiCalls_Garden.GardenLoad, new(Home)).Fields;

        Assert.Equal([1004, 1004, 1004, 1005, 1005, 1005, 1007], fields.Select(field => field.Event?.EventId ?? 0).Order());
        Assert.Empty(fields.Select(field => field.FieldId).Intersect(Config.Garden[Home].ProtectedFields));
        Assert.Single(fields, field => Config.PremiumOfferBlockers.ContainsKey(field.Event?.Key ?? 0));
    }

    /// <summary>
    /// Level 6 brings neither pest, level 7 brings moles, and level 9 aphids too. Thirty visits
    /// only a minute apart bring none, and a Chance of 0 keeps them away even at level 9.
    /// </summary>
    [Theory]
    [InlineData(6, 12 * Hour, null, 0, 0)]
    [InlineData(7, 12 * Hour, null, 2, 0)]
    [InlineData(9, 12 * Hour, null, 2, 1)]
    [InlineData(9, 12 * Hour, BlockedMole, 0, 1)]
    [InlineData(9, 12 * Hour, BlockedAphids, 2, 0)]
    [InlineData(9, 60, null, 0, 0)]
    [InlineData(9, 12 * Hour, null, 0, 0, false)]
    public void Pests_come_with_time_and_level_up_to_their_limit(
        int level, int pause, FieldBlockedState? protection, int moles, int aphids, bool mayCome = true)
    {
        Test.Server.Data = TestServer.ShippedData.With("garden/Events", rules =>
        {
            foreach (var rule in rules.Where(_ => !mayCome))
            {
                rule["Chance"] = 0;
            }
        });
        Do(Plant());
        Ada.Arrange(player =>
        {
            player.User.Level = level;
            // Weeds are shut out unless the row protects against another pest, so that they do not
            // take up the empty plots.
            player.Gardens.Protections[protection ?? BlockedWeed] = Now.AddYears(1);
        });

        for (var visit = 0; visit < 30; visit++)
        {
            Wait(pause);
            Load();
        }

        var fields = Load();
        Assert.Equal(moles, fields.Count(field => field is { ProductId: null, Event.EventId: (int)BlockedMole }));
        Assert.Equal(aphids, fields.Count(field => field is { ProductId: Tomato, Event.EventId: (int)BlockedAphids }));
    }
}
