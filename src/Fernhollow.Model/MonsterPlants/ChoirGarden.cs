using Fernhollow.Model.Garden;
using Newtonsoft.Json;

namespace Fernhollow.Model.MonsterPlants;

/// <summary>A monster or bee garden: one crop grows in its middle, and on the fields around it dwarfs sing it larger.</summary>
public abstract class ChoirGarden
{
    public const int FieldCount = 12;

    public int GardenId { get; init; }
    public List<MonsterGardenBlockerData> Blockers { get; init; } = [];
    public List<MonsterGardenDwarfData> Dwarfs { get; init; } = [];

    /// <summary>How many blockers of each type were removed here, which prices the next.</summary>
    public Dictionary<string, int> RemovedBlockers { get; init; } = [];

    /// <summary>The conductor leads the dwarfs, whose songs then count without their pins being collected.</summary>
    public bool HasDirigent { get; set; }

    /// <summary>The plant or the honey; null while the garden rests.</summary>
    [JsonIgnore]
    public abstract Growth? Growth { get; }

    public MonsterGardenBlockerData? BlockerOn(int fieldId) => Blockers.Find(blocker => blocker.FieldId == fieldId);

    public MonsterGardenDwarfData? DwarfOn(int fieldId) => Dwarfs.Find(dwarf => dwarf.FieldId == fieldId);

    public bool IsFree(int fieldId) => fieldId is >= 0 and < FieldCount && BlockerOn(fieldId) is null && DwarfOn(fieldId) is null;

    /// <summary>Removes and counts a field's blocker, if it has one.</summary>
    public void Unblock(int fieldId)
    {
        if (BlockerOn(fieldId) is { } blocker)
        {
            RemovedBlockers[blocker.Type] = RemovedBlockers.GetValueOrDefault(blocker.Type) + 1;
            Blockers.Remove(blocker);
        }
    }

    /// <summary>The crop is gone, and with it the dwarfs' pins.</summary>
    public virtual void Clear() => Dwarfs.ForEach(dwarf => dwarf.NextPin = null);
}

/// <summary>One of the player's monster gardens.</summary>
public sealed class MonsterGardenData : ChoirGarden
{
    public MonsterPlantsGardenData? Plant { get; set; }

    public override Growth? Growth => Plant;

    public override void Clear()
    {
        base.Clear();
        Plant = null;
    }
}

/// <summary>One of the player's bee gardens.</summary>
public sealed class BeeGardenData : ChoirGarden
{
    /// <summary>The most bees that work in one garden.</summary>
    public const int MostBees = 8;

    public BeeGardenHoneyData? Honey { get; set; }
    public List<BeeInGardenData> Bees { get; init; } = [];

    /// <summary>The beekeeper drives the bees, and his points take the place of the honey's growth.</summary>
    public bool HasBeekeeper { get; set; }

    public override Growth? Growth => Honey;

    public override void Clear()
    {
        base.Clear();
        (Honey, HasBeekeeper) = (null, false);
        Bees.Clear();
    }
}

/// <summary>A crop from its start to its harvest.</summary>
public abstract class Growth
{
    public int ProductId { get; init; }
    public int Level { get; init; }
    public DateTime Start { get; init; }
    public DateTime End { get; init; }

    /// <summary>The server's running total of the size that feeding, rain, pins and bees have added.</summary>
    public int Boosts { get; set; }
}

/// <summary>The plant that grows in a monster garden.</summary>
public sealed class MonsterPlantsGardenData : Growth
{
    public int FeedsAvailable { get; set; }

    /// <summary>When it is hungry again.</summary>
    public DateTime? FeedingCooldown { get; set; }
}

/// <summary>The honey that a bee garden makes.</summary>
public sealed class BeeGardenHoneyData : Growth
{
    /// <summary>Whether the honey's product grows in one of the player's gardens; without it the bees bring less.</summary>
    public bool? HasPlantedProducts { get; set; }

    public int BeeKeeperPoints { get; set; }
}

/// <summary>A stump, a stone or a tent; a tent's id names its offer.</summary>
public sealed record MonsterGardenBlockerData(int FieldId, int BlockerId, string Type, int EventId)
{
    public const string Stump = "stump", Stone = "stone", Tent = "tent";

    [JsonIgnore]
    public FieldBlockedState State => (FieldBlockedState)EventId;
}

/// <summary>A dwarf on his field.</summary>
public sealed class MonsterGardenDwarfData
{
    public int FieldId { get; init; }

    /// <summary>When his next song can be collected; null while none is coming.</summary>
    public DateTime? NextPin { get; set; }

    public int DwarfId { get; init; }
    public int? PlacedInGardenId { get; init; }
}

/// <summary>A bee at work in a garden.</summary>
public sealed class BeeInGardenData
{
    public int BeeId { get; init; }
    public int Level { get; init; }
    public int Boosts { get; init; }

    /// <summary>When she can fly again after being collected.</summary>
    public DateTime? Cooldown { get; set; }

    public BeeState State { get; set; }
}

/// <summary>A kind of monster plant or of honey that the player has unlocked.</summary>
public sealed class OwnedCrop
{
    public int ProductId { get; init; }
    public int Level { get; set; } = 1;

    /// <summary>The largest size harvested.</summary>
    public int Highscore { get; set; }
}
