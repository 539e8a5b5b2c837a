/*
 * Works out from an offer what a booster may hold and how many cards it gives. A product without
 * dice is certain; otherwise each of its dice lists its outcomes and raises either the sure or the
 * extra count. CardRange then turns the two counts into text.
 */
using System.Globalization;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Boosters;

/// <summary>One thing that a booster may hold, and the percent with which it does.</summary>
public sealed record ChanceItem(int Id, int Amount, int Chance, PremiumProductType ChanceType);

/// <summary>What a booster may hold, by chance from the highest, and how many cards it has for sure and may have on top.</summary>
public sealed record BoosterOdds(IReadOnlyList<IGrouping<int, ChanceItem>> Groups, int Sure, int Extra)
{
    private const int Certain = 100;

    /// <summary>
    /// Sure 3 and Extra 2 give "3 - 5", Sure 0 and Extra 2 give "1 - 2", and two zeros give "1".
    /// </summary>
    public string CardRange => Sure + Extra == 0 ? "1" : $"{Math.Max(Sure, 1)} - {Sure + Extra}";

    public static BoosterOdds Of(PremiumOffer offer)
    {
        var items = new List<ChanceItem>();
        var sure = 0;
        var extra = 0;
        foreach (var product in offer.Products)
        {
            // Such a product counts once, whatever its amount and number of entries. The loop over
            // the dice below then has nothing to do.
            if (product.Randomizer is [])
            {
                sure++;
                items.AddRange(product.Entries.Select(entry => new ChanceItem(Id(entry), product.Amount, Certain, product.Type)));
            }

            foreach (var dice in product.Randomizer)
            {
                items.AddRange(dice.Chances.Where(chance => chance.Value != 0)
                    .Select(chance => new ChanceItem(Id(chance.Key), dice.RandomizeAll ? 1 : product.Amount, chance.Value, product.Type)));
                if (dice.IsChanceOverHundred())
                {
                    // With RandomizeAll, five upgrade cards count as 5, but a type that is not
                    // dealt as single cards counts as 1.
                    sure += dice.RandomizeAll && ComesAsSingleCards(product.Type) ? product.Amount : 1;
                }
                else
                {
                    extra += dice.RandomizeAll ? product.Amount : 1;
                }
            }
        }

        return new([.. items.GroupBy(item => item.Chance).OrderByDescending(group => group.Key)], sure, extra);
    }

    private static bool ComesAsSingleCards(PremiumProductType type) => type
        is PremiumProductType.UpgradeCards or PremiumProductType.DecorationParts or PremiumProductType.Dwarfs or PremiumProductType.Bees;

    /// <summary>
    /// An entry that is not a number keeps its place in the list, with the id 0.
    /// </summary>
    private static int Id(string entry) => int.TryParse(entry, CultureInfo.InvariantCulture, out var id) ? id : 0;
}
