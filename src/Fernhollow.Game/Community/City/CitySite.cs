using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.City;

/// <summary>Where a building stands, in the units of the valley's drawing: from its upper left corner, y down.</summary>
public sealed record CitySite(FeatureType Feature, string NameKey, float X, float Y)
{
    public static IReadOnlyList<CitySite> Working { get; } =
    [
        new(FeatureType.Shop, "Shop", 2500, 2380),
        new(FeatureType.Market, "Market", 3250, 2170),
        new(FeatureType.Contracts, "Contract", 3250, 3400),
        new(FeatureType.Research, "Research", 1720, 2250),
        new(FeatureType.Guild, "Guild", 1960, 1430),
        new(FeatureType.Bank, "Bank", 4000, 2380),
        new(FeatureType.Highscores, "Highscore", 4170, 1560),
        new(FeatureType.Achievements, "News", 2730, 1500),
        new(FeatureType.Park, "Park", 5520, 2280),
        new(FeatureType.GiftHouse, "GiftHouse", 2980, 4230),
        new(FeatureType.GardenSelection, "Garden", 2480, 3180),
        new(FeatureType.ParkContests, "Contests", 3720, 4110),
        new(FeatureType.MonsterHouse, "MonsterPlants", 5520, 3170),
        new(FeatureType.DwarfHouse, "SingingDwarfs", 6270, 2320),
        new(FeatureType.BiomeHouse, "BiomeHouse", 1680, 3080),
        new(FeatureType.Piggybank, "Piggybank", 4020, 3180),
        new(FeatureType.BeeHouse, "BeeHouse", 6270, 3220),
        new(FeatureType.HoneyHouse, "HoneyHouse", 7000, 3080),
        new(FeatureType.WheelOfFortune, "WheelOfFortune", 1480, 3990),
        new(FeatureType.BalloonHouse, "BalloonHouse", 1150, 1420),
        new(FeatureType.SnailHouse, "SnailHouse", 5460, 4050),
        new(FeatureType.SnailRaceHouse, "SnailRaceHouse", 6950, 4020),
        new(FeatureType.SnailProductionHouse, "SnailProductionHouse", 6200, 4170),
        new(FeatureType.DwarvenFavour, "DwarvenFavourHouse", 6230, 1440),
        new(FeatureType.Mine, "MineHouse", 5480, 1330),
        new(FeatureType.AnimalHouse, "AnimalHouse", 900, 3020),
        new(FeatureType.DwarfHealer, "DwarfHealerHouse", 6980, 1350),
        new(FeatureType.Pharmacy, "PharmacyHouse", 7000, 2200),
        new(FeatureType.FairHouse, "FairHouse", 2230, 4110),
        new(FeatureType.Showcase, "Museum", 3460, 1340),
    ];

    /// <summary>The buildings that are only to be looked at.</summary>
    public static IReadOnlyList<CitySite> Inert { get; } =
    [
        new(FeatureType.Event, "Event", 740, 3900) { AnswerKey = "City_Bandstand" },
        new(FeatureType.GeneralShop, "GeneralShop", 950, 2180) { AnswerKey = "City_GeneralShop" },
    ];

    /// <summary>The text key of what a building says that has nothing to open.</summary>
    public string? AnswerKey { get; private init; }

    public Vector2 Place => Valley.Point(X, Y);
}
