using System.Globalization;

namespace Fernhollow.Server.Core;

/// <summary>A player's stored products and drops.</summary>
public sealed class Stock(Player player) : Shelf(player, player.User.Products)
{
    /// <summary>The entry of a drop, refusing one that the player has never had.</summary>
    public Drop Drop(int productId, int dropType) => Owner.User.DropInventory.Known(dropType).StoredDrops.Known(productId);

    /// <summary>Adds drops; only the first delivery is cut to the storage's size.</summary>
    public void AddDrops(int productId, long amount, int dropType)
    {
        Refuse.If(amount < 0, Errors.InvalidAmount);
        var capacity = Owner.Config.OrderedStorage.Known(productId)[FirstStorageLevel].Capacity;
        Owner.User.DropInventory.TryAdd(dropType, new DropInventoryData { Type = dropType.ToString(CultureInfo.InvariantCulture) });
        var drops = Owner.User.DropInventory[dropType].StoredDrops;
        if (!drops.TryAdd(productId, new Drop { ProductId = productId, Level = FirstStorageLevel, Amount = Math.Min(amount, capacity) }))
        {
            drops[productId].Amount += amount;
        }
    }

    public void TakeDrops(int productId, long amount, int dropType)
    {
        var drop = Drop(productId, dropType);
        drop.Amount = Less(drop.Amount, amount);
    }

    protected override int StorageOf(int id) => Owner.Config.Products.Known(id).Id;
}
