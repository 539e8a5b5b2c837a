using Fernhollow.Game.Garden.Kinds;
using Fernhollow.Game.Garden.Records;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Config;

namespace Fernhollow.Game.Garden.Overview;

/// <summary>A group of gardens as the player browses and buys them: the normal ones of a biome, or all of a special kind.</summary>
/// <param name="Kind">The kind of its gardens.</param>
/// <param name="Biome">Only for normal gardens.</param>
internal sealed record GardenGroup(GardenKind Kind, DataBiome? Biome = null)
{
    /// <summary>The text key of its name.</summary>
    public string Key => Biome?.Name ?? Kind.NameKey;

    private static GardenManager Gardens => GardenManager.Instance;

    /// <summary>The groups that the player has come across: the unlocked biomes, a running contest, then the other kinds.</summary>
    public static List<GardenGroup> Known() =>
    [
        .. GardenManager.UnlockedBiomes.Select(Of),
        .. from kind in Gardens.Kinds
           where kind.Type != GardenType.Normal && kind.IsKnown
           orderby kind.Type != GardenType.Contest
           select new GardenGroup(kind),
    ];

    public static GardenGroup Of(DataBiome biome) => new(Gardens.KindOf(GardenType.Normal), biome);

    public static GardenGroup Of(GardenType type) => new(Gardens.KindOf(type));

    public List<GardenEntryData> Rows() => Biome is null ? Kind.Rows() : Gardens.GetNormalGardens(Biome.Id);

    public GardenOffer? Offer() => Biome is null ? Kind.Offer() : GardenOffer.Of(Gardens.GetUnboughtGarden(Biome.Id).FirstOrDefault());
}

/// <summary>A garden for sale, with up to two prices.</summary>
public sealed record GardenOffer(int GardenId, (int Currency, int Amount)? First, (int Currency, int Amount)? Second)
{
    public static GardenOffer? Of(DataGarden? garden) => garden is null
        ? null
        : new(
            garden.Id,
            garden.PremiumOnly ? null : Price(garden.Currency, garden.CurrencyAmount),
            Price(garden.HardCurrency, garden.HardCurrencyAmount));

    public static GardenOffer Of(int gardenId, int? coins, int? premium) =>
        new(gardenId, Price(CurrencyIds.Money, coins), Price(CurrencyIds.Premium, premium));

    private static (int, int)? Price(int? currency, int? amount) => currency is { } id && amount is { } price ? (id, price) : null;
}
