/*
 * Gathers what the picker shows of an entry into one record, which the cells only read. Of chooses
 * by kind: drops use OfStored, products extend it through OfProduct, and the other kinds ask their
 * PickerStock. The values are a snapshot, so a cell must ask Of again to see a change, while the
 * actions run on a click. Facts that do not apply keep their defaults, and the cells hide what is
 * null or false.
 */
using Fernhollow.Game.Community.Donations;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.Quests.Pages;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Game.Garden.Picker;

/// <summary>All that a row or a tile tells about an entry, so that neither needs to know the kinds.</summary>
internal sealed record EntryFacts(Picture Picture, bool IsUnlocked)
{
    public string Name { get; init; } = "";

    public StockView? Stock { get; init; }

    /// <summary>Whether it is what the player plants at present.</summary>
    public bool IsCurrent { get; init; }

    public bool IsNew { get; init; }

    public bool IsPremium { get; init; }

    public bool LacksLicence { get; init; }

    /// <summary>Whether a customer waits for it.</summary>
    public bool IsWanted { get; init; }

    /// <summary>Whether it is what a quest asks for.</summary>
    public bool IsForQuest { get; init; }

    public int? Experience { get; init; }

    public float? GrowingSeconds { get; init; }

    public int? DonationScore { get; init; }

    public (Color Face, Color Frame)? Colors { get; init; }

    /// <summary>What unlocks it, and the way to the quest that does.</summary>
    public (string Text, Action? OpenQuest) Unlock { get; init; } = NoUnlock;

    /// <summary>
    /// Null hides the row's upgrade button.
    /// </summary>
    public Action? Upgrade { get; init; }

    public Action? Discard { get; init; }

    /// <summary>The only mode in which it can be upgraded and discarded, if there is such a limit.</summary>
    public ProductSelectionType? ManagedIn { get; init; }

    /// <summary>
    /// The null action leaves a locked row without a click, as there is no quest to open.
    /// </summary>
    public static (string, Action?) NoUnlock => ("Product_Locked".Translate(), null);

    private static FernConfigData Config => ConfigManager.Config;

    /// <summary>
    /// Products are looked up by indexer, so the entry's id must be in the config.
    /// </summary>
    public static EntryFacts Of(ProductInformation entry) => entry.SelectionType switch
    {
        ProductInformationType.Product => OfProduct(Config.Products[entry.Id]),
        ProductInformationType.Drop => OfStored(Config.Products[entry.Id], entry.DropType),
        _ => PickerStock.Of(entry.SelectionType).FactsOf(entry.Id),
    };

    /// <summary>What a product and its drops have in common.</summary>
    private static EntryFacts OfStored(DataProduct product, int? dropType)
    {
        // With a drop type this is the stock of that drop, otherwise the product's own. Its level
        // decides whether the entry is unlocked: 0 is locked, 1 or more is unlocked. Upgrade and
        // Discard pass the same drop type on, so they act on the stock that is shown.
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
        // If nothing is selected, the id is compared with null and no product is current.
        var isCurrent = product.Id == FieldManager.SelectedProduct?.Id;
        // Copies the common facts and adds what only planting has. Colours are set again because
        // the highlight depends on isCurrent. A product missing from the statistics counts as 0
        // plantings and so is new. Experience is the harvest value plus its bonus in the present
        // biome: 100 with a bonus of 20 gives 120.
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

    /// <summary>An entry that a quest unlocks.</summary>
    public static EntryFacts Locked<TQuest>(Picture picture, Dictionary<int, TQuest> quests, int? questId)
        where TQuest : DataSpecialQuests => new(picture, IsUnlocked: false)
        {
            // Only the null check decides here, since the var pattern always matches and merely
            // names the quest. An id that is given must be in the dictionary.
            Unlock = questId is { } id && quests[id] is var quest
                ? (QuestText(quest.QuestLineName, quest.QuestName), quest.OpenDetail)
                : NoUnlock,
        };

    /// <summary>
    /// The way to a quest is given only if the product is unlocked by a quest and by no level. With
    /// a level set, or without a quest, the text stands alone.
    /// </summary>
    private static (string, Action?) UnlockOf(DataProduct product) =>
        (product.UnlockText, product.ProductUnlock is { Level: null, Quest: { } quest } ? Config.Quests[quest].OpenDetail : null);

    /// <summary>
    /// The quest's name goes on a second line, in its own text size.
    /// </summary>
    private static string QuestText(string line, string name) => $"{line}<br><size=55>{name}";

    /// <summary>
    /// Without a drop type the popup is opened for the entry's own storage.
    /// </summary>
    public static void OpenUpgrade(int id, StorageUpgradeType type, int? dropType = null) =>
        GameManager.OpenPopup<UIStorageUpgrade>(new UpgradeStorageData { Id = id, DropType = dropType, UpgradeType = type });
}
