/*
 * Supplies the picker with the herbs and the facts of each entry. FactsOf joins the config row,
 * the stock view of HerbStorage and the planting count that HerbFields.Plant keeps. The choice
 * itself is held by FieldManager, so choosing here also decides what is planted next.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Dwarves.Healer;

/// <summary>The herbs in the picker.</summary>
internal sealed class HerbStock() : PickerStock(ProductSelectionType.Herb, ProductInformationType.Herb, "ProductSelection_Herbs")
{
    public override IEnumerable<int> Ids => Config.Herbs.Keys;

    public override int? Chosen => FieldManager.SelectedHerbId;

    private static FernConfigData Config => ConfigManager.Config;

    public override void Choose(int id) => FieldManager.ChangeSelectedHerb(id);

    public override EntryFacts FactsOf(int id)
    {
        var herb = Config.Herbs[id];
        var stock = HerbStorage.View(id);
        // A herb counts as new while its planting count is missing or 0. Only a premium herb can
        // lack a licence, and does so until HerbLicenses holds its id. A needed healer level below
        // 1 means no unlock text. Growing time is turned from minutes into seconds, so 2 minutes
        // give 120.
        return new(stock.Picture, stock.Held.Level > 0)
        {
            Name = herb.TranslatedName,
            Stock = stock,
            IsCurrent = id == Chosen,
            IsNew = GameManager.Instance.PlantedHerbStatistics.GetValueOrDefault(id) <= 0,
            IsPremium = herb.IsPremium,
            LacksLicence = herb.IsPremium && !Submodule_DwarfHealer.Instance.HerbLicenses.Contains(id),
            Experience = herb.HarvestXp,
            GrowingSeconds = (float)TimeSpan.FromMinutes(herb.DurationMinutes).TotalSeconds,
            Colors = (herb.GetColor(id == Chosen), herb.GetFrameColor()),
            Unlock = herb.NeededHealerLevel < 1 ? EntryFacts.NoUnlock : ($"{"HealerLevel".Translate()} {herb.NeededHealerLevel}", null),
            Upgrade = () => EntryFacts.OpenUpgrade(id, StorageUpgradeType.Herb),
            Discard = () =>
                GameManager.OpenPopup<UIDeleteProducts>(new StoreDetailPopupData { ProductId = id, DeleteType = StorageDeleteType.Herb }),
            ManagedIn = ProductSelectionType.Herb,
        };
    }
}
