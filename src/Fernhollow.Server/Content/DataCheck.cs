/*
 * Refuses a configuration that breaks a rule before GameData keeps it. Run makes the shared checks
 * and then hands the same checker to the IDataRules that Discovery finds. Rows wraps a table in a
 * TableCheck, whose rules run as they are called, so the first fault throws a ConfigException and
 * ends the run. GameData turns that into a ContentException that names the file.
 */
using System.Runtime.CompilerServices;

namespace Fernhollow.Server.Content;

/// <summary>A feature's rules for its own tables. Every implementation is found.</summary>
internal interface IDataRules
{
    void Check(DataCheck check, FernConfigData config);
}

/// <summary>Finds what the client takes for granted and the data lacks, such as a named row or a level of a table.</summary>
internal sealed class DataCheck(FernConfigData config, GameData data)
{
    // From here up lie the effects, the loading screen and the errors.
    private const int FirstReservedLayer = 90;

    /// <summary>Checks what all features share, and then each feature's own tables.</summary>
    /// <exception cref="ConfigException">The first fault found.</exception>
    public static void Run(FernConfigData config, GameData data)
    {
        var check = new DataCheck(config, data);
        check.Core();
        check.Goods();
        check.Avatars();
        // GameData runs this from its constructor, while its Config, Research and Offers are still
        // unset. Rules must therefore take the configuration from the argument, and the server's
        // own files through Read.
        Discovery.All<IDataRules>().ForEach(rules => rules.Check(check, config));
    }

    /// <summary>
    /// The caller's expression supplies the name, so config.Products becomes Products.
    /// ConfigJoiner.PathOf looks for files of that name, so pass the table as a member of config,
    /// not through a local variable.
    /// </summary>
    public static TableCheck<T> Rows<T>(Dictionary<int, T> table, [CallerArgumentExpression(nameof(table))] string name = "") =>
        new(TableCheck<T>.TableName(name), table);

    /// <summary>
    /// Compares in enumeration order: from 0, the keys 0, 1, 2 pass, while 0, 2 and also 1, 0 fail,
    /// as does an empty collection.
    /// </summary>
    public static bool RunsFrom(int first, ICollection<int> keys) =>
        keys.Count > 0 && keys.SequenceEqual(Enumerable.Range(first, keys.Count));

    /// <inheritdoc cref="GameData.Read{T}"/>
    public T Read<T>(string name)
        where T : class => data.Read<T>(name);

    /// <summary>What the rows give must exist and have an owner.</summary>
    public TableCheck<T> Gives<T>(TableCheck<T> table, Func<T, IEnumerable<RewardItem>> rewards) =>
        table.Refuse(row => rewards(row).Select(reward => Owners.All.FaultOf(reward, config)).OfType<string>().FirstOrDefault());

    /// <summary>What the rows ask for must have an owner.</summary>
    public static TableCheck<T> Asks<T>(TableCheck<T> table, Func<T, IEnumerable<NeedItem>> needs) =>
        table.Refuse(row => needs(row).Select(Owners.All.FaultOf).OfType<string>().FirstOrDefault());

    private void Core()
    {
        if (!Version.TryParse(config.MinGameVersion, out _))
        {
            // A tuning value has no row, hence the null, and the message then blames every Tuning
            // file.
            throw new ConfigException("Tuning", null, $"{nameof(config.MinGameVersion)} is not a version");
        }

        Rows(config.Currencies).Has(Enum.GetValues<CurrenciesEnum>().Cast<int>());
        Rows(config.Levels).CountsFromOne()
            .Each(level => level.NeededXp > 0, "it needs no experience")
            .Each(level => level.RewardCurrencies.Length == level.RewardCurrenciesAmount.Length, "its lists differ in length");
        Gives(Rows(config.Levels), level => level.Rewards(config));
        Gives(Rows(config.CustomRewards).Has([1, 2]), reward => reward.Rewards());
        Rows(config.Icons).Has([1]);
        Rows(config.FeatureUnlock)
            .Names(config.Icons, rule => rule.Icon)
            .Names(config.Levels, rule => rule.NeededLevel)
            .Names(config.Quests, rule => rule.NeededQuest);
        Rows(config.Donation).Names(config.Icons, donation => donation.Icon);
        // Built directly because Rows would take the whole expression, with its fallback, into the
        // table's name. An absent table counts as empty, and layers 1 to 89 pass.
        new TableCheck<DataPopup>(nameof(config.PopupLayer), config.PopupLayer ?? [])
            .Unique(popup => popup.PopupName)
            .Each(popup => popup.Layer is > 0 and < FirstReservedLayer, $"its layer is not between 0 and {FirstReservedLayer}");
    }

    private void Goods()
    {
        const string Gap = "its storage levels do not run from 0 without a gap";
        Rows(config.Products).Has([1, 2])
            .Names(config.Biomes, product => product.Biome)
            .Names(config.ReleaseFeatures, product => product.ReleaseFeature)
            .Unique(product => product.ProductName)
            .Each(product => product.Id < CurrencyIds.First, "its id is a currency's")
            .Each(product => product.HarvestAmount > product.PlantingCost, "a harvest does not repay the planting")
            .Each(product => HasStorage(product.Id), Gap);
        // A herb's storage is looked up by StorageToUse, whereas a product's is looked up by its
        // own id.
        Rows(config.Herbs).Each(herb => HasStorage(herb.StorageToUse), Gap);
        // The unlocks of starting products have no level, and Names lets a null pass.
        Rows(config.ProductUnlocks).Names(config.Levels, unlock => unlock.Level).Unique(unlock => unlock.Product);
        foreach (var storage in new[] { Rows(config.Storage), Rows(config.GeneralizedStorage) })
        {
            storage.Names(config.Currencies, row => row.Currency).Names(config.Currencies, row => row.PremiumCurrency);
        }
    }

    private void Avatars()
    {
        Rows(config.Avatars).Has([1, 4]);
        Rows(config.AvatarUnlocks)
            .Names(config.Avatars, unlock => unlock.Avatar)
            .Names(config.Levels, unlock => unlock.LevelUnlock)
            .Names(config.Quests, unlock => unlock.QuestUnlock)
            .Names(config.AchievementGroups, unlock => unlock.AchievementUnlock)
            .Names(config.BeeQuests, unlock => unlock.BeeQuestUnlock)
            .Names(config.SnailQuests, unlock => unlock.SnailQuestUnlock);
    }

    /// <summary>
    /// Asks for level 0 and at least one above it: 0, 1 passes, 0 alone fails, and so does an id
    /// without an entry.
    /// </summary>
    private bool HasStorage(int id) =>
        config.OrderedStorage.TryGetValue(id, out var levels) && levels.Count > 1 && RunsFrom(0, levels.Keys);
}
