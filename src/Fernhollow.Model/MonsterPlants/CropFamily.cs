using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.MonsterPlants.Config;
using Fernhollow.Model.Park;

namespace Fernhollow.Model.MonsterPlants;

/// <summary>The monster plants or the honeys: their tables, and what a harvest pays.</summary>
public sealed class CropFamily
{
    public const int MostDrops = 630;

    private readonly FernConfigData _config;

    private CropFamily(FernConfigData config) => _config = config;

    public required IEnumerable<DataCrop> Crops { get; init; }
    public required IEnumerable<DataCropLevel> Levels { get; init; }
    public required IEnumerable<DataChoirGarden> Gardens { get; init; }
    public required int DropType { get; init; }
    public required int SizePerDrop { get; init; }

    /// <summary>The kind of mini contest that raises what a harvest pays, if any does.</summary>
    public ParkContestType? MiniContest { get; init; }

    public static CropFamily Plants(FernConfigData config) => new(config)
    {
        Crops = config.MonsterPlants.Values,
        Levels = config.MonsterPlantLevels.Values,
        Gardens = config.MonsterGarden.Values,
        DropType = config.MonsterPlantDropType,
        SizePerDrop = config.MonsterPlantSizePerDrop,
        MiniContest = ParkContestType.minimonsterplant,
    };

    public static CropFamily Honeys(FernConfigData config) => new(config)
    {
        Crops = config.Honeys.Values,
        Levels = config.HoneyLevels.Values,
        Gardens = config.BeeGarden.Values,
        DropType = config.HoneyDropType,
        SizePerDrop = config.HoneySizePerDrop,
    };

    public DataCrop Crop(int productId) => Crops.First(crop => crop.ProductId == productId);

    public DataCropLevel? Level(int productId, int level) => Levels.FirstOrDefault(row => row.ProductId == productId && row.Level == level);

    public int DropsFor(int size) => SizePerDrop == 0 ? 0 : Math.Min(size / SizePerDrop, MostDrops);

    /// <summary>What a harvest pays; the crop's highscore must still be the old one.</summary>
    public CropYield YieldOf(OwnedCrop owned, int size, DateTime now)
    {
        var crop = Crop(owned.ProductId);
        var bonus = MiniContest is { } kind ? _config.MiniContestBonus(kind, biomeId: null, now) : null;
        return new(
            owned.ProductId,
            size,
            Raised(crop.SCSellValuePerSize * size, MiniEventRewardType.sc),
            Raised(crop.XPSellValuePerSize * size, MiniEventRewardType.xp),
            DropsFor(size),
            IsRecord: size > owned.Highscore);

        int Raised(int amount, MiniEventRewardType type) =>
            bonus?.RewardType == type ? amount + (int)MathF.Ceiling(bonus.BonusPercentage * amount / 100f) : amount;
    }

    /// <summary>The size of a garden's crop, as the player watches it grow and as the server pays it.</summary>
    /// <param name="roster">The dwarfs as they are now: one who has risen counts as if he had been that strong from the start.</param>
    public int SizeOf(ChoirGarden garden, List<SingingDwarfData> roster, int conductorLevel, DateTime now)
    {
        if (garden.Growth is not { } growth)
        {
            return 0;
        }

        var elapsed = (now < growth.End ? now : growth.End) - growth.Start;
        var singers = garden.HasDirigent ? garden.Dwarfs.Select(dwarf => roster.Kind(dwarf.DwarfId)).OfType<SingingDwarfData>() : [];
        var sung = singers.Sum(dwarf => Led(dwarf.Strength(_config), dwarf.Period(_config), elapsed, conductorLevel));
        var grown = garden is BeeGardenData { HasBeekeeper: true, Honey: { } honey } ? honey.BeeKeeperPoints : Grown(growth, now);
        return Math.Max(0, sung + grown + growth.Boosts);
    }

    /// <summary>The size that time alone has brought.</summary>
    public int Grown(Growth growth, DateTime now)
    {
        var perMinute = Crop(growth.ProductId).SizePerMinute;
        return now < growth.End
            ? (int)MathF.Floor((float)(now - growth.Start).TotalMinutes * perMinute)
            : (int)(float)((WholeSeconds(growth.End) - WholeSeconds(growth.Start)) / 60 * perMinute);
    }

    /// <summary>What a helper brings under a special dwarf: one step at once, and then evenly one more each period.</summary>
    public static int Led(int strength, TimeSpan period, TimeSpan elapsed, int leaderLevel)
    {
        // Single precision on purpose: it decides which way a half is rounded.
        double factor = 1 + (leaderLevel / 100f);
        return period > TimeSpan.Zero
            ? (int)Math.Round(((elapsed.TotalMinutes / period.TotalMinutes) + 1) * strength * factor, MidpointRounding.AwayFromZero)
            : 0;
    }

    private static long WholeSeconds(DateTime time) => time.Ticks / TimeSpan.TicksPerSecond;
}

/// <summary>What one harvested plant or honey pays.</summary>
public sealed record CropYield(int ProductId, int Size, int Coins, int Experience, int Drops, bool IsRecord);
