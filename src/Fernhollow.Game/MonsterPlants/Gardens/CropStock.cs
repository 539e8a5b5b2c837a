/*
 * Supplies the product picker with the plants or honeys of one crop family. The base class finds
 * the manager for its garden type, lists the products of the family and turns an id into the facts
 * that an entry shows. The two sealed classes settle the mode, the garden type, the quests that
 * unlock an entry and the call that makes a choice.
 */
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Game.MonsterPlants.Gardens;

/// <summary>The monster plants or the honeys in the picker, by their products.</summary>
internal abstract class CropStock(ProductSelectionType mode, ProductInformationType entries, string nameKey, GardenType gardens)
    : PickerStock(mode, entries, nameKey)
{
    /// <summary>
    /// Takes in the kinds still to be unlocked, since FactsOf turns those into locked entries.
    /// </summary>
    public override IEnumerable<int> Ids => Manager.Module.Family.Crops.Select(crop => crop.ProductId);

    /// <summary>
    /// Comes from the garden on screen, so it is null when none is shown or nothing is selected
    /// there.
    /// </summary>
    public override int? Chosen => ChoirManager.Shown?.Selected?.ProductId;

    protected static FernConfigData Config => ConfigManager.Config;

    /// <summary>
    /// Looked up at each use; the cast demands that the garden type belongs to a ChoirManager.
    /// </summary>
    private ChoirManager Manager => (ChoirManager)GardenManager.Instance.KindOf(gardens);

    protected EntryFacts FactsOf<TQuest>(int id, Dictionary<int, TQuest> quests)
        where TQuest : DataSpecialQuests
    {
        var family = Manager.Module.Family;
        var picture = new Picture(Manager.IconOf(id));
        // A kind that the module does not list as owned is locked and names its quest. An owned
        // one counts as new while its statistic is missing or 0; from 1 on it does not. A level
        // without data leaves the growing time null.
        return Manager.Module.Crop(id) is not { } owned
            ? EntryFacts.Locked(picture, quests, family.Crop(id).UnlockedByQuestId)
            : new(picture, IsUnlocked: true)
            {
                Name = Config.Products[id].TranslatedName,
                IsCurrent = owned == Manager.Selected,
                IsNew = Manager.Statistics.GetValueOrDefault(id) <= 0,
                GrowingSeconds = (float?)family.Level(id, owned.Level)?.Duration().TotalSeconds,
            };
    }
}

internal sealed class MonsterPlantStock()
    : CropStock(ProductSelectionType.MonsterPlant, ProductInformationType.Monsterplant, "ProductSelection_MonsterPlants", GardenType.Monster)
{
    public override void Choose(int id) => FieldManager.ChangeSelectedMonsterPlant(id);

    public override EntryFacts FactsOf(int id) => FactsOf(id, Config.MonsterQuests);
}

internal sealed class HoneyStock()
    : CropStock(ProductSelectionType.Honey, ProductInformationType.Honey, "ProductSelection_Honey", GardenType.Bee)
{
    public override void Choose(int id) => FieldManager.ChangeSelectedHoneyProduct(id);

    public override EntryFacts FactsOf(int id) => FactsOf(id, Config.BeeQuests);
}
