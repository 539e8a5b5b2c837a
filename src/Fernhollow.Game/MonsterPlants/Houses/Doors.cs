using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core;
using Fernhollow.Game.MonsterPlants.Bees;
using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.MonsterPlants.Houses;

/// <summary>The monster plants' building in the town.</summary>
public sealed class MonsterHouseDoor() : CityDoor<UIMonsterPlantHouse>(new(FeatureType.MonsterHouse, "MonsterPlants", 5520, 3170));

/// <summary>The honey house; bees swarm over the town while a honey is made.</summary>
public sealed class HoneyHouseDoor() : CityDoor<UIHoneyHouse>(new(FeatureType.HoneyHouse, "HoneyHouse", 7000, 3080))
{
    public override void OnCityOpened(UICity city) => city.BeeSwarm.Active = SubModule_Bees.Instance.IsHoneyActive();
}

/// <summary>The singing dwarfs' building, for which nobody collects until the player has the first monster plant.</summary>
public sealed class DwarfHouseDoor() : CityDoor<UISingingDwarfHouse>(new(FeatureType.DwarfHouse, "SingingDwarfs", 6270, 2320))
{
    public override string? MissingForDonation =>
        Submodule_MonsterPlants.Instance.OwnsFirstCrop ? null : "Donation_Locked_By_MonsterPlant_1";

    public override void Open(CityButtonData building) => GameManager.OpenPopup<UISingingDwarfHouse>(new SingingDwarfHousePopUpData());
}

/// <summary>The bees' building, for which nobody collects until the player has the first honey.</summary>
public sealed class BeeHouseDoor() : CityDoor<UIBeeHouse>(new(FeatureType.BeeHouse, "BeeHouse", 6270, 3220))
{
    public override string? MissingForDonation => SubModule_Bees.Instance.OwnsFirstCrop ? null : "Donation_Locked_By_Honey_1";

    public override void Open(CityButtonData building) => GameManager.OpenPopup<UIBeeHouse>(new BeeHousePopUpData());
}
