using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Model.Dwarves.Config;

/// <summary>A herb of the healer's garden.</summary>
public sealed class DataHerbs
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public int StorageToUse { get; init; }
    public int DurationMinutes { get; init; }
    public int HarvestXp { get; init; }
    public int Price { get; init; }
    public bool IsPremium { get; init; }
    public int NeededHealerLevel { get; init; }

    public int GetMinPrice(ConfigData config) => Price - config.PriceSpread(Price, IsPremium);

    public int GetMaxPrice(ConfigData config) => Price + config.PriceSpread(Price, IsPremium);
}

/// <summary>A healer level and the experience it takes to leave it.</summary>
public sealed class DataHealerLevels
{
    public int Id { get; init; }
    public int Level { get; init; }
    public int LevelUpXP { get; init; }
}

/// <summary>A quest of the herb line.</summary>
public sealed class DataHerbQuests : DataSpecialQuests;

/// <summary>A bed of the hospital; a quest takes precedence over the price.</summary>
public sealed class DataHospitalBeds
{
    public int Id { get; init; }
    public bool IsFree { get; init; }
    public int? PriceHC { get; init; }
    public int? UnlockedByQuestId { get; init; }
}

/// <summary>A booster for a number of treatments.</summary>
public sealed class DataHospitalBooster
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public HospitalBoosterType BoosterType { get; init; }
    public int BoosterPercentage { get; init; }
    public int Uses { get; init; }
    public int Currency { get; init; }
    public int Price { get; init; }
    public int? NeededHealerLevel { get; init; }
}

/// <summary>A medicine and its recipe.</summary>
public sealed class DataMedicine
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public int StorageToUse { get; init; }
    public int FirstHerbId { get; init; }
    public int FirstHerbAmount { get; init; }
    public int SecondHerbId { get; init; }
    public int SecondHerbAmount { get; init; }
    public int DurationMinutes { get; init; }
    public int RewardXP { get; init; }
    public int? NeededHealerLevel { get; init; }

    public NeedItem[] Recipe() =>
        [new(NeededType.Herb, FirstHerbId, FirstHerbAmount), new(NeededType.Herb, SecondHerbId, SecondHerbAmount)];
}

/// <summary>A slot of the pharmacy; a quest takes precedence over the price.</summary>
public sealed class DataMedicineProductionSlots
{
    public int Id { get; init; }
    public bool IsFree { get; init; }
    public int? UnlockPriceHC { get; init; }
    public int? UnlockedByQuestId { get; init; }
}

/// <summary>A sickness, its cure and what curing it pays.</summary>
public sealed class DataSickness
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public int NeededMedicineId { get; init; }
    public int NeededMedicineAmount { get; init; }
    public int DurationMinutes { get; init; }
    public int RewardXP { get; init; }
    public int RewardDoctorXP { get; init; }
    public int RewardSC { get; init; }
    public int NeededHealerLevel { get; init; }
}
