/*
 * Holds the shipped balance numbers to rules that keep the game playable: the first lessons, the
 * speed of levelling, gem prices, level rewards, starting crops and quest demands. The tests only
 * read the one data set loaded by ShippedData, so their order does not matter. UnlockLevel,
 * Capacity and Seconds turn raw rows into the level, storage room and growing time that the tests
 * compare. MinutesToLevels builds on them to play a simulated garden, whose timings one test then
 * checks.
 */
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Quests.Config;
using Fernhollow.Server.Content;
using Newtonsoft.Json.Linq;
using static Fernhollow.Server.Tests.Content.ShippedData;

namespace Fernhollow.Server.Tests.Content;

/// <summary>What the numbers must keep true for the game to be playable, whoever tunes them next.</summary>
public sealed class PaceTests
{
    private static FernConfigData Config => Data.Config;

    [Fact]
    public void The_first_lessons_can_be_played_with_what_a_new_player_has()
    {
        const int SecondLessonPlantings = 5;
        var (first, second) = (Config.BiomeProducts[1][0], Config.BiomeProducts[1][1]);
        var fields = Config.Garden[2000].ProtectedFields.Length;
        var stock = Assert.Single(Data.StartingProducts, unlock => unlock.Product == 1).Amount;
        var quest = Config.Quests[3001];

        Assert.Equal((1, 2, 1), (first.Id, second.Id, second.ProductUnlock?.Level));
        // The stock must sow all protected fields once, and must still leave room for a full
        // harvest even if nothing has been spent on planting.
        Assert.InRange(stock, fields * first.PlantingCost, Capacity(1) - (fields * first.HarvestAmount));
        Assert.InRange(Seconds(first), 1, 60);
        Assert.True(Config.Levels[1].NeededXp > 2 * fields * first.HarvestXp, "Level 2 must not come before the first sale.");

        var seeds = second.ProductUnlock!.Amount;
        // With 10 seeds, a cost of 1 and a yield of 2, five plantings end at 15. The quest may
        // then ask for 11 to 14: more than the gift alone, yet leaving the seed for one more
        // planting.
        var afterLesson = seeds + (SecondLessonPlantings * (second.HarvestAmount - second.PlantingCost));
        Assert.True(seeds >= SecondLessonPlantings * second.PlantingCost);
        Assert.Equal([second.Id], quest.Products);
        Assert.InRange(quest.ProductsAmount[0], seeds + 1, afterLesson - second.PlantingCost);
    }

    [Fact]
    public void Harvests_alone_reach_level_2_in_five_minutes_and_level_5_in_thirty()
    {
        var minutes = MinutesToLevels(5);

        Assert.InRange(minutes[2], 0.5, 5);
        Assert.InRange(minutes[5], 5, 30);
    }

    [Fact]
    public void Gems_never_buy_less_than_they_would_at_the_bank_or_in_the_shop()
    {
        var trades = Config.CurrencyExchange.Values.Where(trade => trade is { SourceCurrency: CurrencyIds.Premium, CompleteRow: false });
        Assert.All(Config.Garden.Values.Where(garden => garden.CurrencyAmount is not null), garden =>
        {
            // Only whole exchanges count, hence the rounding up: 250 coins at 100 per exchange
            // plus 10 percent is 250 / 110, so three exchanges must be paid.
            var atTheBank = trades.Min(trade =>
                trade.Price * Math.Ceiling((double)garden.CurrencyAmount! / (trade.TargetAmount * (100 + (trade.Bonus ?? 0)) / 100)));
            Assert.InRange(garden.HardCurrencyAmount ?? 0, 0, atTheBank);
        });

        var prices = JObject.Parse(File.ReadAllText(Path.Combine(ContentFolder, "data", "premium", "PriceList.json")))["Packages"]!;
        var smallest = prices.First(package => (int?)package["BaseCoins"] > 0);
        var box = prices.Single(package => (string?)package["Name"] == Config.PiggybankPaymentPackageName);
        // Converts the box's price into gems at the rate of the first package in the list that has
        // any: a box at 3.00, with 100 gems sold for 1.50, is worth 200 gems.
        var gemsForTheBox = (double)box["Price"]! * (int)smallest["BaseCoins"]! / (double)smallest["Price"]!;
        Assert.All(Config.PiggybankLevels.Values.Where(level => !level.Free), level => Assert.True(level.Capacity > gemsForTheBox));
    }

