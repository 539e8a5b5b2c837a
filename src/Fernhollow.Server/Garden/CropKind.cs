using Fernhollow.Model.Garden.Config;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Server.Attractions;

namespace Fernhollow.Server.Garden;

/// <summary>Where the crops of one kind of garden differ: what may be sown, for how long, and what it yields.</summary>
/// <remarks>A subclass in a feature's folder is found by itself.</remarks>
internal abstract class CropKind
{
    private static readonly List<CropKind> s_kinds = Discovery.All<CropKind>();

    public static CropKind Of(FernConfigData config, OwnedGarden garden) => s_kinds.Single(kind => kind.GrowsIn(config.Garden[garden.Id]));

    public abstract bool Exists(FernConfigData config, int cropId);

    /// <summary>The full growing time.</summary>
    public abstract int Seconds(Player player, int cropId);

    /// <summary>Takes what a planting costs, if the rules allow it.</summary>
    public abstract bool TrySow(Player player, DataGarden garden, int cropId);

    public abstract bool HasRoom(Player player, int cropId, int multiplier);

    public abstract void Harvest(Player player, DataGarden garden, int cropId, int multiplier, DateTime time);

    public virtual void CountWatering(Player player) { }

    protected abstract bool GrowsIn(DataGarden garden);
}

/// <summary>The products of a normal garden, which are sown from their own harvest.</summary>
internal sealed class ProductCrops : CropKind
{
    public override bool Exists(FernConfigData config, int cropId) => config.Products.ContainsKey(cropId);

    public override int Seconds(Player player, int cropId) => (int)player.ResearchInfo(cropId).Duration;

    public override bool TrySow(Player player, DataGarden garden, int cropId)
    {
        var product = player.Config.Products[cropId];
        var maySow = product.Biome == garden.Biome
            && player.Stock[cropId] >= product.PlantingCost
            && player.IsReleased(product.ReleaseFeature)
            && !player.User.LacksLicence(product);
        player.Stock.Take(cropId, maySow ? product.PlantingCost : 0);
        return maySow;
    }

    public override bool HasRoom(Player player, int cropId, int multiplier) =>
        player.Stock.Room(cropId) >= player.Config.Products[cropId].HarvestAmount * multiplier;

    public override void Harvest(Player player, DataGarden garden, int cropId, int multiplier, DateTime time)
    {
        var product = player.Config.Products[cropId];
        var amount = product.HarvestAmount * multiplier;
        var xp = product.HarvestXp * multiplier;
        player.Stock.Add(cropId, amount);

        var statistics = player.User.EntityStatistics;
        statistics.FieldsHarvested++;
        statistics.ProductsHarvested[cropId] = statistics.ProductsHarvested.GetValueOrDefault(cropId) + amount;
        player.AddExperience(xp + player.Config.BonusXp(xp, garden.Biome, time));
    }

    public override void CountWatering(Player player) => player.User.EntityStatistics.FieldsWatered++;

    protected override bool GrowsIn(DataGarden garden) => !garden.IsHerbGarden;
}
