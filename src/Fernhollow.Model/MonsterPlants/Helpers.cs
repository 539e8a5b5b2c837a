using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Dwarves.Config;
using Fernhollow.Model.MonsterPlants.Config;

namespace Fernhollow.Model.MonsterPlants;

/// <summary>Tells the singing dwarfs from the three special ones, who have a level but no copies.</summary>
public enum DwarfType { Normal, Conductor, Parkranger, Beekeeper }

/// <summary>Where a bee is in her round: sent out she comes back happy or sad, and once collected she rests.</summary>
public enum BeeState { Ready, Happy, Sad, Collected }

/// <summary>A kind of dwarf or bee that the player owns. Until its next level, boosts raise its strength.</summary>
public abstract class OwnedHelper : OwnedKind
{
    public int Boosts { get; set; }

    public abstract DataHelper KindIn(FernConfigData config);

    public abstract HelperLevelStep? LevelStep(FernConfigData config, int level);

    public abstract HelperBoostStep? BoostStep(FernConfigData config, int boosts);

    /// <summary>What it adds in one period.</summary>
    public int Strength(FernConfigData config) =>
        (LevelStep(config, Level)?.BoostAmount ?? 0) + (BoostStep(config, Boosts)?.BoostIncrease ?? 0);

    /// <summary>What it adds in one period for a product, which may be its favourite.</summary>
    public int StrengthFor(FernConfigData config, int productId) =>
        Strength(config) + KindIn(config).FavouriteBonus(productId, Strength(config));

    public TimeSpan Period(FernConfigData config) => TimeSpan.FromMinutes(LevelStep(config, Level)?.BoostCooldown ?? 0);

    public override void RiseTo(int level, int spentCopies)
    {
        base.RiseTo(level, spentCopies);
        Boosts = 0;
    }
}

/// <summary>A kind of singing dwarf on the player's roster.</summary>
public sealed class SingingDwarfData : OwnedHelper
{
    public int DwarfId { get; init; }

    /// <summary>Null while he is free; else the garden that he sings in, or the mark of the feature that holds him.</summary>
    public int? PlacedInGardenId { get; set; }

    public DwarfType DwarfType { get; init; }

    public override int Id => DwarfId;

    public override bool IsInUse => PlacedInGardenId is not null;

    public override DataDwarfs KindIn(FernConfigData config) => config.Dwarfs[DwarfId];

    public override HelperLevelStep? LevelStep(FernConfigData config, int level) => config.GetDwarfLevelStep(DwarfId, level);

    public override HelperBoostStep? BoostStep(FernConfigData config, int boosts) => config.GetDwarfBoostStep(DwarfId, boosts);
}

/// <summary>A kind of bee that the player owns.</summary>
public sealed class BeeData : OwnedHelper
{
    public int BeeId { get; init; }

    /// <summary>She stands on the guild's board.</summary>
    public bool Placed { get; set; }

    public override int Id => BeeId;

    public override bool IsInUse => Placed;

    public override DataBees KindIn(FernConfigData config) => config.Bees[BeeId];

    public override HelperLevelStep? LevelStep(FernConfigData config, int level) =>
        config.BeeLevels.Values.FirstOrDefault(row => row.BeeId == BeeId && row.Level == level);

    public override HelperBoostStep? BoostStep(FernConfigData config, int boosts) =>
        config.BeeBoosts.Values.FirstOrDefault(row => row.BeeId == BeeId && row.Level == boosts);
}

/// <summary>The conductor or the beekeeper; each level adds a percent to what he brings in.</summary>
public sealed record SpecialDwarfData(int Level, DwarfType DwarfType)
{
    /// <summary>Null for a level at which he is not owned.</summary>
    public static SpecialDwarfData? At(int level, DwarfType type) => level > 0 ? new(level, type) : null;
}
