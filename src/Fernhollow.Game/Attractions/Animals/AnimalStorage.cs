/*
 * Presents animal products as upgradable storages: amounts and levels are read from the inventory
 * of SubModule_Animals, while upgrades go through SubModule_Product and come back by its
 * OnStorageUpgrade event.
 */
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Attractions.Animals;

/// <summary>The storages of what the animals give, which grow like those of products.</summary>
internal sealed class AnimalStorage() : StorageKind(StorageUpgradeType.Animal, deletes: null)
{
    private static SubModule_Product Module => SubModule_Product.Instance;

    public static StockView View(int id)
    {
        var animal = ConfigManager.Config.Animals[id];
        // A kind without a record gets an empty one for this view alone. It is not added to the
        // inventory, so looking changes nothing.
        var stock = SubModule_Animals.Instance.Inventory.GetValueOrDefault(id) ?? new(id);
        return new(new(animal.DropIconSprite), new Item { Amount = stock.Amount, Level = stock.Level }, animal.StorageToUse);
    }

    public override StockView View(int id, int? dropType) => View(id);

    public override void Upgrade(int id, int? dropType, int currency, int price) =>
        Module.UpgradeStorage(id, currency, price, dropType, isAnimal: true);

    // A refusal comes with those of the products.
    public override void WhenUpgraded(Action<LogAction, int, int, int, int> done, Action<string> refused) =>
        Module.OnStorageUpgrade += (id, currency, price, _, isAnimal) =>
        {
            // The event is shared with the product storages, so the flag decides which upgrades
            // are logged here.
            if (isAnimal)
            {
                done(LogAction.Storage_Upgrade_AnimalDrop, id, View(id).Held.Level, currency, price);
            }
        };
}
