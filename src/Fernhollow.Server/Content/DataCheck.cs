using System.Runtime.CompilerServices;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Quests.Config;
using Fernhollow.Server.Premium.Payment;
using Fernhollow.Server.Trade;

namespace Fernhollow.Server.Content;

/// <summary>A feature's rules for its own tables. Every implementation is found.</summary>
internal interface IDataRules
{
    void Check(DataCheck check, FernConfigData config);
}

/// <summary>Finds what the client takes for granted and the data lacks, such as a named row or a level of a table.</summary>
internal sealed class DataCheck(FernConfigData config)
{
    // From here up lie the effects, the loading screen and the errors.
    private const int FirstReservedLayer = 90;

    /// <summary>Everything that the checked rows give.</summary>
    public HashSet<RewardItem> Rewards { get; } = [];

    /// <summary>Everything that the checked rows ask for.</summary>
    public HashSet<NeedItem> Needs { get; } = [];

    /// <exception cref="ConfigException">The first fault found.</exception>
    public static DataCheck Run(FernConfigData config, PriceList prices, CustomerTuning customers)
    {
        var check = new DataCheck(config);
        check.Core();
        check.Products();
        check.Gardens();
        check.Blockers();
        check.Quests();
        check.Customers(customers);
        check.Shop();
        check.Packages(prices);
        check.Avatars();
        check.LaterFeatures();
        check.FixedRows();
        Discovery.All<IDataRules>().ForEach(rules => rules.Check(check, config));
        return check;
    }

    public static TableCheck<T> Rows<T>(Dictionary<int, T> table, [CallerArgumentExpression(nameof(table))] string name = "") =>
        new(TableCheck<T>.TableName(name), table);

    /// <summary>What the rows give must exist and have an owner.</summary>
    public TableCheck<T> Gives<T>(TableCheck<T> table, Func<T, IEnumerable<RewardItem>> rewards) => table.Refuse(row =>
    {
        Rewards.UnionWith(rewards(row));
        return rewards(row).Select(reward => Owners.All.FaultOf(reward, config)).OfType<string>().FirstOrDefault();
    });

    /// <summary>What the rows ask for must have an owner.</summary>
    public TableCheck<T> Asks<T>(TableCheck<T> table, Func<T, IEnumerable<NeedItem>> needs) => table.Refuse(row =>
    {
        Needs.UnionWith(needs(row));
        return needs(row).Select(Owners.All.FaultOf).OfType<string>().FirstOrDefault();
    });

    private void Core()
    {
        if (!Version.TryParse(config.MinGameVersion, out _))
        {
            throw new ConfigException("Tuning", null, $"{nameof(config.MinGameVersion)} is not a version");
        }

        Rows(config.Currencies).Has(Enum.GetValues<CurrenciesEnum>().Cast<int>());
        Rows(config.Levels).CountsFromOne()
            .Each(level => level.NeededXp > 0, "it needs no experience")
            .Each(level => level.RewardCurrencies.Length == level.RewardCurrenciesAmount.Length, "its lists differ in length");
        Gives(Rows(config.Levels), level => level.Rewards(config));
        Gives(Rows(config.CustomRewards), reward => reward.Rewards());
        Rows(config.FeatureUnlock)
            .Names(config.Icons, rule => rule.Icon)
            .Names(config.Levels, rule => rule.NeededLevel)
            .Names(config.Quests, rule => rule.NeededQuest);
        new TableCheck<DataPopup>(nameof(config.PopupLayer), config.PopupLayer ?? [])
            .Unique(popup => popup.PopupName)
            .Each(popup => popup.Layer is > 0 and < FirstReservedLayer, $"its layer is not between 0 and {FirstReservedLayer}");
    }

