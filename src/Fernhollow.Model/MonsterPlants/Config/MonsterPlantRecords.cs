using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Model.MonsterPlants.Config;

/// <summary>A kind of monster plant, named after a product.</summary>
public sealed class DataMonsterPlants : DataCrop
{
    public int BoostByFeeding { get; init; }
}

/// <summary>A level of a monster plant, with its minutes of growth.</summary>
public sealed class DataMonsterPlantLevels : DataCropLevel
{
    public int GrowthTime { get; init; }

    public override TimeSpan Duration() => TimeSpan.FromMinutes(GrowthTime);
}

/// <summary>A monster garden that can be bought.</summary>
public sealed class DataMonsterGardens : DataChoirGarden;

/// <summary>The price of clearing a blocker, by how many of its kind the garden has lost before.</summary>
public abstract class MonsterBlockerPrice
{
    public int Id { get; init; }
    public int RemovedCount { get; init; }
    public int PriceSC { get; init; }
    public int PriceHC { get; init; }
}

/// <summary>The price of clearing a stump.</summary>
public sealed class DataMonsterStumpPrices : MonsterBlockerPrice;

/// <summary>The price of clearing a stone.</summary>
public sealed class DataMonsterStonePrices : MonsterBlockerPrice;

/// <summary>The offer that clears a tent from a monster garden.</summary>
public sealed class DataMonsterTents
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public string PremiumOfferId { get; init; } = "";
}

/// <summary>A quest of the monster plant line.</summary>
public sealed class DataMonsterQuests : DataSingleProductQuest;
