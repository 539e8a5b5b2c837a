using System.Globalization;
using Fernhollow.Model.Core;
using Fernhollow.Model.Park;
using Newtonsoft.Json;

namespace Fernhollow.Model.Premium;

/// <summary>What one purchase, gift or booster granted; a member is absent if there was nothing of its kind.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public class PremiumBuyResponseData
{
    private static readonly RewardType[] CreditOrder =
    [
        RewardType.Currency, RewardType.Garden, RewardType.GardenEvent, RewardType.Avatar, RewardType.Seeds, RewardType.UpgradeCards,
        RewardType.AccountUpgrades, RewardType.DecorationPart, RewardType.PremiumProduct, RewardType.ContestDecoration, RewardType.Dwarf,
        RewardType.Bee, RewardType.Snail, RewardType.BoostField, RewardType.Beekeeper,
    ];

    public Dictionary<string, int>? AccountUpgrades { get; set; }
    public Dictionary<int, int>? Avatars { get; set; }
    public Dictionary<int, int>? Bees { get; set; }
    public Dictionary<int, int>? Beekeeper { get; set; }
    public Dictionary<string, int>? BoostField { get; set; }
    public Dictionary<int, int>? Currencies { get; set; }
    public Dictionary<string, int>? ContestDecoration { get; set; }
    public Dictionary<int, int>? DecorationParts { get; set; }
    public Dictionary<string, int>? Dirigent { get; set; }
    public Dictionary<int, int>? Dwarfs { get; set; }
    public Dictionary<int, int>? GuildMemberCurrencies { get; set; }

    /// <summary>Days of protection, by the kind of blocker.</summary>
    public Dictionary<int, int>? GardenEvents { get; set; }

    public Dictionary<int, int>? Gardens { get; set; }
    public Dictionary<int, int>? HerbLicenses { get; set; }
    public Dictionary<string, int>? ParkRanger { get; set; }
    public Dictionary<int, int>? Pickaxe { get; set; }
    public Dictionary<int, int>? PlayerTrophies { get; set; }
    public Dictionary<int, int>? PremiumProducts { get; set; }
    public Dictionary<int, int>? Seeds { get; set; }
    public Dictionary<int, int>? Snails { get; set; }
    public Dictionary<string, int>? SpecialDwarfTrio { get; set; }
    public Dictionary<int, int>? SpecialPasses { get; set; }

    /// <summary>Research seeds by the rarity of their card, then by product.</summary>
    public Dictionary<int, Dictionary<int, int>>? UpgradeCards { get; set; }

    /// <summary>Everything granted, in the order in which it is shown.</summary>
    public IEnumerable<OfferGood> Goods() =>
    [
        .. Of(RewardType.AccountUpgrades, AccountUpgrades),
        .. Of(RewardType.Avatar, Avatars),
        .. Of(RewardType.Bee, Bees),
        .. Of(RewardType.BoostField, BoostField),
        .. Of(RewardType.Currency, Currencies),
        .. Of(RewardType.DecorationPart, DecorationParts),
        .. Of(RewardType.ContestDecoration, ContestDecoration),
        .. Of(RewardType.Dirigent, Dirigent),
        .. Of(RewardType.Dwarf, Dwarfs),
        .. Of(RewardType.GardenEvent, GardenEvents),
        .. Of(RewardType.Garden, Gardens),
        .. Of(RewardType.ParkRanger, ParkRanger),
        .. Of(RewardType.Trophy, PlayerTrophies),
        .. Of(RewardType.PremiumProduct, PremiumProducts),
        .. Of(RewardType.Seeds, Seeds),
        .. Of(RewardType.Snail, Snails),
        .. Of(RewardType.Beekeeper, Beekeeper),
        .. Of(RewardType.GuildMemberCurrencies, GuildMemberCurrencies),
        .. Of(RewardType.SpecialPasses, SpecialPasses),
        .. Of(RewardType.UpgradeCards, UpgradeCards?.Values.SelectMany(cards => cards)),
        .. Of(RewardType.SpecialDwarfTrio, SpecialDwarfTrio),
    ];

    /// <summary>What the server books for this answer.</summary>
    public IEnumerable<RewardItem> Rewards() => Goods().Concat(Of(RewardType.Pickaxe, Pickaxe)).Select(Booked);

    /// <summary>What the client credits of it, in that order; the owners of the other kinds load them anew.</summary>
    public IEnumerable<RewardItem> Credits() => CreditOrder.SelectMany(kind => Goods().Where(good => good.Kind == kind)).Select(Booked);

    // A licence comes with one plant.
    private static RewardItem Booked(OfferGood good) =>
        (good.Kind is RewardType.PremiumProduct ? good with { Amount = 1 } : good).ToReward();

    private static IEnumerable<OfferGood> Of<TKey>(RewardType kind, IEnumerable<KeyValuePair<TKey, int>>? amounts) =>
        amounts?.Select(pair => new OfferGood(kind, Convert.ToString(pair.Key, CultureInfo.InvariantCulture) ?? "", pair.Value)) ?? [];
}

/// <summary>One granted thing, with its id as offers spell it.</summary>
public readonly record struct OfferGood(RewardType Kind, string Entry, int Amount)
{
    /// <summary>Kinds that have only one thing in them may carry any text as their entry.</summary>
    public RewardItem ToReward() => new(
        Kind,
        Kind is RewardType.AccountUpgrades ? (int)Enum.Parse<AccountUpgrades>(Entry, ignoreCase: true)
        : int.TryParse(Entry, CultureInfo.InvariantCulture, out var id) ? id
        : 0,
        Amount)
    {
        DecorationType = Kind is RewardType.DecorationPart ? ParkDecorationType.decoration : ParkDecorationType.none,
    };
}
