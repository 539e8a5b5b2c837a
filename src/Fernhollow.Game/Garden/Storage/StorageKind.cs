using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Garden.Storage;

/// <summary>A kind of goods whose storage can grow and be emptied. Every implementation is found.</summary>
/// <remarks>It outlives every reload, so it reaches sub-modules only when it is asked.</remarks>
/// <param name="upgrades">Names it where its storage grows.</param>
/// <param name="deletes">Names it where it is thrown away; null for goods that cannot be.</param>
internal abstract class StorageKind(StorageUpgradeType upgrades, StorageDeleteType? deletes)
{
    public static IReadOnlyList<StorageKind> All { get; } = Discovery.All<StorageKind>();

    /// <summary>The kinds of storage that no feature keeps, one sentence each.</summary>
    public static IEnumerable<string> Forgotten => Enum.GetValues<StorageUpgradeType>().Except(All.Select(kind => kind.Upgrades))
        .Select(type => $"Nobody keeps the {type} storages: their feature needs a {nameof(StorageKind)}.");

    public static StorageKind Of(StorageUpgradeType type) => All.First(kind => kind.Upgrades == type);

    public static StorageKind Of(StorageDeleteType type) => All.First(kind => kind.Deletes == type);

    /// <param name="id">Which of the goods.</param>
    /// <param name="dropType">Only a drop has one.</param>
    public abstract StockView View(int id, int? dropType);

    /// <summary>Asks the server for the next storage level.</summary>
    public abstract void Upgrade(int id, int? dropType, int currency, int price);

    /// <param name="done">Gets what is logged: the action, the goods, their new level, the currency and the price.</param>
    /// <param name="refused">Gets the error.</param>
    public abstract void WhenUpgraded(Action<LogAction, int, int, int, int> done, Action<string> refused);

    /// <summary>Asks the server to throw some away.</summary>
    /// <returns>False if nothing was sent, so that no answer will come.</returns>
    public virtual bool Delete(int id, int? dropType, int amount) => false;

    public virtual void WhenDeleted(Action done, Action<string> refused)
    {
    }

    private StorageUpgradeType Upgrades => upgrades;

    private StorageDeleteType? Deletes => deletes;
}

/// <summary>The products, and the drops of them.</summary>
internal sealed class ProductStorage() : StorageKind(StorageUpgradeType.Normal, StorageDeleteType.Normal)
{
    private static SubModule_Product Module => SubModule_Product.Instance;

    public override StockView View(int id, int? dropType) => StockView.OfProduct(id, dropType);

    public override void Upgrade(int id, int? dropType, int currency, int price) =>
        Module.UpgradeStorage(id, currency, price, dropType, isAnimal: false);

    public override void WhenUpgraded(Action<LogAction, int, int, int, int> done, Action<string> refused)
    {
        Module.OnStorageUpgrade += (id, currency, price, dropType, isAnimal) =>
        {
            if (!isAnimal)
            {
                var action = dropType is null ? LogAction.Storage_Upgrade : LogAction.Storage_Upgrade_Drop;
                done(action, id, View(id, dropType).Held.Level, currency, price);
            }
        };
        Module.OnStorageUpgradeFail += refused;
    }

    public override bool Delete(int id, int? dropType, int amount)
    {
        if (dropType is null && !FieldManager.CheckSeedsRemain([(id, amount)]))
        {
            return false;
        }

        Module.DeleteProducts(id, amount, dropType);
        return true;
    }

    public override void WhenDeleted(Action done, Action<string> refused)
    {
        Module.OnDeleteProduct += done;
        Module.OnDeleteProductFail += refused;
    }
}
