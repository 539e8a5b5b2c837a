using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Dwarves.Favours;
using Fernhollow.Game.Dwarves.Healer;
using Fernhollow.Game.Dwarves.Healer.Hospital;
using Fernhollow.Game.Dwarves.Healer.Pharmacy;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Dwarves;

/// <summary>The pharmacy in the town, marked once a medicine is ready.</summary>
public sealed class PharmacyDoor() : CityDoor<UIPharmacy>(new(FeatureType.Pharmacy, "PharmacyHouse", 7000, 2200))
{
    public override bool HasNews => Submodule_DwarfHealer.Instance.IsProductionFinished();
}

/// <summary>The healer's house in the town, marked once a patient is cured.</summary>
public sealed class HealerDoor() : CityDoor<UIHealerHouse>(new(FeatureType.DwarfHealer, "DwarfHealerHouse", 6980, 1350))
{
    public override bool HasNews => Submodule_DwarfHealer.Instance.IsBedFinished();

    public override string? DonationLockKey => FeatureManager.IsUnlocked(FeatureType.Pharmacy) ? null : "Donation_Locked_By_Pharmacy";
}

/// <summary>The house of the dwarven favours in the town.</summary>
public sealed class FavourDoor() : CityDoor<UIDwarvenFavourHouse>(new(FeatureType.DwarvenFavour, "DwarvenFavourHouse", 6230, 1440));
