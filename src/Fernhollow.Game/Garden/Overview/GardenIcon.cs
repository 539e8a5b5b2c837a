using Fernhollow.Game.Garden.Records;
using Fernhollow.Game.Garden.Storage;

namespace Fernhollow.Game.Garden.Overview;

/// <summary>An icon that a garden can carry, by its name in the atlas of its type.</summary>
public sealed record GardenIcon(string Name, GardenIconType Type)
{
    public Picture Picture => new(GardenManager.GetGardenIconSprite(Name, Type), OnCog: Type == GardenIconType.SnailProduction);

    public static GardenIcon Of(NamedGarden garden) => new(garden.IconName, garden.IconType);

    /// <summary>Every configured icon, whether or not the player has unlocked what it shows.</summary>
    public static List<GardenIcon> All()
    {
        var config = ConfigManager.Config;
        return
        [
            .. config.Products.Values.Select(row => new GardenIcon($"Icon_{row.ProductName}", GardenIconType.Normal)),
            .. config.MonsterPlants.Values.Select(row =>
                new GardenIcon($"Icon_Monsterpflanzen_{row.ProductName}", GardenIconType.MonsterPlant)),
            .. config.Honeys.Values.Select(row => new GardenIcon($"Icon_Honey_{row.ProductName}", GardenIconType.Honey)),
            .. config.SnailProductions.Values.Select(row => new GardenIcon($"Icon_{row.ProductName}", GardenIconType.SnailProduction)),
            .. config.Herbs.Values.Select(row => new GardenIcon($"Icon_{row.Name}", GardenIconType.Herb)),
        ];
    }
}
