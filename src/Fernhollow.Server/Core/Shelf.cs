using Fernhollow.Server.Garden;

namespace Fernhollow.Server.Core;

/// <summary>Goods that are kept by id, each in a storage of its own, and never fall below zero.</summary>
public abstract class Shelf(Player player, Dictionary<int, Item> items)
{
    protected Player Owner => player;

    /// <summary>The units that are free to use.</summary>
    public long this[int id] => items.GetValueOrDefault(id)?.Amount ?? 0;

    /// <summary>The entry, locked or not; an id that does not exist is refused.</summary>
    public Item Entry(int id)
    {
        StorageOf(id);
        return items.TryGetValue(id, out var item) ? item : items[id] = new Item();
    }

    /// <summary>The entry, refusing one that the player has not unlocked.</summary>
    public Item Unlocked(int id) => Entry(id) is { Level: > 0 } item ? item : throw new Refusal("product_not_unlocked");

    public bool IsUnlocked(int id) => items.GetValueOrDefault(id) is { Level: > 0 };

    /// <summary>The units that still fit; negative when rewards have overfilled the storage.</summary>
    public long Room(int id)
    {
        var item = Entry(id);
        return player.Config.OrderedStorage[StorageOf(id)][item.Level].Capacity - item.TotalAmount;
    }

    /// <summary>Adds units whether or not they fit, and unlocks the entry.</summary>
    public void Add(int id, long amount)
    {
        Refuse.If(amount < 0, Errors.InvalidAmount);
        Entry(id).Add(amount);
    }

    /// <summary>Takes units, refusing the request if the player has too few.</summary>
    public virtual void Take(int id, long amount)
    {
        var item = Entry(id);
        Require(item.Amount, amount);
        item.Amount -= amount;
    }

    /// <summary>Sets units aside for an offer or a contract. They are no longer free to use, but still take up room.</summary>
    public void Reserve(int id, int amount)
    {
        var item = Entry(id);
        Require(item.Amount, amount);
        item.Reserve(amount);
    }

    /// <summary>Makes reserved units free to use again.</summary>
    public void Release(int id, int amount)
    {
        TakeReserved(id, amount);
        Entry(id).Add(amount);
    }

    /// <summary>Takes reserved units away, as when they are sold.</summary>
    public void TakeReserved(int id, int amount)
    {
        var item = Entry(id);
        Require(item.Locked, amount);
        item.Locked -= amount;
    }

    /// <summary>Raises the storage by one level, for either of its two prices.</summary>
    public void Upgrade(int id, int currency) => StorageFeature.PayUpgrade(player, StorageOf(id), currency, Unlocked(id).Level++);

    /// <summary>Brings storage levels that the data has lost down to ones that it has.</summary>
    internal void FitLevels()
    {
        foreach (var (id, item) in items.Where(entry => entry.Value.Level > 0))
        {
            item.Level = Repairs.NearestLevel(item.Level, player.Config.OrderedStorage[StorageOf(id)].Keys);
        }
    }

    protected static void Require(long held, long amount)
    {
        Refuse.If(amount < 0, Errors.InvalidAmount);
        Refuse.If(held < amount, Errors.NotEnoughProducts);
    }

    /// <summary>The table of storage levels that holds for an id, refusing an id that does not exist.</summary>
    protected abstract int StorageOf(int id);
}
