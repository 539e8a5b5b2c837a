/*
 * Tags each product of an offer with the kind of goods it grants. The members carry no explicit
 * numbers, so inserting or reordering one shifts the values after it.
 */
namespace Fernhollow.Model.Premium;

/// <summary>The kinds of goods that an offer can hold.</summary>
public enum PremiumProductType
{
    UpgradeCards,
    Seeds,
    PlayerTrophies,
    Currencies,
    GuildMemberCurrencies,
    Avatars,
    AccountUpgrades,
    Gardens,
    GardenEvents,
    DecorationParts,
    PremiumProducts,
    Dwarfs,
    SpecialPasses,
    Bees,
    Snails,
    Dirigent,
    ParkRanger,
    Beekeeper,
    BoostField,
    Pickaxe,
    ContestDecoration,
    SpecialDwarfTrio,
}
