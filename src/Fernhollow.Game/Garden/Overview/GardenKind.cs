using Fernhollow.Game.Dwarves.Healer;
using Fernhollow.Game.Garden.Records;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Config;

namespace Fernhollow.Game.Garden.Overview;

/// <summary>A group of gardens as the player browses and buys them: the normal ones of a biome, or all of a special kind.</summary>
/// <param name="Type">The kind of its gardens.</param>
/// <param name="Key">The text key of its name.</param>
/// <param name="Rows">Its rows in the garden list.</param>
/// <param name="Offer">Its next garden for sale.</param>
internal sealed record GardenKind(GardenType Type, string Key, Func<List<GardenEntryData>> Rows, Func<GardenOffer?> Offer)
{
    public DataBiome? Biome { get; private init; }

    private static GardenManager Gardens => GardenManager.Instance;

    /// <summary>The groups that the player has come across: the unlocked biomes, then the special kinds.</summary>
    public static List<GardenKind> Known() => [.. GardenManager.UnlockedBiomes.Select(Of), .. KnownSpecialTypes().Select(Of)];

    public static GardenKind Of(DataBiome biome) => new(
        GardenType.Normal,
        biome.Name,
        () => Gardens.GetNormalGardens(biome.Id),
        () => GardenOffer.Of(Gardens.GetUnboughtGarden(biome.Id).FirstOrDefault()))
    { Biome = biome };

    public static GardenKind Of(GardenType type) => type switch
    {
        GardenType.Contest => new(type, "GardenSelection_Contest", Gardens.GetContestGardens, () => null),
        GardenType.Monster => new(type, "GardenSelection_MonsterPlants", Gardens.GetMonsterGardens,
            () => Gardens.GetUnboughtMonsterGarden() is [var next, ..] ? GardenOffer.Of(next.Id, next.SCPrice, next.HCPrice) : null),
        GardenType.Bee => new(type, "GardenSelection_BeeGarden", Gardens.GetBeeGardens,
            () => Gardens.GetUnboughtBeeGarden() is [var next, ..] ? GardenOffer.Of(next.Id, next.SCPrice, next.HCPrice) : null),
        GardenType.SnailProduction => new(type, "GardenSelection_SnailProduction", Gardens.GetSnailProductionGardens,
            () => Gardens.GetUnboughtSnailProductionGarden() is [var next, ..]
                ? GardenOffer.Of(next.Id, next.SCPrice, next.HCPrice)
                : null),
        GardenType.Animal => new(type, "GardenSelection_Animals", Gardens.GetAnimalGardens, () => null),
        GardenType.Herb => new(type, "GardenSelection_Herbs", Gardens.GetHerbGarden, () => GardenOffer.Of(Gardens.GetUnboughtHerbGarden())),
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
    };

    private static IEnumerable<GardenType> KnownSpecialTypes()
    {
        if (Gardens.GetContestGardens().Count > 0)
        {
            yield return GardenType.Contest;
        }

        // TODO(monster plants): Monster once the player has a monster plant, Bee once they have a honey.
        // TODO(attractions): SnailProduction once they have a production, Animal once they have an animal.
        if (Submodule_DwarfHealer.Instance.UserHerbs.Values.Any(herb => herb.Level != 0))
        {
            yield return GardenType.Herb;
        }
    }
}

/// <summary>A garden for sale, with up to two prices.</summary>
internal sealed record GardenOffer(int GardenId, (int Currency, int Amount)? First, (int Currency, int Amount)? Second)
{
    public static GardenOffer? Of(DataGarden? garden) => garden is null
        ? null
        : new(garden.Id, Price(garden.Currency, garden.CurrencyAmount), Price(garden.HardCurrency, garden.HardCurrencyAmount));

    public static GardenOffer Of(int gardenId, int? coins, int? premium) =>
        new(gardenId, Price(CurrencyIds.Money, coins), Price(CurrencyIds.Premium, premium));

    private static (int, int)? Price(int? currency, int? amount) => currency is { } id && amount is { } price ? (id, price) : null;
}
