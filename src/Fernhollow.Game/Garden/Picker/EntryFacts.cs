using Fernhollow.Game.Attractions.Animals;
using Fernhollow.Game.Attractions.Production;
using Fernhollow.Game.Community.Donations;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Dwarves.Healer;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.MonsterPlants.Gardens;
using Fernhollow.Game.Quests.Pages;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Game.Garden.Picker;

/// <summary>All that a row or a tile tells about an entry, so that neither needs to know the kinds.</summary>
internal sealed record EntryFacts(Picture Picture, bool IsUnlocked)
{
    public string Name { get; private init; } = "";

    public StockView? Stock { get; private init; }

    /// <summary>Whether it is what the player plants at present.</summary>
    public bool IsCurrent { get; private init; }

    public bool IsNew { get; private init; }

    public bool IsPremium { get; private init; }

    public bool LacksLicence { get; private init; }

    /// <summary>Whether a customer waits for it.</summary>
    public bool IsWanted { get; private init; }

    /// <summary>Whether it is what a quest asks for.</summary>
    public bool IsForQuest { get; private init; }

    public int? Experience { get; private init; }

    public float? GrowingSeconds { get; private init; }

    public int? DonationScore { get; private init; }

    public (Color Face, Color Frame)? Colors { get; private init; }

    /// <summary>What unlocks it, and the way to the quest that does.</summary>
    public (string Text, Action? OpenQuest) Unlock { get; private init; } = NoUnlock;

    public Action? Upgrade { get; private init; }

    public Action? Discard { get; private init; }

    /// <summary>The only mode in which it can be upgraded and discarded, if there is such a limit.</summary>
    public ProductSelectionType? ManagedIn { get; private init; }

    private static (string, Action?) NoUnlock => ("Product_Locked".Translate(), null);

    private static FernConfigData Config => ConfigManager.Config;

    public static EntryFacts Of(ProductInformation entry) => entry.SelectionType switch
    {
        ProductInformationType.Product => OfProduct(Config.Products[entry.Id]),
        ProductInformationType.Drop => OfStored(Config.Products[entry.Id], entry.DropType),
        ProductInformationType.Monsterplant => OfCrop(entry.Id, GardenType.Monster, Config.MonsterQuests),
        ProductInformationType.Honey => OfCrop(entry.Id, GardenType.Bee, Config.BeeQuests),
        ProductInformationType.Snailproduction => OfSnailProduction(entry.Id),
        ProductInformationType.Animal => OfAnimal(entry.Id),
        ProductInformationType.Herb => OfHerb(entry.Id),
        _ => throw new ArgumentOutOfRangeException(nameof(entry), entry.SelectionType, null),
    };

    /// <summary>What a product and its drops have in common.</summary>
    private static EntryFacts OfStored(DataProduct product, int? dropType)
    {
        var stock = StockView.OfProduct(product.Id, dropType);
        return new(stock.Picture, stock.Held.Level > 0)
        {
            Name = product.TranslatedName,
            Stock = stock,
            IsPremium = product.IsPremium,
            LacksLicence = GameManager.User.LacksLicence(product),
            IsForQuest = OpenQuests.AmountWanted(product.Id, dropType) > 0,
            DonationScore = product.DonationScore,
            Colors = (product.GetBiomeColor(highlighted: false), product.GetBiomeFrameColor()),
            Unlock = UnlockOf(product),
            Upgrade = () => OpenUpgrade(product.Id, StorageUpgradeType.Normal, dropType),
            Discard = () => DonationManager.OpenDonation(product.Id, dropType),
            ManagedIn = ProductSelectionType.Product,
        };
    }

    private static EntryFacts OfProduct(DataProduct product)
    {
        var isCurrent = product.Id == FieldManager.SelectedProduct?.Id;
        return OfStored(product, dropType: null) with
        {
            IsCurrent = isCurrent,
            IsNew = GameManager.Instance.PlantedProductsStatistics.GetValueOrDefault(product.Id) <= 0,
            IsWanted = CustomerOrders.IsWanted(NeededType.Product, product.Id),
            Experience = product.HarvestXp + Config.BonusXp(product.HarvestXp, FieldManager.ActualBiome.Id, FernDateTime.UtcNow),
            GrowingSeconds = product.Duration,
            Colors = (product.GetBiomeColor(isCurrent), product.GetBiomeFrameColor()),
        };
    }

