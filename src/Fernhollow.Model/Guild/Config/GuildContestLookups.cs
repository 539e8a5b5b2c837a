using Fernhollow.Model.Core.Config;

namespace Fernhollow.Model.Guild.Config;

/// <summary>Which guild contest a moment belongs to, and which rank a number of points.</summary>
public static class GuildContestLookups
{
    extension(FernConfigData config)
    {
        public DataGuildContests? GetCurrentGuildContest(DateTime now) =>
            config.GuildContests.Values.FirstOrDefault(contest => contest.Start < now && now < contest.End);

        public DataGuildContests? GetNextGuildContest(DateTime now) =>
            config.GuildContests.Values.Where(contest => contest.Start > now).MinBy(contest => contest.Start);

        /// <summary>The contest whose rewards are offered once it has ended.</summary>
        public DataGuildContests? GetLastGuildContest(DateTime now) =>
            config.GuildContests.Values.Where(contest => contest.Start < now).MaxBy(contest => contest.End);

        public DataGuildContestRanks? GetGuildContestRank(int points) =>
            config.GuildContestRanks.Values.LastOrDefault(rank => rank.MinPoints <= points);
    }
}
