using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Model.Attractions.Snails;

/// <summary>A kind of snail that the player owns.</summary>
public sealed class SnailsData : OwnedKind
{
    public int SnailId { get; init; }

    /// <summary>Null while it is free; else the track level that it races on, or the mark of the feature that holds it.</summary>
    public int? Racing { get; set; }

    public override int Id => SnailId;

    public override bool IsInUse => Racing is not null;

    /// <summary>Null beyond the highest level.</summary>
    public DataSnailLevels? LevelStep(FernConfigData config, int level) =>
        config.SnailLevels.Values.FirstOrDefault(row => row.SnailId == SnailId && row.Level == level);

    /// <summary>Metres a minute, away from its favourite track.</summary>
    public int Speed(FernConfigData config) => LevelStep(config, Level)?.Speed ?? 0;
}
