using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Piggybank;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Game.Park.Contests;

/// <summary>Counts the player's points as the server does, books what thresholds pay and announces the running contests.</summary>
public sealed class ContestManager : SaveLoadManager<ContestManager>
{
    /// <summary>The day's gifts go first, and are known by then.</summary>
    private const float NewsSeconds = 3;

    /// <summary>Whether the player scores in contests; the rewards also need the building.</summary>
    public static bool HasContestLevel => GameManager.User.Level >= Config.ContestLevel;

    private static FernConfigData Config => ConfigManager.Config;
    private static SubModule_Contest Module => SubModule_Contest.Instance;

    public static DataParkContest? GetActiveContest() => Config.ActiveContest(FernDateTime.UtcNow);

    public static DataParkContest? GetActiveContest(ParkContestType kind) => Config.ActiveContest(kind, FernDateTime.UtcNow);

    /// <summary>The contest that runs or has just ended.</summary>
    public static DataParkContest? GetShownContest() =>
        Config.LatestContest(FernDateTime.UtcNow) is { } contest && contest.IsShownAt(FernDateTime.UtcNow) ? contest : null;

    public static ParkContests ProgressIn(DataParkContest contest) => BookOf(contest).Of(contest.Id);

    /// <summary>Whether the contest that runs or has just ended has something to give now.</summary>
    public static bool HasUncollectedContestReward() => GetShownContest() is { } contest
        && (contest.ContestType is ParkContestType.cashback
            ? contest.End < FernDateTime.UtcNow && Module.Cashbacks.Of(contest.Id) is { Collected: false } cashback
                && Config.CashbackFor(cashback.TotalCoins) > 0
            : Config.CollectableThreshold(ProgressIn(contest)) is not null);

    /// <summary>Counts actions, each at the contest's own rate, if one of this kind is running for the player.</summary>
    public static void ScoreActions(ParkContestType kind, int actions, Vector2 from = default)
    {
        if (GetActiveContest(kind) is { } contest)
        {
            ScorePoints(kind, actions * Config.PointsPerAction(contest.Id), from);
        }
    }

    /// <summary>Adds points and lets them fly into the bar, if a contest of this kind is running for the player.</summary>
    public static void ScorePoints(ParkContestType kind, int points, Vector2 from = default)
    {
        if (points > 0 && HasContestLevel && GetActiveContest(kind) is { } contest)
        {
            BookOf(contest).AddPoints(contest.Id, points);
            PiggybankInfo.Instance.AddCoins(from, points, contest);
        }
    }

    public static void CountSpending(int currencyId, long amount)
    {
        if (currencyId == CurrencyIds.Premium && amount > 0 && HasInstance && GetActiveContest(ParkContestType.cashback) is { } contest)
        {
            Log.Info($"CASHBACK ADDED: {amount}");
            Module.Cashbacks.AddSpending(contest.Id, amount);

            // A beginner could do nothing about the bar, nor about the donation to which it leads.
            if (HasContestLevel)
            {
                PiggybankInfo.Instance.AddCoins(default, amount, contest);
            }
        }
    }

    public override void Initialize()
    {
        Module.OnContestCollectReward += HandleContestCollect;
        Module.OnCashbackCollect += coins => GameManager.SaveModule.SubModulePlayer.AddCurrency(CurrencyIds.Premium, coins);
        SubModule_Park.Instance.EventVisitCollectAll += coins => ScoreActions(ParkContestType.friendship, coins);
        After(NewsSeconds, AnnounceEvents);
    }

    // An offer's goods come with the answer, and the payment manager books them.
    private static void HandleContestCollect(int collected, int contestId) => PlayerManager.Instance.AddRewards(
        from row in Config.GetContestRewards(contestId)
        where row.NeededPoints == collected && row.RewardType is not ParkContestRewardTyp.Offer
        select RewardData.Of(row.Reward));

    private static List<ParkContests> BookOf(DataParkContest contest) =>
        contest.ContestType is ParkContestType.park ? SubModule_Park.Instance.ParkContests : Module.Contests;

    // Of several, the one that ends first has the least time to wait for its moment.
    private static void AnnounceEvents()
    {
        foreach (var contest in Config.ParkContest.Values.Where(contest => contest.RunsAt(FernDateTime.UtcNow)).OrderBy(contest => contest.End))
        {
            Announce($"Contest {contest.Id}", () => contest.RunsAt(FernDateTime.UtcNow) && Concerns(contest), new() { Contest = contest });
        }

        if (FairManager.GetActiveFair() is { } fair)
        {
            Announce($"Fair {fair.Id}", () => FairManager.IsWorthAnnouncing(fair), new() { Fair = fair });
        }
    }

    private static void Announce(string name, Func<bool> isWanted, ContestNewsPopUpData news) =>
        Announcements.Instance.Add(Occasion.News, name, isWanted, () => GameManager.OpenPopup<UIContestNews>(news));

    private static bool Concerns(DataParkContest contest)
    {
        var level = GameManager.User.Level;
        var hasTown = FeatureManager.IsUnlocked(FeatureType.City);
        return contest.ContestType switch
        {
            ParkContestType.guild => HasContestLevel && level >= Config.GetDataFeatureUnlock(FeatureType.Guild)?.NeededLevel,
            ParkContestType.monsterplant => HasContestLevel && MayDonateTo(FeatureType.MonsterHouse),
            ParkContestType.minibiome => hasTown && MayDonateTo(FeatureType.BiomeHouse),
            ParkContestType.minicustomer => hasTown,
            ParkContestType.minimonsterplant => hasTown && MayDonateTo(FeatureType.MonsterHouse),
            _ => HasContestLevel,
        };

        bool MayDonateTo(FeatureType feature) => level >= Config.DonationLevels[feature][1].UnlockLevel;
    }
}
