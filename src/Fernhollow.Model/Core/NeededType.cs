namespace Fernhollow.Model.Core;

/// <summary>The kinds of thing that a quest or purchase can ask for.</summary>
public enum NeededType
{
    Product = 0,
    Currency = 1,
    Customer = 2,
    FeatureUnlock = 3,
    MonsterPlant = 4,
    SingingDwarf = 5,
    Honey = 6,
    Bee = 7,
    Drops = 8,
    RaceTrackLevel = 9,
    Snail = 10,
    AnimalProduct = 11,
    Production = 12,
    PremiumPlantLicense = 13,
    Offer = 14,
    WaitTime = 15,
    VideoAd = 16,
    Level = 17,
    Herb = 18,
    Medicine = 19,
}
