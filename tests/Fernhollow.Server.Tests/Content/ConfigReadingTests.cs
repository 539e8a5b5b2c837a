/*
 * Pins how configuration JSON becomes a FernConfigData and what its lookups then answer. Each test
 * hands Read a snippet with only the rows it is about; Read lays it over a set of empty tables and
 * passes the result to ConfigReader. A value that cannot be converted is noted and skipped, while
 * tables that cannot be indexed end in a ConfigException. The tests then query the indexes,
 * prices, quests, dwarfs, contests and park rows.
 */
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Dwarves.Config;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Guild.Config;
using Fernhollow.Model.MonsterPlants.Config;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Tests.Content;

/// <summary>How any server's configuration is read, pinned with literal JSON.</summary>
public sealed class ConfigReadingTests
{
    /// <summary>
    /// These tables have to be there, even if empty: a null one makes reading fail, as the case
    /// with biomes shows.
    /// </summary>
    private const string Least = """
        {
          products: {}, productUnlocks: {}, eventCountPrices: {}, eventLevelPrices: {}, biomes: {}, events: {}, storage: {},
          generalizedStorage: {}, donation: {}, donationLevels: {}, achievements: {}, buffAnimations: {}, parkDecoration: {},
          parkPaths: {}, parkGrounds: {}, parkContestDecoration: {}
        }
        """;

    /// <summary>
    /// Collects what ConfigReader reports as not convertible. Each test has its own instance and
    /// starts with an empty list.
    /// </summary>
    private readonly List<string> _skipped = [];

    [Fact]
    public void Reading_ignores_case_nulls_and_unknown_keys_and_skips_only_what_it_cannot_convert()
    {
        var config = Read("""
            {
              marketFee: "much", PRICERANGE: 20, novelty: 1,
              products: { 7: { id: 7, price: 7, harvestXp: "lots", freeInShop: null, harvestAmount: 3 } },
              buffAnimations: { 1: { BuffType: "Weed", SkinName: null }, 2: { BuffType: 1002 } }
            }
            """);

        var product = config.Products[7];
        // The two are marketFee and harvestXp. The unknown key novelty and the null for freeInShop
        // are passed over without a report.
        Assert.Equal(2, _skipped.Count);
        // A range of 20 percent around the price of 7 gives 5.6 and 8.4, rounded to 6 and 8.
        // harvestAmount follows the value that was skipped and is still read.
        Assert.Equal((6, 8, 3), (product.GetMinPrice(config), product.GetMaxPrice(config), product.HarvestAmount));
        // A buff type may be given by name or by number. A SkinName that is null or missing leaves
        // the default, bug.
        Assert.Equal(["Weed bug", "Aphids bug"], config.OrderedBuffAnimations.Select(pair => $"{pair.Key} {pair.Value.SkinName}"));
        Assert.Null(config.PopupLayer);
    }

    [Fact]
    public void Indexes_regroup_the_tables()
    {
        var config = Read("""
            {
              generalizedStorageStart: 50,
              products: { 50: { id: 50, biome: 1 }, 2: { id: 2, biome: 1 }, 3: { id: 3, biome: 1 }, 1: { id: 1, biome: 1 } },
              productUnlocks: { 1: { Product: 50, Quest: 9 }, 2: { Product: 2, Level: 9 }, 3: { Product: 2, Level: 4 } },
              Quests: { 9: { id: 9, minLevel: 6 } },
              storage: { 1: { product: 2, level: 1, capacity: 10 }, 2: { product: 50, level: 1, capacity: 20 } },
              generalizedStorage: { 1: { level: 1, capacity: 30 } },
              donation: { 4: { Feature: "Park" } }, donationLevels: { 8: { Id: 8, Type: 4, Level: 1 } },
              achievements: { 1: { Id: 1, NeededAmount: 50 }, 3: { Id: 3, NeededAmount: 10 }, 2: { Id: 2, NeededAmount: 10 } }
            }
            """);

        // Products are sorted by the lowest level that unlocks them. 3 and 1 have no unlock and
        // lead in table order, 2 takes level 4 over 9, and 50 takes level 6 from its quest.
        Assert.Equal([3, 1, 2, 50], config.BiomeProducts[1].Select(product => product.Id));
        // Product 50 reaches generalizedStorageStart, so it gets the general capacity of 30 and
        // its own row with 20 is passed over.
        Assert.Equal((10, 30), (config.OrderedStorage[2][1].Capacity, config.OrderedStorage[50][1].Capacity));
        // The row's Type 4 points to the donation row 4, whose Feature then becomes the key.
        Assert.Equal(8, config.DonationLevels[FeatureType.Park][1].Id);
        // Steps are sorted by NeededAmount; 3 and 2 both need 10 and keep their table order.
        Assert.Equal([3, 2, 1], config.GroupedAchievements[0].Select(step => step.Id));
    }

