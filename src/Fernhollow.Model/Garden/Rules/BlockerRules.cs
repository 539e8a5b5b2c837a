using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden.Config;

namespace Fernhollow.Model.Garden.Rules;

/// <summary>What removing blockers costs and how long it takes.</summary>
public static class BlockerRules
{
    /// <summary>The longest that an instant removal lasts; no removal this short can be skipped.</summary>
    public const int InstantSeconds = 15;

    private const int TentSeconds = 2;

    // Every garden pays by the first biome's rows.
    private const int PriceBiome = 1;

    /// <summary>The blockers that a protection can keep away.</summary>
    public static IReadOnlyList<FieldBlockedState> Preventable { get; } =
        [FieldBlockedState.BlockedMole, FieldBlockedState.BlockedWeed, FieldBlockedState.BlockedAphids];

    extension(User user)
    {
        public void CountRemoval(FieldBlockedState blocker) =>
            user.RemovedBlockers[(int)blocker] = user.RemovedBlockers.GetValueOrDefault((int)blocker) + 1;
    }

    extension(FernConfigData config)
    {
        /// <summary>The row of the player's next removal; a blocker that only an offer removes has none.</summary>
        public DataEventPrice RemovalRow(FieldBlockedState blocker, User user) =>
            config.Events[(int)blocker].PriceCalculation == PriceCalculationType.Level
                ? config.GetEventLevelPrice((int)blocker, PriceBiome, user.Level)
                : config.GetEventCountPrice((int)blocker, PriceBiome, user.RemovedBlockers.GetValueOrDefault((int)blocker));

        /// <summary>The seconds that the player's next removal takes.</summary>
        public int RemovalSeconds(FieldBlockedState blocker, User user, bool video, bool instant = false)
        {
            var seconds = blocker == FieldBlockedState.BlockedTent ? TentSeconds
                : config.Events[(int)blocker].PriceCalculation == PriceCalculationType.Offer ? InstantSeconds
                : video ? config.RemovalRow(blocker, user).DurationVideo
                : config.RemovalRow(blocker, user).Duration;
            return instant ? Math.Min(seconds, InstantSeconds) : seconds;
        }

        /// <summary>The price of removing a number of blockers of one kind; weeds and aphids cost the same for any number.</summary>
        public int RemovalPrice(FieldBlockedState blocker, User user, int currency, int amount)
        {
            var row = config.RemovalRow(blocker, user);
            var price = currency == row.CurrencyHC ? row.PriceHC : row.PriceSC;
            return blocker is FieldBlockedState.BlockedWeed or FieldBlockedState.BlockedAphids ? price : amount * price;
        }

        /// <summary>The premium price of clearing a garden of all but tents.</summary>
        /// <param name="blockers">Each blocked field's blocker, with the seconds left if it is being removed.</param>
        public int ClearAllPrice(User user, IEnumerable<(FieldBlockedState Kind, int? SecondsLeft)> blockers)
        {
            var sum = blockers
                .Where(blocker => blocker.Kind != FieldBlockedState.BlockedTent)
                .GroupBy(blocker => (blocker.Kind, blocker.SecondsLeft))
                .Sum(alike => alike.Key.SecondsLeft is { } seconds
                    ? alike.Count() * config.SkipPrice(FeatureType.RemoveBlockers, seconds)
                    : config.RemovalPrice(alike.Key.Kind, user, CurrencyIds.Premium, alike.Count()));
            return Math.Clamp(sum - (config.RemoveAllBlockersPremiumDiscount * (sum / 100)), 0, config.RemoveAllBlockersPremiumCap);
        }
    }
}
