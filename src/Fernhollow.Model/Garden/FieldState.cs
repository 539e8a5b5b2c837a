namespace Fernhollow.Model.Garden;

/// <summary>How far a field's crop has come.</summary>
public enum FieldState
{
    Empty = 100,
    Dry = 101,
    Watered = 102,
    Finished = 103,
}

/// <summary>What blocks a field; the values are the ids of the garden events.</summary>
public enum FieldBlockedState
{
    NotBlocked = 0,
    BlockedMole = 1000,
    BlockedWeed = 1001,
    BlockedStump = 1004,
    BlockedStone = 1005,
    BlockedAphids = 1002,
    BlockedTent = 1007,
    BlockedSingingDwarf = 1008,
}

/// <summary>The things that happen to a garden.</summary>
public enum GardenEvents
{
    Mole = 1000,
    Weed = 1001,
    Aphids = 1002,
    Summerrain = 1003,
    Stump = 1004,
    Stone = 1005,
    Tent = 1007,
}
