using Fernhollow.Game.Community.City;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden.Overview;

/// <summary>The building in the town that lists the player's gardens.</summary>
public sealed class GardenSelectionDoor() : CityDoor(FeatureType.GardenSelection)
{
    public override string LockKey => "unlockgarden";

    public override void Open(CityButtonData building) => GardenManager.Instance.OpenGardenSelection(GardenType.Normal);
}

/// <summary>The biome house in the town.</summary>
public sealed class BiomeHouseDoor() : CityDoor<UIBiomeHouse>(FeatureType.BiomeHouse);
