using Fernhollow.Model.Core.Config;

namespace Fernhollow.Model.Garden.Rules;

/// <summary>A plant is sown from its own harvest. Until the store sells seeds, giving away the last of it would lose it.</summary>
public static class SeedRules
{
    /// <summary>The error key of a call that would take a plant's last seeds.</summary>
    public const string LastSeeds = "last_seeds";

    /// <summary>Whether a player with this many free units can go on growing a plant.</summary>
    /// <param name="isGrowing">It stands on a field of any of their gardens.</param>
    public static bool CanBeSown(this DataProduct plant, long freeUnits, bool isGrowing) => isGrowing || freeUnits >= plant.PlantingCost;
}