    private void Products()
    {
        Rows(config.Products)
            .Names(config.Biomes, product => product.Biome)
            .Names(config.ReleaseFeatures, product => product.ReleaseFeature)
            .Unique(product => product.ProductName)
            .Each(product => product.Id < CurrencyIds.First, "its id is a currency's")
            .Each(product => product.HarvestAmount > product.PlantingCost, "a harvest does not repay the planting")
            .Each(product => HasStorage(product.Id), "its storage levels do not run from 0 without a gap");
        Rows(config.ProductUnlocks).Names(config.Levels, unlock => unlock.Level).Unique(unlock => unlock.Product);
        foreach (var storage in new[] { Rows(config.Storage), Rows(config.GeneralizedStorage) })
        {
            storage.Names(config.Currencies, row => row.Currency).Names(config.Currencies, row => row.PremiumCurrency);
        }
    }

    private void Gardens()
    {
        Rows(config.Biomes).CountsFromOne()
            .Names(config.Quests, biome => biome.UnlockedByQuestId)
            .Names(config.BiomeProducts, biome => biome.Id);
        Rows(config.Garden)
            .Names(config.Biomes, garden => garden.Biome)
            .Names(config.Currencies, garden => garden.Currency)
            .Names(config.Currencies, garden => garden.HardCurrency);
        Rows(config.SummerStormLevels).CountsFromOne()
            .Each(level => config.SummerStormLevels.GetValueOrDefault(level.Level) == level, "its level is not its id")
            .Names(config.Currencies, level => level.Currency);
    }

    private void Blockers()
    {
        const int PricedBiome = 1;
        Rows(config.Events).Names(config.Animations, blocker => blocker.Id).Each(
            blocker => blocker.PriceCalculation switch
            {
                PriceCalculationType.Count => RunsFrom(1, config.OrderedEventCountPrices[PricedBiome][blocker.Id].Keys),
                PriceCalculationType.Level => RunsFrom(1, config.OrderedEventLevelPrices[PricedBiome][blocker.Id].Keys),
                _ => true,
            },
            "its prices do not run from 1 without a gap");
    }

    private void Quests()
    {
        Rows(config.NPCs).Names(config.Avatars, npc => npc.AvatarId);
        Rows(config.QuestLines)
            .Names(config.Icons, line => line.Icon)
            .Names(config.Quests, line => line.StartQuestId)
            .Names(config.Quests, line => line.NeededQuest);
        QuestRules(Rows(config.Quests))
            .Names(config.QuestLines, quest => quest.QuestLine)
            .Names(config.Quests, quest => quest.NextQuestId)
            .Names(config.Quests, quest => quest.NeededQuest)
            .NamesAll(config.PlayerTrophies, quest => quest.RewardTrophies)
            .NamesAll(config.DropTypes, quest => quest.DropTypes)
            .Each(IsOnItsLine, "its line does not lead to it, or runs in a circle");
        QuestRules(Rows(config.DailyQuests)).Each(quest => !config.Quests.ContainsKey(quest.Id), "a quest of a line has the same id");
        SpecialQuests(Rows(config.MonsterQuests));
        SpecialQuests(Rows(config.BeeQuests));
        SpecialQuests(Rows(config.SnailQuests));
        SpecialQuests(Rows(config.SnailProductionQuests));
        SpecialQuests(Rows(config.AnimalQuests));
        SpecialQuests(Rows(config.HerbQuests));
    }

    private void SpecialQuests<T>(TableCheck<T> quests)
        where T : DataSpecialQuests => Gives(Asks(quests, quest => quest.Conditions()), quest => quest.Rewards());

    private void Customers(CustomerTuning customers)
    {
        if (customers.FirstOrder.Count == 0 || !customers.FirstOrder.Keys.All(config.Products.ContainsKey))
        {
            throw new ConfigException(CustomerTuning.FileName, null, $"{nameof(customers.FirstOrder)} must name known products");
        }
    }

    private void Packages(PriceList prices)
    {
        Rows(config.PaymentPackages)
            .Unique(package => package.PackageName)
            .Each(package => prices.Packages.Count(sold => sold.Name == package.PackageName) == 1, "the price list must hold it once");

        var named = config.PaymentPackages.Values.Select(package => package.PackageName);
        if (prices.Packages.Select(sold => sold.Name).Append(config.PiggybankPaymentPackageName).Except(named).ToList() is [var lost, ..])
        {
            throw new ConfigException(nameof(config.PaymentPackages), null, $"the package {lost} is missing");
        }
    }

