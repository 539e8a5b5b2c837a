/*
 * Checks the calendar of contests, fairs and guild boards that the data lays out for a given day.
 * The first test builds it anew every eight weeks over ten years and looks for gaps, overlaps,
 * rewards out of reach and ids that return with another start. The second runs a server past the
 * life of one calendar and sees what becomes of the player's old progress. The calendars overlap,
 * so the ids and starts noted from one are compared with those of the later ones.
 */
using Fernhollow.Model.Attractions;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;
using Fernhollow.Server.Park.Contests;

namespace Fernhollow.Server.Tests.Park;

public sealed class EventCalendarTests
{
    private static readonly DateTime s_start = new(2026, 5, 4, 10, 0, 0, DateTimeKind.Utc);

    [Fact]
    public void Ten_years_have_a_contest_every_week_with_no_overlap_no_reward_out_of_reach_and_no_id_used_twice()
    {
        const int Weeks = 522, WeeksBetweenStarts = 8;
        // Gathers the start of each id in each table over the whole run, as an id may come back in
        // a later calendar only with the same start.
        var (data, dates) = (TestServer.ShippedData, new Dictionary<(string Table, int Id), DateTime?>());
        var kinds = new HashSet<ParkContestType>();
        for (var week = 0; week <= Weeks; week += WeeksBetweenStarts)
        {
            var today = s_start.AddDays(7 * week);
            var config = data.On(today).Config;
            var contests = config.ParkContest.Values.Where(contest => !contest.IsMiniContest).ToList();
            // Looks from one week back to seven weeks ahead. The next calendar begins at week
            // eight and looks back to week seven, so no week is left out between them.
            Assert.All(
                Enumerable.Range(-1, WeeksBetweenStarts + 1), ahead => Assert.NotNull(config.ActiveContest(today.AddDays(7 * ahead))));
            // Compares neighbours as the table lists them, so this also requires contests in order
            // of their start. The aftermath of one must be over when the next begins.
            Assert.All(contests.Zip(contests.Skip(1)), pair => Assert.True(pair.First.End + ContestRules.Aftermath <= pair.Second.Start));
            foreach (var contest in contests)
            {
                // A contest remains the latest one until the last second of its aftermath, though
                // it has ended.
                Assert.Same(contest, config.LatestContest(contest.End + ContestRules.Aftermath - TimeSpan.FromSeconds(1)));
            }

            Assert.All(contests.Where(contest => contest.End > today), contest => AssertWithinReach(config, contest));

            // Fairs are sorted first, so their order in the table does not matter, and one may
            // begin at the moment another ends.
            var fairs = config.Fair.Values.OrderBy(fair => fair.Start).ToList();
            Assert.All(fairs.Zip(fairs.Skip(1)), pair => Assert.True(pair.First.End <= pair.Second.Start));
            Assert.All(
                fairs.Where(fair => fair.Type is FairHouseType.Pairs),
                fair => Assert.Equal(fair.End, config.GetActivePairGame(fair.Start.AddSeconds(1))?.End));

            // Mini contests count here, though they were left out of the checks above.
            kinds.UnionWith(config.ParkContest.Values.Select(contest => contest.ContestType));
            Note("contest", config.ParkContest, row => row.Start);
            Note("reward", config.ParkContestRewards, row => config.ParkContest[row.ContestId].Start);
            Note("fair", config.Fair, row => row.Start);
            Note("board", config.GuildContests, row => row.Start);
        }

        Assert.Equal(Enum.GetValues<ParkContestType>(), kinds.Order());

        // TryAdd succeeds for a new id. For a known one the start noted earlier must match.
        void Note<T>(string table, Dictionary<int, T> rows, Func<T, DateTime?> startOf) => Assert.All(rows, row =>
            Assert.True(dates.TryAdd((table, row.Key), startOf(row.Value)) || dates[(table, row.Key)] == startOf(row.Value)));
    }

    [Fact]
    public void A_running_server_keeps_its_calendar_for_four_weeks_and_a_player_who_returns_after_months_starts_afresh()
    {
        using var test = new TestServer();
        var (ada, first) = (test.NewPlayer(), test.Server.Data);
        ada.Arrange(player => player.Contests.Progress.AddPoints(first.Config.ActiveContest(player.Now)!.Id, 50));
        test.Clock.Advance(TimeSpan.FromDays(27));
        Assert.Same(first, test.Server.Data);

        // Makes 239 days in all, far beyond the calendar of the first day. The new one must have a
        // contest running, and the 50 points must not appear in it.
        test.Clock.Advance(TimeSpan.FromDays(2 + (7 * 30)));
        Assert.NotNull(test.Server.Data.Config.ActiveContest(test.Clock.GetUtcNow().UtcDateTime));
        Assert.Empty(ada.Call(ApiCalls_Contest.Overview).Progress!);
    }

    // An ordinary day has six visits, with the six neighbours for friends and no gems spent.
    private static void AssertWithinReach(FernConfigData config, DataParkContest contest)
    {
        const int Visits = 6, Friends = 6, Days = 5;
        // The switch is worked out before the multiplication, so each arm gives a number of
        // actions a day. A garden contest, for one, counts six harvests of every field.
        var aDay = config.PointsPerAction(contest.Id) * contest.ContestType switch
        {
            ParkContestType.garden or ParkContestType.guild => Visits * GardenRules.FieldCount,
            ParkContestType.friendship => Friends * config.VisitParkCollectCurrencyLimit,
            ParkContestType.monsterplant => 4 * 2 * config.MonsterPlantLevels.Values.Min(level => level.GrowthTime) / 10,
            ParkContestType.park => config.ParkContestDecoration.Values
                .Where(piece => piece.ContestId == contest.Id && piece.Currency == CurrencyIds.Money)
                .Sum(piece => Visits * piece.BasicMaxShopAmount * piece.PointsAmount),
            _ => Visits,
        };
        // The first two rewards must be within one day's points, and the highest within five
        // days'. Zero is allowed there, so a contest without rewards passes.
        Assert.All(config.GetContestRewards(contest.Id).Take(2), row => Assert.InRange(row.NeededPoints, 1, aDay));
        Assert.InRange(config.GetMaxContestPoints(contest.Id), 0, Days * aDay);
    }
}
