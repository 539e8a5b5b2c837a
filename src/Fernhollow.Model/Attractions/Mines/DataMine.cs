using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.MonsterPlants;
using Newtonsoft.Json;

namespace Fernhollow.Model.Attractions.Mines;

/// <summary>Where a mine stands.</summary>
public enum MineStatus { Unset, Locked, Cooldown, Unlocked, UnlockedInLayer, Running, Finished }

/// <summary>A mine that the player has unlocked.</summary>
public sealed class DataMine
{
    /// <summary>Every run begins with this layer, for which the start price is paid.</summary>
    public const int FirstLayer = 1;

    /// <summary>The <see cref="SingingDwarfData.PlacedInGardenId"/> of a dwarf in a mine.</summary>
    public const int DwarfMark = -1;

    /// <summary>The strength with which a dwarf digs twice as fast as a layer's time says. A pickaxe doubles that again.</summary>
    private const double DoublingStrength = 100;

    public int Level { get; init; }

    /// <summary>Null between layers.</summary>
    public int? CurrentLayer { get; set; }

    public int[] Layers { get; set; } = [];
    public List<int> CompletedLayers { get; init; } = [];
    public SingingDwarfData? Dwarf { get; set; }

    /// <summary>The end of the rest after a run.</summary>
    public DateTime? Cooldown { get; set; }

    public bool HasPickaxe { get; set; }

    /// <summary>The end of the current layer.</summary>
    public DateTime? End { get; set; }

    // The drops that the next layer asks for, or that the current one has cost.
    public int? ProductId { get; set; }
    public int? DropAmount { get; set; }
    public int? DropType { get; set; }

    public DateTime? CollapseAt { get; set; }

    [JsonIgnore]
    public (int ProductId, int Amount, int Type)? Need =>
        (ProductId, DropAmount, DropType) is ({ } product, > 0 and { } amount, { } type) ? (product, amount, type) : null;

    /// <summary>The layer that is being dug, or that comes next.</summary>
    public DataMineLayers LayerAhead(FernConfigData config) => config.MineLayers[Layers[CompletedLayers.Count]];

    public TimeSpan DiggingTime(FernConfigData config, SingingDwarfData dwarf)
    {
        var pace = (1 + (dwarf.Strength(config) / DoublingStrength)) * (HasPickaxe ? 2 : 1);
        return TimeSpan.FromSeconds(Math.Round(LayerAhead(config).DurationMinutes * 60 / pace));
    }

    public MineStatus StatusAt(DateTime now) =>
        Cooldown >= now ? MineStatus.Cooldown
        : End is { } end ? (end <= now ? MineStatus.Finished : MineStatus.Running)
        : CompletedLayers is [] ? MineStatus.Unlocked : MineStatus.UnlockedInLayer;
}

/// <summary>Finds the rows of a mine by its level.</summary>
public static class MineLookups
{
    extension(FernConfigData config)
    {
        public DataMineLevels? MineLevel(int level) => config.MineLevels.Values.FirstOrDefault(row => row.Level == level);

        public DataMineUnlocks? MineUnlock(int level) => config.MineUnlocks.Values.FirstOrDefault(row => row.Level == level);
    }
}