    private static EntryFacts OfHerb(int id)
    {
        var herb = Config.Herbs[id];
        var stock = StockView.OfHerb(id);
        var isCurrent = id == FieldManager.SelectedHerbId;
        return new(stock.Picture, stock.Held.Level > 0)
        {
            Name = herb.TranslatedName,
            Stock = stock,
            IsCurrent = isCurrent,
            IsNew = GameManager.Instance.PlantedHerbStatistics.GetValueOrDefault(id) <= 0,
            IsPremium = herb.IsPremium,
            LacksLicence = herb.IsPremium && !Submodule_DwarfHealer.Instance.HerbLicenses.Contains(id),
            Experience = herb.HarvestXp,
            GrowingSeconds = (float)TimeSpan.FromMinutes(herb.DurationMinutes).TotalSeconds,
            Colors = (herb.GetColor(isCurrent), herb.GetFrameColor()),
            Unlock = herb.NeededHealerLevel < 1 ? NoUnlock : ($"{"HealerLevel".Translate()} {herb.NeededHealerLevel}", null),
            Upgrade = () => OpenUpgrade(id, StorageUpgradeType.Herb),
            Discard = () =>
                GameManager.OpenPopup<UIDeleteProducts>(new StoreDetailPopupData { ProductId = id, DeleteType = StorageDeleteType.Herb }),
            ManagedIn = ProductSelectionType.Herb,
        };
    }

    private static EntryFacts OfAnimal(int id) => new(StockView.OfAnimal(id).Picture, SubModule_Animals.Instance.Animals.Contains(id))
    {
        IsWanted = CustomerOrders.IsWanted(NeededType.AnimalProduct, id),
        Name = Config.Animals[id].Name.Translate(),
        Stock = StockView.OfAnimal(id),
        Upgrade = () => OpenUpgrade(id, StorageUpgradeType.Animal),
    };

    private static EntryFacts OfCrop<TQuest>(int id, GardenType gardens, Dictionary<int, TQuest> quests)
        where TQuest : DataSpecialQuests
    {
        var manager = (ChoirManager)GardenManager.Instance.KindOf(gardens);
        var family = manager.Module.Family;
        var picture = new Picture(manager.IconOf(id));
        return manager.Module.Crop(id) is not { } owned
            ? Unowned(picture, quests, family.Crop(id).UnlockedByQuestId)
            : new(picture, IsUnlocked: true)
            {
                Name = Config.Products[id].TranslatedName,
                IsCurrent = owned == manager.Selected,
                IsNew = manager.Statistics.GetValueOrDefault(id) <= 0,
                GrowingSeconds = (float?)family.Level(id, owned.Level)?.Duration().TotalSeconds,
            };
    }

    private static EntryFacts OfSnailProduction(int id)
    {
        var production = Config.SnailProductions.Values.First(row => row.ProductId == id);
        var picture = new Picture(production.ProductIcon, OnCog: true);
        return SubModule_SnailProduction.Instance.GetSnailProductionLevelConfigData(id) is not { } level
            ? Unowned(picture, Config.SnailProductionQuests, production.UnlockedByQuestId)
            : new(picture, IsUnlocked: true)
            {
                Name = Config.Products[id].TranslatedName,
                IsCurrent = id == FieldManager.SelectedSnailProductionId,
                IsNew = GameManager.Instance.SnailProductionStatistics.GetValueOrDefault(id) <= 0,
                GrowingSeconds = (float)TimeSpan.FromHours(level.DurationHours).TotalSeconds,
            };
    }

    private static EntryFacts Unowned<TQuest>(Picture picture, Dictionary<int, TQuest> quests, int? questId)
        where TQuest : DataSpecialQuests => new(picture, IsUnlocked: false)
        {
            Unlock = questId is { } id && quests[id] is var quest
                ? (QuestText(quest.QuestLineName, quest.QuestName), quest.OpenDetail)
                : NoUnlock,
        };

    private static (string, Action?) UnlockOf(DataProduct product) =>
        (product.UnlockText, product.ProductUnlock is { Level: null, Quest: { } quest } ? Config.Quests[quest].OpenDetail : null);

    private static string QuestText(string line, string name) => $"{line}<br><size=55>{name}";

    private static void OpenUpgrade(int id, StorageUpgradeType type, int? dropType = null) =>
        GameManager.OpenPopup<UIStorageUpgrade>(new UpgradeStorageData { Id = id, DropType = dropType, UpgradeType = type });
}
