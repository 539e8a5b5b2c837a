namespace Fernhollow.Model.Premium;

/// <summary>The kinds of thing that a premium offer can hold.</summary>
public enum PremiumProductType
{
    UpgradeCards = 0,
    Seeds = 1,
    PlayerTrophies = 2,
    Currencies = 3,
    GuildMemberCurrencies = 4,
    Avatars = 5,
    AccountUpgrades = 6,
    Gardens = 7,
    GardenEvents = 8,
    DecorationParts = 9,
    PremiumProducts = 10,
    Dwarfs = 11,
    SpecialPasses = 12,
    Bees = 13,
    Snails = 14,
    Dirigent = 15,
    ParkRanger = 16,
    Beekeeper = 17,
    BoostField = 18,
    Pickaxe = 19,
    ContestDecoration = 20,
    SpecialDwarfTrio = 21,
}
