/*
 * Turns an offer into the goods of one purchase. Roll takes the products in turn, Draw yields
 * entries with amounts, and each is added to the answer, with upgrade cards first spread over
 * plants by AddCards. The randomness comes from player.Random throughout.
 */
using System.Globalization;
using Fernhollow.Model.Premium;

namespace Fernhollow.Server.Premium;

/// <summary>Decides what an offer gives this time.</summary>
internal static class OfferRoll
{
    public static PremiumBuyResponseData Roll(Player player, PremiumOffer offer, int units)
    {
        var answer = new PremiumBuyResponseData();
        foreach (var product in offer.Products)
        {
            foreach (var (entry, amount) in Draw(product, product.Amount * units, player.Random))
            {
                // The entry of a card product is a rarity, not a card, so the plants still have to
                // be drawn.
                if (product.Type is PremiumProductType.UpgradeCards)
                {
                    AddCards(answer.UpgradeCards ??= [], player, int.Parse(entry, CultureInfo.InvariantCulture), amount);
                }
                else
                {
                    GoodsKind.Of(product.Type).Add(answer, entry, amount);
                }
            }
        }

        return answer;
    }

    /// <summary>
    /// Without a randomizer each entry comes in full; otherwise each dice adds its own draws. Next
    /// excludes its upper bound, hence the + 1: an amount of 5 with Min 1 and Max 3 gives 5, 10 or
    /// 15. With RandomizeAll the units are rolled one by one, else one roll decides for the whole
    /// amount.
    /// </summary>
    private static IEnumerable<(string Entry, int Amount)> Draw(PremiumProduct product, int amount, Random random) =>
        product.Randomizer is []
            ? product.Entries.Select(entry => (entry, amount))
            : product.Randomizer.SelectMany(dice => dice.Type switch
            {
                PremiumRandomizerType.Amount => product.Entries.Select(entry => (entry, amount * random.Next(dice.Min, dice.Max + 1))),
                PremiumRandomizerType.Entries => product.Entries.OrderBy(_ => random.Next())
                    .Take(random.Next(dice.Min, dice.Max + 1)).Select(entry => (entry, amount)),
                _ => Enumerable.Range(0, dice.RandomizeAll ? amount : 1)
                    .Select(_ => ByChance(dice, random)).OfType<string>().Select(entry => (entry, dice.RandomizeAll ? 1 : amount)),
            });

    private static string? ByChance(PremiumRandomizer dice, Random random)
    {
        // Chances of 30 and 20 give the first entry for rolls 0 to 29, the second for 30 to 49,
        // and null, so nothing, from 50 to 99. If the sum exceeds 100, the range grows with it and
        // one entry is certain.
        var roll = random.Next(Math.Max(100, dice.Chances.Values.Sum()));
        return dice.Chances.FirstOrDefault(chance => (roll -= chance.Value) < 0).Key;
    }

    // Each card shows a plant that the player can grow, so that no card is useless.
    private static void AddCards(Dictionary<int, Dictionary<int, int>> cards, Player player, int rarity, int count)
    {
        int[] plants = [.. player.Data.Research.Keys.Where(player.Stock.IsUnlocked)];
        cards.TryAdd(rarity, []);
        // GetItems may draw a plant more than once, so the amounts are added up. It throws on an
        // empty array, so the player needs at least one unlocked plant.
        foreach (var plant in player.Random.GetItems(plants, count))
        {
            cards[rarity][plant] = cards[rarity].GetValueOrDefault(plant) + player.Config.UpgradeCards[rarity].Amount;
        }
    }
}
