using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Model.Garden.Rules;

/// <summary>What it takes to sow a plant: a licence, if it is a premium plant, and some of its own harvest.</summary>
/// <remarks>Until the store sells seeds, giving away the last of a plant would lose it.</remarks>
public static class SeedRules
{
    /// <summary>The error key of a call that would take a plant's last seeds.</summary>
    public const string LastSeeds = "last_seeds";

    public static bool LacksLicence(this User user, DataProduct plant) => plant.IsPremium && !user.PlantLicense.Contains(plant.Id);

    /// <summary>Whether a player with this many free units can go on growing a plant.</summary>
    /// <param name="isGrowing">It stands on a field of any of their gardens.</param>
    public static bool CanBeSown(this DataProduct plant, long freeUnits, bool isGrowing) => isGrowing || freeUnits >= plant.PlantingCost;
}
