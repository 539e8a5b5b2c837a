using Newtonsoft.Json;

namespace Fernhollow.Model.Core;

/// <summary>The stock of one product.</summary>
public sealed class Item
{
    /// <summary>The storage level of what has just been unlocked.</summary>
    public const int FirstLevel = 1;

    public long Amount { get; set; }

    /// <summary>Units reserved by market offers and contracts.</summary>
    public int Locked { get; set; }

    /// <summary>The storage level; 0 while the product is locked.</summary>
    public int Level { get; set; }

    [JsonIgnore]
    public long TotalAmount => Amount + Locked;

    /// <summary>Adds free units, which unlocks the product even if there are none.</summary>
    /// <returns>Whether it was locked.</returns>
    public bool Add(long amount)
    {
        var wasLocked = Level == 0;
        Amount += amount;
        Level = Math.Max(Level, FirstLevel);
        return wasLocked;
    }

    /// <summary>Sets free units aside for an offer or a contract. They still take up room.</summary>
    public void Reserve(int amount)
    {
        Amount -= amount;
        Locked += amount;
    }
}

/// <summary>The drops of one type, by product.</summary>
public sealed class DropInventoryData
{
    public string Type { get; set; } = "";
    public Dictionary<int, Drop> StoredDrops { get; set; } = [];
}

/// <summary>The stock of one product's drop.</summary>
public sealed class Drop
{
    public int Level { get; set; }
    public long Amount { get; set; }
    public int ProductId { get; set; }
}

/// <summary>The levels of a donation target that are complete, and the points collected towards the next.</summary>
public sealed class Donation
{
    public int Amount { get; set; }
    public int Level { get; set; }
}

/// <summary>Units bought in the store, by product.</summary>
public sealed class BoughtItem
{
    public Dictionary<int, int> Products { get; set; } = [];
    public Dictionary<int, int> ProductsAll { get; set; } = [];
}

/// <summary>How often a premium offer was bought.</summary>
public sealed class BoughtProduct
{
    public int Count { get; set; }
}

/// <summary>What a player has done over all time.</summary>
public sealed class Statistics
{
    public int Customer { get; set; }
    public int Summerstorm { get; set; }
    public int FieldsHarvested { get; set; }
    public int FieldsWatered { get; set; }
    public Dictionary<int, int> ProductsHarvested { get; set; } = [];
}

/// <summary>The counters of <see cref="User.Statistics"/>, spelled as their keys.</summary>
public enum StatisticsType
{
    summerstorm,
    customer,
}

/// <summary>The public face of a player.</summary>
public sealed class UserData
{
    public string UserName { get; set; } = "";
    public int EquippedAvatar { get; set; } = User.DefaultAvatar;
    public bool Premium { get; set; }
    public Dictionary<BadgeType, int> Badges { get; set; } = [];
}
