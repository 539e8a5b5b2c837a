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
                Add(answer, player, product.Type, entry, amount);
            }
        }

        return answer;
    }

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
        var roll = random.Next(Math.Max(100, dice.Chances.Values.Sum()));
        return dice.Chances.FirstOrDefault(chance => (roll -= chance.Value) < 0).Key;
    }

    private static void Add(PremiumBuyResponseData answer, Player player, PremiumProductType type, string entry, int amount)
    {
        switch (type)
        {
            case PremiumProductType.UpgradeCards:
                AddCards(answer.UpgradeCards ??= [], player, Id(entry), amount);
                break;
            case var _ when AmountsByName(answer, type) is { } amounts:
                Raise(amounts, entry, amount);
                break;
            default:
                Raise(AmountsById(answer, type), Id(entry), amount);
                break;
        }
    }

    private static Dictionary<string, int>? AmountsByName(PremiumBuyResponseData answer, PremiumProductType type) => type switch
    {
        PremiumProductType.AccountUpgrades => answer.AccountUpgrades ??= [],
        PremiumProductType.BoostField => answer.BoostField ??= [],
        PremiumProductType.ContestDecoration => answer.ContestDecoration ??= [],
        PremiumProductType.Dirigent => answer.Dirigent ??= [],
        PremiumProductType.ParkRanger => answer.ParkRanger ??= [],
        PremiumProductType.SpecialDwarfTrio => answer.SpecialDwarfTrio ??= [],
        _ => null,
    };

    private static Dictionary<int, int> AmountsById(PremiumBuyResponseData answer, PremiumProductType type) => type switch
    {
        PremiumProductType.Seeds => answer.Seeds ??= [],
        PremiumProductType.Currencies => answer.Currencies ??= [],
        PremiumProductType.Avatars => answer.Avatars ??= [],
        PremiumProductType.Gardens => answer.Gardens ??= [],
        PremiumProductType.GardenEvents => answer.GardenEvents ??= [],
        PremiumProductType.PremiumProducts => answer.PremiumProducts ??= [],
        PremiumProductType.SpecialPasses => answer.SpecialPasses ??= [],
        PremiumProductType.PlayerTrophies => answer.PlayerTrophies ??= [],
        PremiumProductType.GuildMemberCurrencies => answer.GuildMemberCurrencies ??= [],
        PremiumProductType.DecorationParts => answer.DecorationParts ??= [],
        PremiumProductType.Dwarfs => answer.Dwarfs ??= [],
        PremiumProductType.Bees => answer.Bees ??= [],
        PremiumProductType.Snails => answer.Snails ??= [],
        PremiumProductType.Beekeeper => answer.Beekeeper ??= [],
        PremiumProductType.Pickaxe => answer.Pickaxe ??= [],
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "The catalogue admits no such goods."),
    };

    // Each card shows a plant that the player can grow, so that no card is useless.
    private static void AddCards(Dictionary<int, Dictionary<int, int>> cards, Player player, int rarity, int count)
    {
        int[] plants = [.. player.Data.Research.Keys.Where(player.Stock.IsUnlocked)];
        cards.TryAdd(rarity, []);
        foreach (var plant in player.Random.GetItems(plants, count))
        {
            Raise(cards[rarity], plant, player.Config.UpgradeCards[rarity].Amount);
        }
    }

    private static void Raise<TKey>(Dictionary<TKey, int> amounts, TKey key, int amount)
        where TKey : notnull => amounts[key] = amounts.GetValueOrDefault(key) + amount;

    private static int Id(string entry) => int.Parse(entry, CultureInfo.InvariantCulture);
}
