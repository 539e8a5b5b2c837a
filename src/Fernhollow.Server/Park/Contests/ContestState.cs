using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Park.Contests;

/// <summary>What a player has done in the present contests and in some past ones, oldest first.</summary>
public sealed class ContestState : IPlayerState
{
    public static string Key => "contests";

    public List<ParkContests> Progress { get; init; } = [];
    public List<CashbackData> Cashbacks { get; init; } = [];
    public Dictionary<int, ContestBed> Gardens { get; init; } = [];
}

/// <summary>How the rules of other features score in a contest.</summary>
public static class ContestAccess
{
    extension(Player player)
    {
        public ContestState Contests => player.State<ContestState>();

        /// <summary>Counts actions, each at the contest's own rate, if one of this kind is running for the player.</summary>
        public void ScoreActions(ParkContestType kind, int actions)
        {
            if (Entered(player, kind) is { } contest)
            {
                player.ScorePoints(kind, actions * player.Config.PointsPerAction(contest.Id));
            }
        }

        /// <summary>Adds points, if a contest of this kind is running for the player.</summary>
        public void ScorePoints(ParkContestType kind, int points)
        {
            if (points > 0 && Entered(player, kind) is { } contest)
            {
                player.Contests.Progress.AddPoints(contest.Id, points);
            }
        }

        /// <summary>The progress in the present contests: the park's, or all the others.</summary>
        public List<ParkContests> ContestProgress(bool ofPark) => player.Contests.Progress.FindAll(entry =>
            player.Config.ParkContest.GetValueOrDefault(entry.ContestId) is { } contest
                && contest.ContestType is ParkContestType.park == ofPark);
    }

    private static DataParkContest? Entered(Player player, ParkContestType kind) =>
        player.User.Level >= player.Config.ContestLevel ? player.Config.ActiveContest(kind, player.Now) : null;
}
