namespace Fernhollow.Game.Tests.Content.Features;

/// <summary>The monster plants and honeys.</summary>
internal sealed class MonsterPlantNeeds : DataNeeds
{
    protected override IEnumerable<string> Sprites =>
    [
        .. Config.Honeys.Values.Select(honey => $"HoneyAtlas/Icon_Honey_{Config.Products[honey.ProductId].ProductName}"),
        .. Config.MonsterPlants.Values
            .Select(plant => $"MonsterPlantsIconAtlas/Icon_Monsterpflanzen_{Config.Products[plant.ProductId].ProductName}"),
    ];
}
