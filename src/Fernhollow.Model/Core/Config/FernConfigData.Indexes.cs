/*
 * Builds lookup dictionaries over the raw configuration tables, so that prices, storage and
 * donation levels are found by their natural keys instead of by row id. ConfigReader.Read calls
 * BuildIndexes once the tables are filled; until then the index properties are empty. Several of
 * the Sort methods rely on Named, which resolves a reference to another table, and Unique, which
 * rekeys rows; both throw a ConfigException with the table and row. The build also writes to rows:
 * products receive their unlock and sorting value, and SetQuestline is called on special quests.
 */
using Fernhollow.Model.Community.Config;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Config;
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;
using Fernhollow.Model.Quests;
using Newtonsoft.Json;

namespace Fernhollow.Model.Core.Config;

public sealed partial class FernConfigData
{
    /// <summary>Removal prices by biome, event and count.</summary>
    [JsonIgnore]
    public Dictionary<int, Dictionary<int, Dictionary<int, DataEventCountPrice>>> OrderedEventCountPrices { get; private set; } = [];

    /// <summary>Removal prices by biome, event and player level.</summary>
    [JsonIgnore]
    public Dictionary<int, Dictionary<int, Dictionary<int, DataEventLevelPrice>>> OrderedEventLevelPrices { get; private set; } = [];

    /// <summary>Storage rows by product and storage level.</summary>
    [JsonIgnore]
    public Dictionary<int, Dictionary<int, DataStorage>> OrderedStorage { get; private set; } = [];

    /// <summary>Donation levels by feature and level.</summary>
    [JsonIgnore]
    public Dictionary<FeatureType, Dictionary<int, DataDonationLevel>> DonationLevels { get; private set; } = [];

    /// <summary>The steps of each achievement group, easiest first.</summary>
    [JsonIgnore]
    public Dictionary<int, List<DataAchievement>> GroupedAchievements { get; private set; } = [];

    /// <summary>
    /// Holds one animation per buff type; a second row for the same type makes the build throw.
    /// </summary>
    [JsonIgnore]
    public Dictionary<BuffType, DataBuffAnimation> OrderedBuffAnimations { get; private set; } = [];

    /// <summary>Decorations by kind and id.</summary>
    [JsonIgnore]
    public Dictionary<ParkDecorationType, Dictionary<int, DataParkDecoration>> OrderedDecorations { get; private set; } = [];

    /// <summary>The products of each biome in the order in which they unlock.</summary>
    [JsonIgnore]
    public Dictionary<int, List<DataProduct>> BiomeProducts { get; private set; } = [];

    /// <summary>The features that own a quest line, by its number. All others are normal lines.</summary>
    [JsonIgnore]
    public Dictionary<int, SpecialQuestType> SpecialQuestLines { get; } = [];

    /// <summary>Builds the indexes from the tables.</summary>
    /// <exception cref="ConfigException">A row repeats another or names a row that is not there.</exception>
    public void BuildIndexes()
    {
        OrderedEventCountPrices = SortEventPrices(nameof(EventCountPrices), EventCountPrices, price => price.Count);
        OrderedEventLevelPrices = SortEventPrices(nameof(EventLevelPrices), EventLevelPrices, price => price.Level);
        SortStorage();
        SortDonationLevels();
        SortAchievements();
        OrderedBuffAnimations = Unique(nameof(BuffAnimations), BuffAnimations, animation => animation.BuffType);
        SortDecorations();
        SortProducts();
        SortSpecialQuests();
    }

    private Dictionary<int, Dictionary<int, Dictionary<int, T>>> SortEventPrices<T>(
        string table, Dictionary<int, T> prices, Func<T, int> step)
        where T : DataEventPrice
    {
        // Checks the references first, because the grid below is built from the known biomes and
        // events and would silently drop a price that names any other.
        foreach (var (row, price) in prices)
        {
            Named(Biomes, price.Biome, "biome", table, row);
            Named(Events, price.Event, "event", table, row);
        }

        // Gives each biome an entry for each event, so 3 biomes and 4 events make 12 inner
        // dictionaries, empty where no price exists. Only the last lookup, by count or level, can
        // miss for a known biome and event.
        return Biomes.Keys.ToDictionary(biome => biome, biome => Events.Keys.ToDictionary(
            kind => kind,
            kind => Unique(table, prices.Where(row => row.Value.Biome == biome && row.Value.Event == kind), step)));
    }

