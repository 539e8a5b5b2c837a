/*
 * Offers one picker entry for each configured animal kind, owned or not: picture and stock come
 * from AnimalStorage, ownership and name from SubModule_Animals and the config.
 */
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Attractions.Animals;

/// <summary>What the animals give, in the picker by the kind of animal.</summary>
internal sealed class AnimalStock()
    : PickerStock(ProductSelectionType.Animal, ProductInformationType.Animal, "ProductSelection_Animaldrops")
{
    /// <summary>
    /// Goes by the config and not the inventory, so FactsOf is also asked for kinds that have no
    /// stock record.
    /// </summary>
    public override IEnumerable<int> Ids => Config.Animals.Keys;

    private static FernConfigData Config => ConfigManager.Config;

    public override EntryFacts FactsOf(int id) => new(AnimalStorage.View(id).Picture, SubModule_Animals.Instance.Animals.Contains(id))
    {
        IsWanted = CustomerOrders.IsWanted(NeededType.AnimalProduct, id),
        Name = Config.Animals[id].Name.Translate(),
        Stock = AnimalStorage.View(id),
        Upgrade = () => EntryFacts.OpenUpgrade(id, StorageUpgradeType.Animal),
    };
}
