using Fernhollow.Game.Garden.Fields;
using Newtonsoft.Json;

namespace Fernhollow.Game.Garden.Records;

/// <summary>Tells which atlas holds a garden's icon.</summary>
public enum GardenIconType { Normal, MonsterPlant, Honey, SnailProduction, Animal, Herb }

/// <summary>What the garden list remembers of a garden of any kind: the name and the icon that the player chose.</summary>
public abstract class NamedGarden(string nameKey, string iconName, GardenIconType iconType)
{
    // Translated on first use, so that reading a stored record never asks for the default.
    public string GardenName { get => field ??= nameKey.Translate(); set; }
    public string IconName { get; set; } = iconName;
    public GardenIconType IconType { get; set; } = iconType;

    /// <summary>The zero date for a garden that was never visited.</summary>
    [JsonIgnore]
    public abstract DateTime LastVisit { get; }
}

/// <summary>The record of a garden whose summary is the products growing on its fields.</summary>
public abstract class PlantedGarden(string nameKey) : NamedGarden(nameKey, "Icon_Karotte", GardenIconType.Normal)
{
    public DateTime LastTimeActive { get; set; }

    public override DateTime LastVisit => LastTimeActive;

    [JsonIgnore]
    public Dictionary<int, GardenFieldData> PlantedProducts { get; protected set; } = [];

    [JsonProperty(nameof(PlantedProducts))]
    protected Dictionary<int, GardenFieldData>? StoredProducts
    {
        get => PlantedProducts.Count > 0 ? PlantedProducts : null;
        set => PlantedProducts = value ?? [];
    }
}

/// <summary>The record of a normal garden.</summary>
public sealed class GardenData(int gardenId) : PlantedGarden("garden")
{
    public int GardenId => gardenId;

    /// <summary>The product that was selected there last.</summary>
    public int LastGardenProduct { get; set; } = 1;

    public GardenState GardenState => GardenManager.Instance.GetGardenState(gardenId);

    /// <summary>Takes the summary from the fields, which must be this garden's.</summary>
    public void RefreshFieldData()
    {
        PlantedProducts = GardenFieldData.Summarise(field => field.GetPlantedProduct());
        LastGardenProduct = FieldManager.SelectedProduct?.Id ?? LastGardenProduct;
    }
}

/// <summary>The record of a contest's garden.</summary>
public sealed class ContestGardenData(int contestId) : PlantedGarden("Contest_Garden")
{
    public int ContestId => contestId;

    /// <inheritdoc cref="GardenData.RefreshFieldData"/>
    public void RefreshFieldData() => PlantedProducts = GardenFieldData.Summarise(field => field.GetPlantedContestProduct());
}

/// <summary>The record of the one herb garden.</summary>
public sealed class HerbGardenSaveData() : NamedGarden("herbgarden", "Icon_Aloe_Vera", GardenIconType.Herb)
{
    public DateTime LastVisited { get; set; }

    public override DateTime LastVisit => LastVisited;

    [JsonIgnore]
    public Dictionary<int, GardenFieldData> PlantedHerbs { get; private set; } = [];

    [JsonProperty(nameof(PlantedHerbs))]
    private Dictionary<int, GardenFieldData>? StoredHerbs
    {
        get => PlantedHerbs.Count > 0 ? PlantedHerbs : null;
        set => PlantedHerbs = value ?? [];
    }

    /// <inheritdoc cref="GardenData.RefreshFieldData"/>
    public void RefreshFieldData() => PlantedHerbs = GardenFieldData.Summarise(field => field.GetPlantedHerb());
}

/// <summary>The record of a garden without fields to summarise.</summary>
public abstract class VisitedGarden(int gardenId, string nameKey, string iconName, GardenIconType iconType)
    : NamedGarden(nameKey, iconName, iconType)
{
    public int GardenId => gardenId;
    public DateTime LastVisited { get; set; }
    public override DateTime LastVisit => LastVisited;
}

/// <summary>The record of a monster garden.</summary>
public sealed class MonsterGardenSaveData(int gardenId)
    : VisitedGarden(gardenId, "monstergarden", "Icon_Monsterpflanzen_Karotte", GardenIconType.MonsterPlant);

/// <summary>The record of a bee garden.</summary>
public sealed class BeeGardenSaveData(int gardenId) : VisitedGarden(gardenId, "beegarden", "Icon_Honey_Erdbeere", GardenIconType.Honey);

/// <summary>The record of a snail production garden.</summary>
public sealed class SnailProductionGardenSaveData(int gardenId)
    : VisitedGarden(gardenId, "snailproductiongarden", "Icon_Salat", GardenIconType.SnailProduction);

/// <summary>The record of an enclosure, whose id is its animal's.</summary>
public sealed class AnimalGardenSaveData(int gardenId)
    : VisitedGarden(gardenId, $"Enclosure_{gardenId}", IconOf(gardenId), GardenIconType.Animal)
{
    /// <summary>When each animal is ready next, by its index.</summary>
    public Dictionary<int, DateTime>? Animals { get; set; }

    public static string IconOf(int animalId) => $"Icon_{ConfigManager.Config.Animals.GetValueOrDefault(animalId)?.Name}";
}
