using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.MonsterPlants;
using Fernhollow.Model.Park.Config;
using Fernhollow.Model.Premium;

namespace Fernhollow.Model.Park;

/// <summary>Which contest runs, what scores in it and what it pays.</summary>
public static class ContestRules
{
    /// <summary>How long after its end a contest is still shown, so that its rewards can be collected.</summary>
    public static readonly TimeSpan Aftermath = TimeSpan.FromDays(2);

    private const int TripleBooster = 3;

    extension(DataParkContest contest)
    {
        public bool IsMiniContest =>
            contest.ContestType is ParkContestType.minibiome or ParkContestType.minicustomer or ParkContestType.minimonsterplant;

        public bool HasGarden => contest.ContestType is ParkContestType.garden or ParkContestType.guild;

        public bool RunsAt(DateTime now) => contest.Start < now && now < contest.End;

        public bool IsShownAt(DateTime now) => !contest.IsMiniContest && now - contest.End < Aftermath;
    }

    extension(DataParkContestRewards row)
    {
        public RewardItem Reward => row.RewardType switch
        {
            ParkContestRewardTyp.SC => new(RewardType.Currency, CurrencyIds.Money, row.Amount),
            ParkContestRewardTyp.HC => new(RewardType.Currency, CurrencyIds.Premium, row.Amount),
            ParkContestRewardTyp.RB => new(RewardType.Currency, CurrencyIds.RainbowCoins, row.Amount),
            ParkContestRewardTyp.XP => new(RewardType.Xp, CurrencyIds.Experience, row.Amount),
            ParkContestRewardTyp.GuildXP => new(RewardType.GuildPoints, CurrencyIds.GuildPoints, row.Amount),
            ParkContestRewardTyp.Seeds => new(RewardType.Seeds, row.RewardItemId, row.Amount),
            _ => new(RewardType.Offer, 0, row.Amount) { OfferId = row.OfferId },
        };
    }

    extension(FernConfigData config)
    {
        /// <summary>The level from which players score in contests, whether or not they have donated for the building.</summary>
        public int ContestLevel => config.DonationLevels[FeatureType.ParkContests][1].UnlockLevel;

        /// <summary>The running contest that is no mini contest.</summary>
        public DataParkContest? ActiveContest(DateTime now) =>
            config.ParkContest.Values.FirstOrDefault(contest => contest.RunsAt(now) && !contest.IsMiniContest);

        public DataParkContest? ActiveContest(ParkContestType kind, DateTime now) =>
            config.ActiveContest(now) is { } contest && contest.ContestType == kind ? contest : null;

        /// <summary>The running contest, or else the one of any kind that ended last.</summary>
        public DataParkContest? LatestContest(DateTime now) =>
            config.ActiveContest(now) ?? config.ParkContest.Values.Where(contest => contest.End < now).MaxBy(contest => contest.End);

        public DataGardenContest? GetContestGardenConfig(int contestId) =>
            config.GardenContestData.Values.FirstOrDefault(crop => crop.ContestId == contestId);

        public List<DataParkContestRewards> GetContestRewards(int contestId) =>
            [.. config.ParkContestRewards.Values.Where(row => row.ContestId == contestId)];

        public int GetMaxContestPoints(int contestId) => config.GetContestRewards(contestId).Max(row => (int?)row.NeededPoints) ?? 0;

        /// <summary>The one threshold that may be collected now: they go in order, since only the highest is remembered.</summary>
        public int? CollectableThreshold(ParkContests progress) => config.GetContestRewards(progress.ContestId)
            .Where(row => row.NeededPoints > progress.Collected && row.NeededPoints <= progress.Points)
            .Min(row => (int?)row.NeededPoints);

        public int PointsPerAction(int contestId) =>
            config.ContestData.Values.FirstOrDefault(row => row.ContestId == contestId)?.CurrencyAmount ?? 1;

        /// <summary>How many actions the purchase of an offer counts for in a booster contest.</summary>
        public int BoostersIn(PremiumOffer offer) => !offer.IsIn(ShopCategory.NewBooster) ? 0
            : config.Icons[offer.Icon].FileName.Contains("_triple", StringComparison.Ordinal) ? TripleBooster
            : 1;

        /// <summary>The points of a monster plant, which go mostly by its minutes of growing.</summary>
        public int MonsterPlantPoints(OwnedCrop plant, int size)
        {
            var level = config.MonsterPlantLevels.Values.First(row => (row.ProductId, row.Level) == (plant.ProductId, plant.Level));
            return ((size / 20) + (2 * level.GrowthTime)) / 10;
        }

        public int GetMaxCashbackPoints() => config.Cashback.Values.Max(tier => (int?)tier.MinCoins) ?? 0;

        public int CashbackFor(long spent) =>
            (int)MathF.Ceiling((config.Cashback.Values.LastOrDefault(tier => tier.MinCoins <= spent)?.Percentage ?? 0) / 100f * spent);
    }

    /// <summary>The progress in a contest: none yet, if it has no entry.</summary>
    public static ParkContests Of(this List<ParkContests> progress, int contestId) =>
        progress.Find(entry => entry.ContestId == contestId) ?? new(contestId);

    /// <summary>The spending in a contest: none yet, if it has no entry.</summary>
    public static CashbackData Of(this List<CashbackData> cashbacks, int contestId) =>
        cashbacks.Find(entry => entry.ContestId == contestId) ?? new(contestId);

    public static void AddPoints(this List<ParkContests> progress, int contestId, int points)
    {
        var before = progress.Of(contestId);
        progress.Set(before with { Points = before.Points + points });
    }

    public static void AddSpending(this List<CashbackData> cashbacks, int contestId, long amount)
    {
        var before = cashbacks.Of(contestId);
        cashbacks.Set(before with { TotalCoins = before.TotalCoins + amount });
    }

    /// <summary>Puts an entry in the place of its contest's last one.</summary>
    public static void Set<T>(this List<T> entries, T entry) where T : IContestEntry
    {
        if (entries.FindIndex(known => known.ContestId == entry.ContestId) is >= 0 and var place)
        {
            entries[place] = entry;
        }
        else
        {
            entries.Add(entry);
        }
    }
}
