namespace Fernhollow.Model.Premium;

/// <summary>How an offer is drawn in the premium shop.</summary>
public enum ShopStyle
{
    Default = 1,
    Premium = 2,
    Booster = 3,
    Special = 4,
    BillionaireCoin = 5,
    SoftCurrency = 6,
    Protection = 7,
    FreeBooster = 8,
    PremiumPlants = 9,
    SuperPass = 10,
    GuildMemberCurrency = 11,
}