    [Fact]
    public void Every_level_brings_something_new()
    {
        // Rewards of a level row are paid on leaving it, so row 4 is judged as reaching level 5,
        // and the last row is skipped because nothing follows it. A row without rewards also
        // counts as dull, since All is true for an empty list.
        var dull = Config.Levels.Values.SkipLast(1)
            .Where(level => level.Rewards(Config).All(reward => reward.Type == RewardType.Currency))
            .Select(level => level.Level + 1)
            .Where(reached => Config.Quests.Values.All(quest => quest.MinLevel != reached));

        Assert.Empty(dull);
    }

    [Fact]
    public void Every_biome_starts_with_a_crop_that_costs_nothing_to_plant()
    {
        Assert.All(Config.Biomes.Values, biome =>
        {
            var crop = Config.BiomeProducts[biome.Id].First(product => !product.IsPremium);
            Assert.Equal((0, biome.UnlockedByQuestId), (crop.PlantingCost, crop.ProductUnlock?.Quest));
        });
    }

    [Fact]
    public void Quests_ask_only_for_what_can_be_grown_and_stored_without_a_purchase()
    {
        Assert.All(Config.Quests.Values.Concat<DataQuestBase>(Config.DailyQuests.Values), quest =>
        {
            // Quests with a lower level or none are held to level 2, where the second crop opens.
            var level = Math.Max(quest.MinLevel ?? 0, 2);
            Assert.NotEqual(CurrencyIds.Premium, quest.NeededCurrency);
            foreach (var (id, amount) in quest.Products.Zip(quest.ProductsAmount))
            {
                Assert.InRange(UnlockLevel(Config.Products[id]), 1, level);
                Assert.InRange(amount, 1, Capacity(id) - Config.Products[id].PlantingCost);
            }
        });
    }

    /// <summary>A leisurely player on half a garden who never waters, sells or upgrades, and so fills one store after another.</summary>
    private static Dictionary<int, double> MinutesToLevels(int goal)
    {
        const int Fields = 15;
        const int SecondsOfClicking = 30;
        var stock = new Dictionary<int, int>();
        var reached = new Dictionary<int, double>();
        var (level, experience, seconds) = (1, 0, 0.0);
        // A crop not yet harvested in this run still has the amount that its unlock gave.
        int Stock(DataProduct crop) => stock.GetValueOrDefault(crop.Id, crop.ProductUnlock!.Amount);
        int Gain(DataProduct crop) => crop.HarvestAmount - crop.PlantingCost;
        // The smallest of three limits wins: fields, room for the net gain, and seeds. With 90 of
        // 100 in store, a cost of 1 and a yield of 3, room allows 10 / 2 = 5 plantings. A crop
        // must gain something, or the division by Gain fails.
        int Plantings(DataProduct crop) => Math.Min(
            Math.Min(Fields, (Capacity(crop.Id) - Stock(crop)) / Gain(crop)),
            crop.PlantingCost > 0 ? Stock(crop) / crop.PlantingCost : Fields);

        while (level < goal)
        {
            var crop = Config.BiomeProducts[1].Where(product => UnlockLevel(product) <= level).MaxBy(p => Plantings(p) * p.HarvestXp)!;
            var planted = Plantings(crop);
            // Without this stop, a round with nothing planted would change neither stock nor
            // experience, and the loop would never end.
            Assert.True(planted > 0, $"Every store is full at level {level}.");
            stock[crop.Id] = Stock(crop) + (planted * Gain(crop));
            seconds += Seconds(crop) + SecondsOfClicking;
            // One harvest may pass several levels. The body must subtract the old level's need
            // before the iterator raises the level: 120 experience against a need of 50 leaves 70
            // to compare with level 2.
            for (experience += planted * crop.HarvestXp; experience >= Config.Levels[level].NeededXp; reached[++level] = seconds / 60)
            {
                experience -= Config.Levels[level].NeededXp;
            }
        }

        return reached;
    }

    /// <summary>
    /// Crops that are premium or have no unlock row are never reached. A level unlock comes on
    /// completing that level, so Level 1 means 2. For other unlocks the sorting value serves as the
    /// level, at least 1.
    /// </summary>
    private static int UnlockLevel(DataProduct product) => product.ProductUnlock switch
    {
        _ when product.IsPremium => int.MaxValue,
        null => int.MaxValue,
        { Level: { } left } => left + 1,
        _ => Math.Max(1, product.SortingValue),
    };

    /// <summary>
    /// Entry 1 is the store before any upgrade.
    /// </summary>
    private static int Capacity(int productId) => Config.OrderedStorage[productId][1].Capacity;

    private static float Seconds(DataProduct product) => Data.Research[product.Id][GameData.FirstResearchLevel].Duration;
}