    /// <summary>
    /// In turn: a table that is null, two rows for one level, a price for a biome and an event
    /// without rows, a donation level without its donation, and an unlock through a quest that has
    /// no minLevel to sort by.
    /// </summary>
    [Theory]
    [InlineData("{ biomes: null }")]
    [InlineData("{ generalizedStorage: { 1: { level: 1 }, 2: { level: 1 } } }")]
    [InlineData("{ eventLevelPrices: { 1: { Biome: 1, Event: 1000 } } }")]
    [InlineData("{ donationLevels: { 1: { Type: 4 } } }")]
    [InlineData("{ products: { 1: { id: 1 } }, productUnlocks: { 1: { Product: 1, Quest: 9 } }, Quests: { 9: { id: 9 } } }")]
    public void A_configuration_that_cannot_be_indexed_is_not_accepted(string json) => Assert.Throws<ConfigException>(() => Read(json));

    [Fact]
    public void Prices_fall_back_to_the_last_row_and_badges_count_exceeded_thresholds()
    {
        var config = Read("""
            {
              biomes: { 1: {} }, events: { 4: {} },
              eventCountPrices: { 1: { Biome: 1, Event: 4, Count: 1, PriceSC: 10 }, 2: { Biome: 1, Event: 4, Count: 2, PriceSC: 20 } },
              Badges: { 1: { Type: "SnailLevel", NeededScore: 10 }, 2: { Type: "SnailLevel", NeededScore: 50 }, 3: { Type: "EventXP" } }
            }
            """);

        // The price is that of the next removal: with 0 removed the row with Count 1 applies, with
        // 1 removed Count 2. Nine is past the table, so the last row stays in force.
        Assert.Equal([10, 20, 20], new[] { 0, 1, 9 }.Select(removed => config.GetEventCountPrice(4, 1, removed).PriceSC));
        // A threshold has to be exceeded: 50 passes only the 10, and 51 passes both. A badge row
        // without NeededScore never counts, whatever the amount.
        Assert.Equal([0, 1, 2], new[] { 0, 50, 51 }.Select(amount => config.GetBadgeLevel(BadgeType.SnailLevel, amount)));
        Assert.Equal(0, config.GetBadgeLevel(BadgeType.EventXP, 99));
    }

    [Fact]
    public void Rewards_and_needs_come_in_display_order_without_uneven_lists_and_unknown_trophies()
    {
        var config = Read("""
            {
              products: { 2: { id: 2 }, 3: { id: 3 } },
              productUnlocks: { 1: { Product: 2, Amount: 10, Quest: 9 }, 2: { Product: 3, Amount: 5, Level: 4 } },
              FeatureUnlock: { 1: { Feature: "Bank", NeededQuest: 9 }, 2: { Feature: "City", NeededLevel: 5 } },
              Levels: { 4: { level: 4, rewardAvatars: [6] } },
              Quests: { 9: {
                id: 9, minLevel: 1, rewardXp: 30, rewardBiome: 2, rewardTrophies: [1], rewardProducts: [2, 3], rewardProductsAmount: [1],
                rewardCurrencies: [9000], rewardCurrenciesAmount: [70], products: [3], productsAmount: [8], neededCustomerAmount: 2,
                neededFeatureUnlock: "Market", randomQuestText: 4 } }
            }
            """);

        var quest = config.Quests[9];
        // Two rewards are missing on purpose: trophy 1 has no row, and two products come with only
        // one amount, which drops the whole list. What the quest unlocks is gathered from
        // productUnlocks and FeatureUnlock, where rows name the quest.
        Assert.Equal("ProductUnlock 2×10, Currency 9000×70, Xp 9002×30, FeatureUnlock 9×0, Biome 2×1", List(quest.Rewards(config)));
        Assert.Equal("FeatureUnlock 2×1, Customer 0×2, Product 3×8", List(quest.Needs()));
        // The product is listed with the level its unlock names, 4, but City, which needs level 5,
        // is listed with level 4 too.
        Assert.Equal("ProductUnlock 3×5, Avatar 6×1, FeatureUnlock 24×0", List(config.Levels[4].Rewards(config)));
        Assert.Equal("QuestDefaultName_4", quest.NameKey);
    }