    /// <summary>The rows that the client reaches for by number.</summary>
    private void FixedRows()
    {
        Rows(config.Products).Has([1, 2]);
        Rows(config.Garden).Has([2000]);
        Rows(config.Events).Has([1000, 1001, 1002, 1004, 1005, 1007]);
        Rows(config.Quests).Has([3001, 3002]);
        Rows(config.NPCs).Has([1, 2, 3, 5, 6, 7]);
        Rows(config.CustomRewards).Has([1, 2]);
        Rows(config.CustomerSkins).Has([3]);
        Rows(config.Avatars).Has([1, 4]);
        Rows(config.Icons).Has([1]);
        Rows(config.FreePremiumOffers).Has([1]);
        Rows(config.UpgradeCards).CountsFromOne();
        Rows(config.PiggybankLevels).CountsFromOne();
    }

    private void Shop()
    {
        Rows(config.CurrencyExchange)
            .Names(config.Currencies, exchange => exchange.SourceCurrency)
            .Names(config.Currencies, exchange => exchange.TargetCurrency)
            .Names(config.Icons, exchange => exchange.Icon);
        Rows(config.PaymentPackages).Names(config.Icons, package => package.Icon);
        Rows(config.SpecialPass).Names(config.Icons, pass => pass.Icon);
        Rows(config.ClientOffers).Names(config.CustomerSkins, offer => offer.UsedSkin);
        Rows(config.CalendarDays).Names(config.Calendar, day => day.CalendarId);
        Rows(config.PremiumOfferTrigger)
            .Names(config.CurrencyExchange, trigger => trigger.CurrencyExchangeId)
            .Names(config.Quests, trigger => trigger.QuestIdTrigger);
    }

    private void Avatars() => Rows(config.AvatarUnlocks)
        .Names(config.Avatars, unlock => unlock.Avatar)
        .Names(config.Levels, unlock => unlock.LevelUnlock)
        .Names(config.Quests, unlock => unlock.QuestUnlock)
        .Names(config.AchievementGroups, unlock => unlock.AchievementUnlock)
        .Names(config.BeeQuests, unlock => unlock.BeeQuestUnlock)
        .Names(config.SnailQuests, unlock => unlock.SnailQuestUnlock);

    private void LaterFeatures()
    {
        Rows(config.Herbs).Each(herb => HasStorage(herb.StorageToUse), "its storage levels do not run from 0 without a gap");
        Rows(config.Donation).Names(config.Icons, donation => donation.Icon);
    }

    private TableCheck<T> QuestRules<T>(TableCheck<T> quests)
        where T : DataQuestBase => Gives(Asks(quests, quest => quest.Needs()), quest => quest.Rewards(config))
        .Each(
            quest => quest.Products.Length == quest.ProductsAmount.Length
                && quest.RewardProducts.Length == quest.RewardProductsAmount.Length
                && quest.RewardCurrencies.Length == quest.RewardCurrenciesAmount.Length,
            "its lists differ in length")
        .Each(quest => quest.Needs().Count > 0, "it needs nothing, so it can never be solved")
        .Names(config.NPCs, quest => quest.NpcId)
        .Names(config.Levels, quest => quest.MinLevel)
        .Names(config.ReleaseFeatures, quest => quest.ReleaseFeature)
        .Names(config.Currencies, quest => quest.NeededCurrency)
        .NamesAll(config.Products, quest => quest.Products);

    private bool IsOnItsLine(DataQuest quest)
    {
        var seen = new HashSet<int>();
        var next = config.QuestLines[quest.QuestLine].StartQuestId;
        while (next is { } id && seen.Add(id))
        {
            next = config.Quests[id].NextQuestId;
        }

        return next is null && seen.Contains(quest.Id);
    }

    private bool HasStorage(int id) =>
        config.OrderedStorage.TryGetValue(id, out var levels) && levels.Count > 1 && RunsFrom(0, levels.Keys);

    private static bool RunsFrom(int first, ICollection<int> keys) =>
        keys.Count > 0 && keys.SequenceEqual(Enumerable.Range(first, keys.Count));
}
