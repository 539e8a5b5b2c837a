/*
 * Pays out contest rewards by threshold, and gives back part of the premium currency spent during
 * a cashback contest. OnSpent gathers the spending while the contest runs, and CollectCashback
 * turns the total into a payment once it is over. Contests of the park and all others share
 * Collect, told apart by ofPark. Progress, cashbacks and gardens live in the player's
 * ContestState, which Repair keeps short.
 */
using Fernhollow.Model.Park;
using Fernhollow.Model.Premium;
using Fernhollow.Server.Premium;

namespace Fernhollow.Server.Park.Contests;

/// <summary>The contests' thresholds and rewards, and the cashback on premium currency.</summary>
internal sealed class ContestFeature : ServerFeature
{
    private const string NotReached = "contest_reward_not_reached", StillRunning = "cashback_still_running";

    // More than a calendar holds of any kind.
    private const int MostKept = 30;

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Contest.Overview, player => new ContestOverviewResponseData(player.ContestProgress(ofPark: false)));
        routes.Map(ApiCalls_Contest.CollectReward, (player, request) => Collect(player, request, ofPark: false));
        routes.Map(ApiCalls_Park.CollectEventReward, (player, request) => Collect(player, request, ofPark: true));
        routes.Map(ApiCalls_Contest.CashbackOverview, player => new CashbackOverviewResponseData(player.Contests.Cashbacks));
        routes.Map(ApiCalls_Contest.CashbackCollect, CollectCashback);
    }

    public override void OnSpent(Player player, int currency, long amount)
    {
        if (currency == CurrencyIds.Premium && player.Config.ActiveContest(ParkContestType.cashback, player.Now) is { } contest)
        {
            player.Contests.Cashbacks.AddSpending(contest.Id, amount);
        }
    }

    public override void Repair(Player player)
    {
        // Not all that the calendar lacks: a start with a wrong clock has another one, and must not cost the present contests' points.
        var state = player.Contests;
        // Entries stand oldest first, so the surplus is cut from the front: of 34 entries the
        // first 4 go. With fewer than 30, Math.Max makes the count 0 instead of a negative number,
        // which RemoveRange would reject.
        state.Progress.RemoveRange(0, Math.Max(0, state.Progress.Count - MostKept));
        state.Cashbacks.RemoveRange(0, Math.Max(0, state.Cashbacks.Count - MostKept));
        // A dictionary has no order to rely on, so age is read from the contest ids, which grow
        // from week to week in ContestRota.
        state.Gardens.Keys.Order().SkipLast(MostKept).ToList().ForEach(id => state.Gardens.Remove(id));
    }

    private static ParkCollectEventRewardResponseData Collect(Player player, ParkEventCollectRewardRequestData request, bool ofPark)
    {
        player.Require(FeatureType.ParkContests);
        var contest = player.Config.ParkContest.Known(request.ContestId);
        // Keeps each route to its own contests: the park's route refuses other kinds, and the
        // contest route refuses the park's.
        Refuse.Unless(contest.ContestType is ParkContestType.park == ofPark, Errors.InvalidRequest);
        var progress = player.Contests.Progress.Of(contest.Id);
        // Collected holds the last threshold paid, so thresholds are collected upwards. After 200,
        // a request for 100 or 200 is refused as rewarded, and a higher one must equal exactly
        // what CollectableThreshold gives.
        Refuse.If(request.Points <= progress.Collected, Errors.AlreadyRewarded);
        Refuse.Unless(request.Points == player.Config.CollectableThreshold(progress), NotReached);

        player.Contests.Progress.Set(progress with { Collected = request.Points });
        player.Count(Deed.ContestRewards);
        var items = new List<PremiumBuyResponseData>();
        foreach (var row in player.Config.GetContestRewards(contest.Id).Where(row => row.NeededPoints == request.Points))
        {
            // The contents of an offer are returned for the client to show; other rewards are
            // granted without an entry in the answer.
            if (row.Reward.OfferId is { } offerId)
            {
                items.AddRange(player.Offers.Give(offerId, row.Amount));
            }
            else
            {
                player.Grant(row.Reward);
            }
        }

        return new(request.Points, [.. items]);
    }

    // The shop's banner leads here too, so the level is enough and the building is not needed.
    private static CashbackCollectResponseData CollectCashback(Player player, ContestLoadGardenRequestData request)
    {
        var contest = player.Config.ParkContest.Known(request.ContestId);
        Refuse.If(player.User.Level < player.Config.ContestLevel, Errors.LevelTooLow);
        Refuse.Unless(contest.ContestType is ParkContestType.cashback, Errors.InvalidRequest);
        // OnSpent adds only to a running contest, so after the end the total is final and one
        // payment settles it.
        Refuse.Unless(player.HasReached(contest.End), StillRunning);
        var cashback = player.Contests.Cashbacks.Of(contest.Id);
        Refuse.If(cashback.Collected, Errors.AlreadyRewarded);

        player.Contests.Cashbacks.Set(cashback with { Collected = true });
        var coins = player.Config.CashbackFor(cashback.TotalCoins);
        player.Wallet.Add(CurrencyIds.Premium, coins);
        return new(coins);
    }
}