    private void SortStorage()
    {
        // Products below GeneralizedStorageStart have storage rows of their own; one without rows
        // gets no entry.
        OrderedStorage = Storage
            .Where(row => row.Value.Product < GeneralizedStorageStart)
            .GroupBy(row => row.Value.Product)
            .ToDictionary(rows => rows.Key, rows => Unique(nameof(Storage), rows, storage => storage.Level));

        // One dictionary serves all products from GeneralizedStorageStart up, so a change made
        // through one of them shows for the others.
        var shared = Unique(nameof(GeneralizedStorage), GeneralizedStorage, storage => storage.Level);
        foreach (var product in Products.Values.Where(product => product.Id >= GeneralizedStorageStart))
        {
            OrderedStorage[product.Id] = shared;
        }
    }

    /// <summary>
    /// A level row names a donation row, whose Feature becomes the key. Donation rows with the same
    /// feature share one group, in which a level may occur only once.
    /// </summary>
    private void SortDonationLevels() => DonationLevels = DonationLevelRows
        .GroupBy(row => Named(Donation, row.Value.Type, "donation", nameof(DonationLevels), row.Key).Feature)
        .ToDictionary(rows => rows.Key, rows => Unique(nameof(DonationLevels), rows, level => level.Level));

    /// <summary>
    /// Needed amounts of 50, 10 and 25 come out as 10, 25, 50; steps with equal amounts keep their
    /// table order.
    /// </summary>
    private void SortAchievements() => GroupedAchievements = Achievements.Values
        .GroupBy(step => step.AchievementGroup)
        .ToDictionary(steps => steps.Key, steps => steps.OrderBy(step => step.NeededAmount).ToList());

    /// <summary>
    /// The inner dictionaries are the tables themselves, not copies.
    /// </summary>
    private void SortDecorations() => OrderedDecorations = new()
    {
        [ParkDecorationType.decoration] = ParkDecoration,
        [ParkDecorationType.path] = ParkPaths,
        [ParkDecorationType.ground] = ParkGrounds,
        [ParkDecorationType.contestdecoration] = ParkContestDecoration,
    };

    private void SortProducts()
    {
        // The unlocks must be attached first, since the sorting values below are derived from them
        // and the biome lists are then ordered by those values.
        foreach (var (row, unlock) in ProductUnlocks)
        {
            Named(Products, unlock.Product, "product", nameof(ProductUnlocks), row).ProductUnlock = unlock;
        }

        foreach (var product in Products.Values)
        {
            // An unlock level replaces the configured value; a product without one keeps what the
            // table gave it.
            product.SortingValue = UnlockLevel(product.ProductUnlock) ?? product.SortingValue;
        }

        BiomeProducts = Products.Values
            .GroupBy(product => product.Biome)
            .ToDictionary(products => products.Key, products => products.OrderBy(product => product.SortingValue).ToList());
    }

    private void SortSpecialQuests()
    {
        foreach (var quests in SpecialQuests.All)
        {
            foreach (var quest in quests.Rows(this))
            {
                quest.SetQuestline(quests.Type, quests.LineOf(quest, this));
                // Assigning by index lets several quests of one line write the same key, where Add
                // would throw at the second.
                SpecialQuestLines[quest.QuestLine] = quests.Type;
            }
        }
    }

    /// <summary>
    /// A level wins over a quest if both are set. A quest counts with its MinLevel, so one with
    /// MinLevel 12 sorts its product at 12; with neither, the result is null.
    /// </summary>
    private int? UnlockLevel(DataProductUnlock? unlock) => unlock switch
    {
        { Level: { } level } => level,
        { Quest: { } quest } => Named(Quests, quest, "quest", nameof(ProductUnlocks), unlock.Id).MinLevel
            ?? throw new ConfigException(nameof(ProductUnlocks), unlock.Id, $"quest {quest} has no MinLevel"),
        _ => null,
    };

    /// <summary>
    /// Returns the row with that id, or throws naming the row that holds the reference; some
    /// callers use it only for this check.
    /// </summary>
    private static T Named<T>(Dictionary<int, T> target, int id, string what, string table, int row) =>
        target.TryGetValue(id, out var found) ? found : throw new ConfigException(table, row, $"there is no {what} {id}");

    private static Dictionary<TKey, T> Unique<TKey, T>(string table, IEnumerable<KeyValuePair<int, T>> rows, Func<T, TKey> keyOf)
        where TKey : notnull
    {
        var index = new Dictionary<TKey, T>();
        foreach (var (row, value) in rows)
        {
            // TryAdd refuses a repeated key, so the error names the later row: if storage rows 8
            // and 9 of one product both have level 2, row 9 is reported.
            if (!index.TryAdd(keyOf(value), value))
            {
                throw new ConfigException(table, row, $"an earlier row already stands for {keyOf(value)}");
            }
        }

        return index;
    }
}