    [Fact]
    public void Rows_with_a_form_of_their_own_are_read()
    {
        var config = Read("""
            {
              Animals: { 2: { QuestLine: 31 } },
              AnimalQuests: { 1: { Animal: 2, neededProductId: 3, neededProductAmount: 4, neededCurrency: 9000, neededCurrencyAmount: 5 } },
              BeeQuests: { 1: { questLine: 77, neededProductId: [1, 2], neededProductAmount: [6, 7] } },
              GuildContestMap: { 1: { UnlockChain: ["2:0,1", "[5:2]"] } }
            }
            """);

        Assert.Empty(_skipped);
        // An animal quest takes its line from the row of its animal. Its single need fields are
        // read as a list, currency before product.
        Assert.Equal((31, "Currency 9000×5, Product 3×4"), (config.AnimalQuests[1].QuestLine, List(config.AnimalQuests[1].Needs())));
        // The row says 77, but the line of a bee quest is 9 whatever its row says. Products and
        // amounts are paired by position.
        Assert.Equal((9, "Product 1×6, Product 2×7"), (config.BeeQuests[1].QuestLine, List(config.BeeQuests[1].Needs())));
        // Each text is a key, a colon and a list of numbers; brackets around it make no
        // difference.
        Assert.Equal(new() { [2] = [0, 1], [5] = [2] }, config.GuildContestMap[1].UnlockChain);
    }

    [Fact]
    public void A_dwarf_takes_the_steps_of_its_category_and_falls_back_to_its_own()
    {
        var config = Read("""
            {
              Dwarfs: { 1: { Id: 1, CategoryId: 7, BoostCategoryId: 8 }, 2: { Id: 2 } },
              DwarfCategories: { 10: { Id: 10, CategoryId: 7, Level: 1 }, 11: { Id: 11, CategoryId: 8, Level: 2 } },
              DwarfLevels: { 20: { Id: 20, DwarfId: 1, Level: 1 }, 21: { Id: 21, DwarfId: 1, Level: 2 } },
              DwarfBoostCategories: { 30: { Id: 30, CategoryId: 8, Level: 1 } },
              DwarfBoosts: { 40: { Id: 40, DwarfId: 1, Level: 1 }, 41: { Id: 41, DwarfId: 2, Level: 1 } }
            }
            """);

        // Category 7 has a step for level 1, which goes before the dwarf's own step 20. Its level
        // 2 is missing, as row 11 belongs to category 8, so the dwarf's step 21 is used. Level 3
        // exists in neither.
        Assert.Equal([10, 21, null], new[] { 1, 2, 3 }.Select(level => config.GetDwarfLevelStep(1, level)?.Id));
        // Boosts follow BoostCategoryId instead: dwarf 1 gets 30 and not its own 40, dwarf 2 has
        // no category and keeps 41, and dwarf 3 does not exist.
        Assert.Equal([30, 41, null], new[] { 1, 2, 3 }.Select(dwarf => config.GetDwarfBoostStep(dwarf, 1)?.Id));
    }

