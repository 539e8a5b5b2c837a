using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden.Records;

/// <summary>One row of the garden list.</summary>
public sealed record GardenEntryData(int Id, GardenType GardenType)
{
    public bool Selected { get; set; }
    public bool Locked { get; set; }
    public bool IsBuyNewGarden { get; set; }
}

/// <summary>Whether a normal garden is the player's, or could be.</summary>
public enum GardenState
{
    /// <summary>There is no such garden.</summary>
    None,
    Bought,
    Unlocked,
    Locked,
    LockedByQuest,
}
