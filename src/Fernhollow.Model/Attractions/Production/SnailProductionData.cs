using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Attractions.Snails;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Model.Attractions.Production;

/// <summary>A production garden of the player's.</summary>
public sealed record SnailProductionGardenData(int GardenId, SnailProductionData Production);

/// <summary>A production that the player has unlocked, named by its product.</summary>
public sealed record SnailProductionDropData(int ProductionId)
{
    public int Level { get; set; } = 1;

    /// <summary>The best run's points.</summary>
    public int Highscore { get; set; }
}

/// <summary>A garden's machine. Only its slots are set while it rests.</summary>
public sealed class SnailProductionData
{
    public const int SlotCount = 4;

    public DateTime? Started { get; set; }
    public DateTime? End { get; set; }
    public int? ProductionId { get; set; }

    /// <summary>As it was at the start, like the levels of the snails and the dwarfs.</summary>
    public int? ProductionLevel { get; set; }

    /// <summary>In the order of their ids, which count from 1.</summary>
    public List<SnailProductionSlotData> Slots { get; init; } = [];

    /// <summary>The minutes of work that storms have added.</summary>
    public int? SummerrainTime { get; set; }

    /// <summary>The points that the player watches; at the run's end they are the ones that the server pays.</summary>
    public int ScoreAt(FernConfigData config, DateTime now)
    {
        if (this is not { Started: { } start, End: { } end } || config.ProductionLevel(ProductionId, ProductionLevel) is not { } level)
        {
            return 0;
        }

        var points = 0;
        var speed = level.PointsPerMinute;
        foreach (var slot in Slots)
        {
            if (slot.Dwarf is { } dwarf)
            {
                points += (slot.BoostAmount ?? 0) * (int)MathF.Ceiling(config.ProductionFeedingMultiplier * dwarf.Strength(config));
                speed += slot.Snail?.Speed(config) ?? 0;
            }
        }

        var minutes = (int)((now < end ? now : end) - start).TotalMinutes + SummerrainTime;
        return points + ((minutes ?? 0) * speed);
    }
}

/// <summary>A wagon of the machine.</summary>
public sealed class SnailProductionSlotData
{
    /// <summary>The boosts that it has had in this run.</summary>
    public int? BoostAmount { get; set; }

    public int? NeededProduct { get; set; }
    public int? NeededProductAmount { get; set; }
    public DateTime? NextBoost { get; set; }
    public SingingDwarfData? Dwarf { get; set; }
    public SnailsData? Snail { get; set; }
    public int SlotId { get; init; }

    /// <summary>The row that prices it, while it is locked.</summary>
    public int? UnlockId { get; set; }
}

/// <summary>What client and server must conclude alike about productions.</summary>
public static class ProductionRules
{
    private const int MostDrops = 630;

    public static SnailProductionDropData? Of(this List<SnailProductionDropData> unlocked, int? productId) =>
        unlocked.Find(production => production.ProductionId == productId);

    public static void Unlock(this List<SnailProductionDropData> unlocked, int productId)
    {
        if (unlocked.Of(productId) is null)
        {
            unlocked.Add(new(productId));
        }
    }

    extension(FernConfigData config)
    {
        public DataSnailProductionLevels? ProductionLevel(int? productId, int? level) =>
            config.SnailProductionLevels.Values.FirstOrDefault(row => row.ProductId == productId && row.Level == level);

        public int DropsFor(int points) => config.ProductionPointsPerDrop is not 0 and var price ? Math.Min(points / price, MostDrops) : 0;

        /// <summary>Gardens are bought in the order of their rows.</summary>
        public DataSnailProductionGardens? NextProductionGarden(List<SnailProductionGardenData> owned) =>
            config.SnailProductionGardens.Values.FirstOrDefault(row => !owned.Exists(garden => garden.GardenId == row.Id));
    }
}