    [Fact]
    public void A_guild_contest_runs_strictly_between_its_dates_and_a_rank_starts_at_its_points()
    {
        var config = Read("""
            {
              GuildContests: {
                1: { Id: 1, Start: "2030-01-01T00:00:00Z" }, 2: { Id: 2, Start: "2030-01-20T00:00:00Z", End: "2030-01-25T00:00:00Z" },
                3: { Id: 3, Start: "2030-01-05T00:00:00Z", End: "2030-01-10T00:00:00Z" } },
              GuildContestRanks: { 1: { Id: 1, MinPoints: 0 }, 2: { Id: 2, MinPoints: 100 }, 3: { Id: 3, MinPoints: 400 } }
            }
            """);
        // The 5th and the 10th are the exact start and end of contest 3, and the 26th is after all
        // that have an end.
        var days = new[] { 2, 5, 6, 10, 26 }.Select(day => new DateTime(2030, 1, day, 0, 0, 0, DateTimeKind.Utc)).ToList();

        // Contest 1 has no End and is never current, not even on the 2nd. On its first and last
        // instant contest 3 is not running either.
        Assert.Equal([null, null, 3, null, null], days.Select(now => config.GetCurrentGuildContest(now)?.Id));
        // On the 5th the next contest is already 2, because a start has to lie after the given
        // time.
        Assert.Equal([3, 2, 2, 2, null], days.Select(now => config.GetNextGuildContest(now)?.Id));
        // A contest counts as the last one from the very moment of its end.
        Assert.Equal([3, 2], days[3..].Select(now => config.GetLastGuildContest(now)?.Id));
        Assert.Equal([1, 2, 3], new[] { 99, 100, 900 }.Select(points => config.GetGuildContestRank(points)?.Id));
    }

    [Fact]
    public void A_monster_gardens_blocker_is_free_without_a_price_row()
    {
        var config = Read("""
            {
              MonsterStumpPrices: { 1: { RemovedCount: 0, PriceSC: 50, PriceHC: 2 }, 2: { RemovedCount: 1, PriceSC: 80, PriceHC: 3 } },
              MonsterStonePrices: { 1: { RemovedCount: 0, PriceSC: 70, PriceHC: 5 } }
            }
            """);
        var removed = new Dictionary<string, int> { ["stump"] = 1 };

        // One stump is already removed, so the row with RemovedCount 1 applies, and Money picks
        // PriceSC. Stones are missing from the dictionary, which counts as 0 removed, and Premium
        // picks PriceHC.
        Assert.Equal(80, config.GetMonsterBlockerPrice(FieldBlockedState.BlockedStump, removed, CurrencyIds.Money));
        Assert.Equal(5, config.GetMonsterBlockerPrice(FieldBlockedState.BlockedStone, removed, CurrencyIds.Premium));
        // No row covers two removed stumps. The price is then 0, unlike event prices, which stay
        // at their last row.
        removed["stump"] = 2;
        Assert.Equal(0, config.GetMonsterBlockerPrice(FieldBlockedState.BlockedStump, removed, CurrencyIds.Money));
    }

    [Fact]
    public void A_decorations_asset_and_an_extensions_border_follow_from_their_rows()
    {
        var config = Read("""
            {
              parkPaths: { 1: { Name: "Gravel", ObjectType: "RuleTile" }, 2: { Name: "Bench", ObjectType: 2 } },
              ParkExtension: { 1: { StartX: 10, StartY: 4, WidthX: 3, WidthY: 3 } }
            }
            """);
        (int X, int Y)[] cells = [(11, 5), (13, 4), (10, 5), (12, 4), (11, 6)];

        // Only a RuleTile gets the suffix; the other path gives its type as a number and keeps its
        // bare name.
        Assert.Equal(["Gravel_Tile", "Bench"], config.ParkPaths.Values.Select(path => path.GetAdressableName()));
        // The extension covers X 10 to 12 and Y 4 to 6. (11, 5) is its middle and (13, 4) lies
        // just outside, so the last three cells are the border.
        Assert.Equal(cells[2..], cells.Where(cell => config.ParkExtension[1].IsBorderCell(cell.X, cell.Y)));
    }

    /// <summary>
    /// Puts type, id, amount and order into one text, so that a single comparison checks all four.
    /// </summary>
    private static string List(List<RewardItem> items) => string.Join(", ", items.Select(item => $"{item.Type} {item.Id}×{item.Amount}"));

    private static string List(List<NeedItem> items) => string.Join(", ", items.Select(item => $"{item.Type} {item.Id}×{item.Amount}"));

    private FernConfigData Read(string json)
    {
        var config = JObject.Parse(Least);
        // A merge skips nulls by default, and a snippet's null would then leave the empty table in
        // place. Names are matched by exact case here, so a snippet has to spell a table as Least
        // does to fill it.
        config.Merge(JObject.Parse(json), new JsonMergeSettings { MergeNullValueHandling = MergeNullValueHandling.Merge });
        return ConfigReader.Read<FernConfigData>(config, _skipped.Add);
    }
}
