/*
 * Adapts the healer's herb and medicine stocks to the general storage kind, in two classes that
 * work alike. View joins the config's icon and storage type with the player's record. Upgrade and
 * Delete pass the request to Submodule_DwarfHealer, and the outcome comes back through the
 * callbacks that WhenUpgraded and WhenDeleted attach to the module's events. Neither class uses
 * dropType.
 */
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Dwarves.Healer;

/// <summary>The storages of the herbs.</summary>
internal sealed class HerbStorage() : StorageKind(StorageUpgradeType.Herb, StorageDeleteType.Herb)
{
    private static Submodule_DwarfHealer Module => Submodule_DwarfHealer.Instance;

    private static FernConfigData Config => ConfigManager.Config;

    /// <summary>
    /// The herb needs both a config row and an entry in UserHerbs, since both are read by key.
    /// </summary>
    public static StockView View(int id) => new(new(Config.Herbs[id].ProductIcon), Module.UserHerbs[id], Config.Herbs[id].StorageToUse);

    public override StockView View(int id, int? dropType) => View(id);

    public override void Upgrade(int id, int? dropType, int currency, int price) => Module.UpgradeProductStorage(id, currency, price);

    /// <summary>
    /// Handlers are added and not removed here, so a second call would report each upgrade twice.
    /// The level is read when the event arrives, not when the upgrade is asked for.
    /// </summary>
    public override void WhenUpgraded(Action<LogAction, int, int, int, int> done, Action<string> refused)
    {
        Module.OnUpgradeProduct += (id, currency, price) =>
            done(LogAction.Storage_Upgrade_Herb, id, Module.UserHerbs[id].Level, currency, price);
        Module.OnUpgradeProductFail += refused;
    }

    /// <summary>
    /// Returns true without waiting for an answer; success or refusal arrives through the callbacks
    /// of WhenDeleted.
    /// </summary>
    public override bool Delete(int id, int? dropType, int amount)
    {
        Module.DeleteProduct(id, amount);
        return true;
    }

    public override void WhenDeleted(Action done, Action<string> refused)
    {
        Module.OnProductDelete += done;
        Module.OnProductDeleteFail += refused;
    }
}

/// <summary>The storages of the medicines.</summary>
internal sealed class MedicineStorage() : StorageKind(StorageUpgradeType.Medicine, StorageDeleteType.Medicine)
{
    private static Submodule_DwarfHealer Module => Submodule_DwarfHealer.Instance;

    private static FernConfigData Config => ConfigManager.Config;

    /// <summary>
    /// Relies on an entry in UserMedicine; DwarfHealerManager.Initialize adds one for each
    /// configured medicine that has none.
    /// </summary>
    public static StockView View(int id) => new(new(Config.Medicine[id].Icon), Module.UserMedicine[id], Config.Medicine[id].StorageToUse);

    public override StockView View(int id, int? dropType) => View(id);

    public override void Upgrade(int id, int? dropType, int currency, int price) => Module.UpgradeMedicineStorage(id, currency, price);

    public override void WhenUpgraded(Action<LogAction, int, int, int, int> done, Action<string> refused)
    {
        Module.OnMedicineUpgrade += (id, currency, price) =>
            done(LogAction.Storage_Upgrade_Medicine, id, Module.UserMedicine[id].Level, currency, price);
        Module.OnMedicineUpgradeFail += refused;
    }

    public override bool Delete(int id, int? dropType, int amount)
    {
        Module.DeleteMedicine(id, amount);
        return true;
    }

    public override void WhenDeleted(Action done, Action<string> refused)
    {
        Module.OnMedicineDelete += done;
        Module.OnMedicineDeleteFail += refused;
    }
}
