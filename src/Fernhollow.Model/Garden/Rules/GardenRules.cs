using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Model.Garden.Rules;

/// <summary>The shape of a garden, and the yields and storm prices that client and server must compute alike.</summary>
public static class GardenRules
{
    public const int FirstGarden = 2000;
    public const int Columns = 6, Rows = 5, FieldCount = Columns * Rows;

    /// <summary>How many times a boosted field's harvest counts.</summary>
    public const int BoostMultiplier = 2;

    extension(FernConfigData config)
    {
        /// <summary>The seconds that watering takes off the time left.</summary>
        public double WateringCut(double secondsLeft) => Math.Max(secondsLeft, 0) / 100 * config.WaterGrowTimeReduction;

        /// <summary>The experience that a running mini contest adds to a harvest in a biome.</summary>
        public int BonusXp(int xp, int biomeId, DateTime now) =>
            config.MiniContestBonus(ParkContestType.minibiome, biomeId, now) is { RewardType: MiniEventRewardType.xp } bonus
                ? (int)Math.Ceiling(bonus.BonusPercentage * xp / 100d)
                : 0;

        /// <summary>The bonus of the running mini contest, if that is of the given kind and holds in the biome, if any.</summary>
        public DataMiniContestData? MiniContestBonus(ParkContestType kind, int? biomeId, DateTime now)
        {
            var contest = config.ParkContest.Values.FirstOrDefault(each => each.Start < now && now < each.End
                && each.ContestType is ParkContestType.minibiome or ParkContestType.minicustomer or ParkContestType.minimonsterplant);
            return contest?.ContestType == kind
                && config.MiniContestData.Values.FirstOrDefault(row => row.ContestId == contest.Id) is { } bonus
                && (biomeId is not { } biome || bonus.AdditionalParam is null or "" || bonus.AdditionalParam == config.Biomes[biome].Name)
                ? bonus
                : null;
        }

        /// <summary>The seconds that a storm of a level takes off growing times.</summary>
        public int StormSeconds(int level) => (int)TimeSpan.FromMinutes(config.SummerStormLevels[level].TimeReduction).TotalSeconds;

        /// <summary>Whether the player's next storm is one of the free first ones.</summary>
        public bool IsStormFree(User user) =>
            user.Statistics.GetValueOrDefault(nameof(StatisticsType.summerstorm)) < config.FreeSummerStorms;

        /// <summary>What the player's next storm costs; null in a currency that buys none.</summary>
        public int? StormPriceIn(int currency, User user, IReadOnlyDictionary<int, int> paidToday)
        {
            var (paid, cap) = (paidToday.GetValueOrDefault(currency), config.SummerStormPremiumCap);
            return config.IsStormFree(user) ? 0
                : currency == config.SummerStormCurrency
                    ? StormPrice(config.SummerStormBasePrice1, config.SummerStormBasePrice2, paid, int.MaxValue)
                : currency == config.SummerStormPremiumCurrency
                    ? Math.Min(cap, StormPrice(config.SummerStormPremiumBasePrice1, config.SummerStormPremiumBasePrice2, paid, cap))
                : null;
        }

        /// <summary>Counts a storm that was bought, in any kind of garden.</summary>
        public void CountStorm(User user, Dictionary<int, int> paidToday, int currency)
        {
            if (!config.IsStormFree(user))
            {
                paidToday[currency] = paidToday.GetValueOrDefault(currency) + 1;
            }

            const string Counter = nameof(StatisticsType.summerstorm);
            user.Statistics[Counter] = user.Statistics.GetValueOrDefault(Counter) + 1;
        }
    }

    /// <summary>Storms cost the two bases, then the sum of the two prices before; the term that reaches the cap stays, uncut.</summary>
    public static int StormPrice(int base1, int base2, int paidToday, int cap)
    {
        long previous = base1, price = base2;
        for (var term = 2; term <= paidToday && (term == 2 || price < cap); term++)
        {
            (previous, price) = (price, previous + price);
        }

        return paidToday == 0 ? base1 : int.CreateSaturating(price);
    }

    /// <summary>A protection that lasts beyond today is extended; any other starts anew.</summary>
    public static DateTime ExtendProtection(DateTime end, TimeSpan span, DateTime now) => (end.Date > now ? end : now) + span;
}
