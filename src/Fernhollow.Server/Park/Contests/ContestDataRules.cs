/*
 * Checks the tables of contests, their rewards, their decorations and the cashback tiers. Each
 * chain goes over one table and looks across to the others where a row depends on them.
 */
using Fernhollow.Model.Park;
using Fernhollow.Server.Content;

namespace Fernhollow.Server.Park.Contests;

/// <summary>What game and server take for granted in the contests' tables.</summary>
internal sealed class ContestDataRules : IDataRules
{
    public void Check(DataCheck check, FernConfigData config)
    {
        DataCheck.Rows(config.ParkContest)
            .Each(contest => contest.Start < contest.End, "it ends before it starts")
            .Each(contest => !contest.HasGarden || config.GetContestGardenConfig(contest.Id) is { Duration: > 0 }, "it has no crop")
            .Each(
                contest => contest.IsMiniContest || contest.ContestType is ParkContestType.cashback
                    || config.GetMaxContestPoints(contest.Id) > 0,
                "it has no rewards");
        // The last rule indexes ParkContest by ContestId, so it needs the row to name an existing
        // contest. One reward per contest and threshold is the limit.
        check.Gives(DataCheck.Rows(config.ParkContestRewards), row => [row.Reward])
            .Unique(row => (row.ContestId, row.NeededPoints))
            .Names(config.ParkContest, row => row.ContestId)
            .Each(row => row is { NeededPoints: > 0, Amount: > 0 }, "it needs a threshold and an amount")
            .Each(
                row => row.RewardType is ParkContestRewardTyp.Offer
                    || config.ParkContest[row.ContestId].ContestType is not ParkContestType.park,
                "a park contest can give only offers");
        DataCheck.Rows(config.ParkContestDecoration).Each(piece => piece is { Cooldown: > 0, PointsAmount: > 0 }, "it bears no pins");
        // Each tier from the second on is compared with the one before it, so ids must run from 1
        // without a gap. MinCoins of 100, 500, 500 fails at tier 3.
        DataCheck.Rows(config.Cashback).CountsFromOne()
            .Each(tier => tier.Id == 1 || tier.MinCoins > config.Cashback[tier.Id - 1].MinCoins, "the tiers do not ascend");
    }
}
