using Fernhollow.Model.Dwarves.Config;
using Newtonsoft.Json;

namespace Fernhollow.Model.Core.Config;

/// <summary>A plant and the goods harvested from it.</summary>
public sealed class DataProduct
{
    public int Id { get; init; }

    /// <summary>The name that the product's sprites are built from; never shown.</summary>
    public string ProductName { get; init; } = "";

    /// <summary>The base price of one unit, paid by customers and the market.</summary>
    public int Price { get; init; }

    public int ShopPrice { get; init; }
    public int FreeInShop { get; init; }
    public int HarvestAmount { get; init; }

    /// <summary>Units of the product itself that planting one field takes.</summary>
    public int PlantingCost { get; init; }

    public int DonationScore { get; init; }
    public int? ReleaseFeature { get; init; }
    public int Category { get; init; }
    public int HarvestXp { get; init; }
    public int Biome { get; init; }
    public bool IsPremium { get; init; }
    public int ContestDuration { get; init; }

    /// <summary>A herb's growing time in seconds.</summary>
    public int HerbDuration { get; init; }

    public int StorageToUse { get; init; }
    public int NeededHealerLevel { get; init; }

    /// <summary>How the product is unlocked; null for one that is there from the start or only sold.</summary>
    [JsonIgnore]
    public DataProductUnlock? ProductUnlock { get; internal set; }

    /// <summary>The unlock level, by which a biome's products are listed.</summary>
    public int SortingValue { get; set; }

    /// <summary>The product that stands for a contest's crop in the contest garden.</summary>
    public static DataProduct ForContest(string productName, int harvestXp, int contestDuration) =>
        new() { ProductName = productName, HarvestXp = harvestXp, ContestDuration = contestDuration };

    /// <summary>The product that stands for a herb in the herb garden.</summary>
    public static DataProduct ForHerb(DataHerbs herb) => new()
    {
        Id = herb.Id,
        ProductName = herb.Name,
        StorageToUse = herb.StorageToUse,
        HerbDuration = (int)TimeSpan.FromMinutes(herb.DurationMinutes).TotalSeconds,
        HarvestXp = herb.HarvestXp,
        IsPremium = herb.IsPremium,
        NeededHealerLevel = herb.NeededHealerLevel,
    };

    public int GetMinPrice(ConfigData config) => Price - config.PriceSpread(Price, IsPremium);

    public int GetMaxPrice(ConfigData config) => Price + config.PriceSpread(Price, IsPremium);
}
