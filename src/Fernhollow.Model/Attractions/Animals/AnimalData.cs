using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Trade;

namespace Fernhollow.Model.Attractions.Animals;

/// <summary>One animal of an enclosure, and the food that it asks for next.</summary>
public sealed record AnimalData
{
    /// <summary>Counts from 1.</summary>
    public int Index { get; init; }

    public int NeededProductId { get; set; }
    public int NeededProductAmount { get; set; }

    /// <summary>Set for an animal that lives on the product's drops of this type.</summary>
    public int? NeededDropType { get; init; }

    /// <summary>From when it is hungry.</summary>
    public DateTime NextTime { get; set; }
}

/// <summary>The stock of an animal's product.</summary>
public sealed record AnimalsInventoryData(int AnimalId)
{
    public int Amount { get; set; }

    /// <summary>The level of its storage.</summary>
    public int Level { get; set; } = 1;

    public bool IsFull(FernConfigData config) => Amount >= config.OrderedStorage[config.Animals[AnimalId].StorageToUse][Level].Capacity;
}

/// <summary>Somebody who wants animal products, by kind of animal.</summary>
public sealed record AnimalsCustomerData(string Id, Dictionary<int, int> Needs, AnimalsCustomerReward Rewards)
{
    public Customer ToCustomer() => new()
    {
        CustomerId = Id,
        RequiredProducts = Needs,
        RewardCurrencies = Rewards.Currency,
        RewardXp = Rewards.Experience,
        CustomerDifficulty = 1,
        AnimalCustomer = true,
    };
}

/// <summary>What an animal customer pays.</summary>
public sealed record AnimalsCustomerReward(Dictionary<int, int> Currency, int Experience);
