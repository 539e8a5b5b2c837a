namespace Fernhollow.Model.Premium;

/// <summary>The keys of the shop categories that have rules of their own.</summary>
public enum ShopCategory
{
    DailyOffers = 1,
    ResearchBooster = 2,
    Customer = 3,
    DailyLoginBonus = 4,
    ReturnGift = 6,
    DwarfOffer = 7,
    FreeOffer = 8,
    PremiumBlockerOffer = 9,
    PremiumPlants = 10,
    GuildMembers = 11,
    GuildRanks = 12,
    NewBooster = 13,
    SpecialPass = 14,
    PiggyBank = 15,
    SpecialDwarfs = 16,
    OfferCalendar = 17,
    FriendOffers = 18,
    GeneralShop = 19,
}
