using System.Globalization;

namespace Fernhollow.Server.Core;

/// <summary>A player's stored products and drops, which never fall below zero.</summary>
public sealed class Stock(Player player)
{
    private const int FirstStorageLevel = 1;

    /// <summary>The units of a product that are free to use.</summary>
    public long this[int productId] => player.User.Products.GetValueOrDefault(productId)?.Amount ?? 0;

    /// <summary>The product's entry, locked or not; an id that is no product is refused.</summary>
    public Item Entry(int productId)
    {
        player.Config.Products.Known(productId);
        return player.User.Products.TryGetValue(productId, out var item) ? item : player.User.Products[productId] = new Item();
    }

    /// <summary>The product's entry, refusing a product that the player has not unlocked.</summary>
    public Item Unlocked(int productId) => Entry(productId) is { Level: > 0 } item ? item : throw new Refusal("product_not_unlocked");

    public bool IsUnlocked(int productId) => player.User.Products.GetValueOrDefault(productId) is { Level: > 0 };

    /// <summary>The units that still fit; negative when rewards have overfilled the storage.</summary>
    public long Room(int productId)
    {
        var item = Entry(productId);
        return player.Config.OrderedStorage[productId][item.Level].Capacity - item.TotalAmount;
    }

    /// <summary>Adds units whether or not they fit, and unlocks the product.</summary>
    public void Add(int productId, long amount)
    {
        Refuse.If(amount < 0, Errors.InvalidAmount);
        var item = Entry(productId);
        item.Amount += amount;
        item.Level = Math.Max(item.Level, FirstStorageLevel);
    }

    /// <summary>Takes units, refusing the request if the player has too few.</summary>
    public void Take(int productId, long amount)
    {
        var item = Entry(productId);
        item.Amount = Less(item.Amount, amount);
    }

    /// <summary>Sets units aside for an offer or a contract. They are no longer free to use, but still take up room.</summary>
    public void Reserve(int productId, int amount)
    {
        Take(productId, amount);
        Entry(productId).Locked += amount;
    }

    /// <summary>Makes reserved units free to use again.</summary>
    public void Release(int productId, int amount)
    {
        TakeReserved(productId, amount);
        Entry(productId).Amount += amount;
    }

    /// <summary>Takes reserved units away, as when they are sold.</summary>
    public void TakeReserved(int productId, int amount)
    {
        var item = Entry(productId);
        item.Locked = (int)Less(item.Locked, amount);
    }

    /// <summary>The entry of a drop, refusing one that the player has never had.</summary>
    public Drop Drop(int productId, int dropType) => player.User.DropInventory.Known(dropType).StoredDrops.Known(productId);

    /// <summary>Adds drops; only the first delivery is cut to the storage's size.</summary>
    public void AddDrops(int productId, long amount, int dropType)
    {
        Refuse.If(amount < 0, Errors.InvalidAmount);
        var capacity = player.Config.OrderedStorage.Known(productId)[FirstStorageLevel].Capacity;
        player.User.DropInventory.TryAdd(dropType, new DropInventoryData { Type = dropType.ToString(CultureInfo.InvariantCulture) });
        var drops = player.User.DropInventory[dropType].StoredDrops;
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

    private static long Less(long held, long amount)
    {
        Refuse.If(amount < 0, Errors.InvalidAmount);
        Refuse.If(held < amount, Errors.NotEnoughProducts);
        return held - amount;
    }
}
