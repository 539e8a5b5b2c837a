namespace Fernhollow.Game.Dwarves.Wanderers;

/// <summary>What a kind of walker waits for; a critter waits for nothing.</summary>
public enum SpawnObjectType { Default, Offer, Coin, Cashback }

/// <summary>A kind of walker, and how often and where it turns up.</summary>
/// <param name="Chance">In percent at each check, where even 0 passes once in a hundred.</param>
public sealed record SpawnObject(SpawnObjectType ObjectType, string SkinName, int Chance)
{
    public static IReadOnlyList<SpawnObject> All { get; } =
    [
        new(SpawnObjectType.Coin, "Coin", 12) { ChanceMassSpawn = 14, MassSpawnMinAmount = 2, MassSpawnMaxAmount = 4 },
        new(SpawnObjectType.Offer, "Base", 0),
        new(SpawnObjectType.Cashback, "Cashback", 10),
        new(SpawnObjectType.Default, "Bug", 10)
        {
            Scale = WalkerScale.Bug, ChanceMassSpawn = 12, MassSpawnMinAmount = 3, MassSpawnMaxAmount = 5,
        },
        new(SpawnObjectType.Default, "Cicada", 12) { Scale = WalkerScale.Cicada, Biomes = ["Dunes", "Lagoon"] },
        new(SpawnObjectType.Default, "Hedgehog", 8) { Biomes = ["Meadow", "Highlands", "Glade"] },
    ];

    /// <summary>Compared with the same roll, once that has missed <see cref="Chance"/>; 0 for a kind that never comes in a crowd.</summary>
    public int ChanceMassSpawn { get; init; }

    public int MassSpawnMinAmount { get; init; }
    public int MassSpawnMaxAmount { get; init; }

    /// <summary>Empty for everywhere.</summary>
    public string[] Biomes { get; init; } = [];

    public string AnimationName { get; init; } = "walk";
    public WalkerScale Scale { get; init; } = WalkerScale.Usual;
}
