using Fernhollow.Model.MonsterPlants;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.MonsterPlants;

/// <summary>A player's singing dwarfs and conductor. Every feature borrows its dwarfs here, so each is in one place at a time.</summary>
public sealed class DwarfRoster : IPlayerState
{
    public const string NotOwned = "dwarf_not_owned", InUse = "dwarf_in_use";

    public static string Key => "dwarfs";

    public List<SingingDwarfData> Dwarfs { get; init; } = [];
    public int ConductorLevel { get; set; }

    /// <summary>The dwarf that a request names, refusing one that is not the player's.</summary>
    public SingingDwarfData Owned(int dwarfId) => Dwarfs.Kind(dwarfId) ?? throw new Refusal(NotOwned);

    /// <summary>Gives a dwarf to a feature, refusing one that is at work somewhere already.</summary>
    /// <param name="place">What the client will see as his <see cref="SingingDwarfData.PlacedInGardenId"/>.</param>
    public SingingDwarfData Lend(int dwarfId, int place)
    {
        var dwarf = Owned(dwarfId);
        Refuse.If(dwarf.IsInUse, InUse);
        dwarf.PlacedInGardenId = place;
        return dwarf;
    }

    /// <summary>Takes a dwarf back from the feature that borrowed him.</summary>
    public void Release(int dwarfId) => Dwarfs.Kind(dwarfId)?.PlacedInGardenId = null;
}

/// <summary>A player's bees and beekeeper.</summary>
public sealed class BeeRoster : IPlayerState
{
    public static string Key => "bees";

    public List<BeeData> Bees { get; init; } = [];
    public int BeekeeperLevel { get; set; }

    /// <summary>The bee that a request names, refusing one that is not the player's.</summary>
    public BeeData Owned(int beeId) => Bees.Kind(beeId) ?? throw new Refusal("bee_not_owned");
}

/// <summary>The way to a player's dwarfs and bees.</summary>
public static class PlayerRosters
{
    extension(Player player)
    {
        public DwarfRoster DwarfRoster => player.State<DwarfRoster>();

        public BeeRoster BeeRoster => player.State<BeeRoster>();
    }
}
