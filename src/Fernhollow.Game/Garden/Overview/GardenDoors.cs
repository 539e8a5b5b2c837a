using Fernhollow.Game.Community.City;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden.Overview;

/// <summary>The building in the town that lists the player's gardens.</summary>
public sealed class GardenSelectionDoor() : CityDoor(new(FeatureType.GardenSelection, "Garden", 2480, 3180))
{
    public override string LockKey => "unlockgarden";

    public override void Open(CityButtonData building) => GardenManager.Instance.OpenGardenSelection(GardenType.Normal);
}

/// <summary>The biome house in the town.</summary>
public sealed class BiomeHouseDoor() : CityDoor<UIBiomeHouse>(new(FeatureType.BiomeHouse, "BiomeHouse", 1680, 3080));
