namespace Fernhollow.Server.Core;

/// <summary>What achievements and badges measure. A step's <c>NeededEntity</c> and the store both hold a deed's name.</summary>
public enum Deed
{
    // Read from what the player has; no rule counts these.
    Level,
    Customers,
    Storms,
    FieldsHarvested,
    FieldsWatered,
    ProductsHarvested,
    BlockersCleared,
    Gardens,
    StorageLevels,
    Quests,
    BiomeQuests,
    ResearchLevels,
    StoreUnits,
    DonationLevels,

    // Added up by their features' rules, with Count.
    CoinsEarned,
    DailyQuests,
    BalloonCustomers,
    MarketSales,
    Contracts,
    ParkVisits,
    GuildQuests,
    GuildDonationScore,
    GuildPremiumDonated,
    GuildEventXp,
    MonsterPlants,
    MonsterQuests,
    DwarfLevels,
    Honeys,
    Medicines,
    Patients,
    Favours,
    SnailRaces,
    SnailLevels,
    SnailProductions,
    AnimalsFed,
    MineLayers,
    ContestRewards,
    WheelSpins,
    PairGames,

    // The most that the player has had at one time, told with Reach, so that undoing and redoing earns nothing.
    Friends,
    Decorations,
}
