/*
 * Works out a pairs board and its payouts, keeping no state of its own. GeneratePairs turns a seed
 * into the order of the cards, GetActivePairGame picks the game row for a moment, and PairReward
 * translates a card's kind into a reward from that row. ClearedBoardExperience is separate: it
 * derives the bonus for the last pair from the player's level and experience.
 */
using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Park;

namespace Fernhollow.Model.Attractions;

/// <summary>What a card shows.</summary>
public enum PairRewardType { SoftCurrency = 1, RainbowCoins, Experience, Offer, Seeds, WheelOfFortuneTries, Deco1, Deco2, Deco3, Deco4 }

/// <summary>How the cards lie and what they pay. The layout is never sent: both sides shuffle it from the same seed.</summary>
public static class PairRules
{
    /// <summary>
    /// Twice the ten kinds of PairRewardType. GeneratePairs sizes its array by the enum and not by
    /// this number, so a new kind must change both.
    /// </summary>
    public const int Cards = 20;

    public static PairRewardType[] GeneratePairs(string seed)
    {
        const long Multiplier = 1103515245, Increment = 12345, Modulus = 1L << 31;
        PairRewardType[] cards = [.. Enum.GetValues<PairRewardType>(), .. Enum.GetValues<PairRewardType>()];
        // Weighting each letter by its place keeps seeds with the same letters apart: "ab" gives
        // 97 + 2 * 98 = 293, "ba" gives 292.
        var random = seed.Select((letter, index) => letter * (index + 1L)).Sum();
        for (var last = cards.Length - 1; last > 0; last--)
        {
            // Seed "a" starts at 97, so the first draw is 1814292358, and % 20 swaps places 19 and
            // 18. Other constants or another loop order would deal a different board from the same
            // seed.
            random = ((random * Multiplier) + Increment) % Modulus;
            var other = random % (last + 1);
            (cards[last], cards[other]) = (cards[other], cards[last]);
        }

        return cards;
    }

    extension(FernConfigData config)
    {
        // Both ends are exclusive. Null when no game is running; where games overlap, the first
        // row wins.
        public DataPairs? GetActivePairGame(DateTime now) => config.Pairs.Values.FirstOrDefault(game => game.Start < now && now < game.End);

        /// <summary>The share of the experience missing to the next level that the last pair pays.</summary>
        public int ClearedBoardExperience(User user) =>
            (int)(Math.Max(0L, config.Levels[user.Level].NeededXp - user.Experience) * config.PairsExperiencePercentage / 100);

        public RewardItem PairReward(DataPairs game, PairRewardType kind) => kind switch
        {
            PairRewardType.SoftCurrency => new(RewardType.Currency, CurrencyIds.Money, game.SoftCurrency),
            PairRewardType.RainbowCoins => new(RewardType.Currency, CurrencyIds.RainbowCoins, game.RainbowCoins),
            PairRewardType.Experience => new(RewardType.Xp, CurrencyIds.Experience, game.Experience),
            PairRewardType.Offer => new(RewardType.Offer, 0, 1) { OfferId = game.Offer },
            PairRewardType.Seeds => new(RewardType.Seeds, game.Seeds, config.PairsRewardSeedsAmount),
            PairRewardType.WheelOfFortuneTries => new(RewardType.WheelOfFortuneTries, -1, game.WheelOfFortuneTries),
            PairRewardType.Deco1 => PartOf(game.Deco1),
            PairRewardType.Deco2 => PartOf(game.Deco2),
            PairRewardType.Deco3 => PartOf(game.Deco3),
            PairRewardType.Deco4 => PartOf(game.Deco4),
            _ => throw new ArgumentOutOfRangeException(nameof(kind)),
        };
    }

    private static RewardItem PartOf(int id) => new(RewardType.DecorationPart, id, 1) { DecorationType = ParkDecorationType.decoration };
}
