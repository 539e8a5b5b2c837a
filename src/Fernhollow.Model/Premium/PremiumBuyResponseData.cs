using System.Globalization;
using Fernhollow.Model.Core;
using Fernhollow.Model.Park;
using Newtonsoft.Json;

namespace Fernhollow.Model.Premium;

/// <summary>What one purchase, gift or booster granted; a member is absent if there was nothing of its kind.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public class PremiumBuyResponseData
{
    /// <summary>Their owners load these anew.</summary>
    private static readonly RewardType[] NotCredited =
    [
        RewardType.Trophy, RewardType.GuildMemberCurrencies, RewardType.SpecialPasses, RewardType.Dirigent, RewardType.ParkRanger,
        RewardType.SpecialDwarfTrio, RewardType.Pickaxe,
    ];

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

    /// <summary>Everything granted that is shown, in that order.</summary>
    public IEnumerable<OfferGood> Goods() => All().Where(good => good.Kind is not RewardType.Pickaxe);

    /// <summary>What the server books for this answer.</summary>
    public IEnumerable<RewardItem> Rewards() => All().Select(Booked);

    /// <summary>What the client credits of it, in that order.</summary>
    public IEnumerable<RewardItem> Credits() => CreditOrder.Union(GoodsKind.All.Select(kind => kind.Reward)).Except(NotCredited)
        .SelectMany(kind => All().Where(good => good.Kind == kind)).Select(Booked);

    // A licence comes with one plant.
    private static RewardItem Booked(OfferGood good) =>
        (good.Kind is RewardType.PremiumProduct ? good with { Amount = 1 } : good).ToReward();

    private IEnumerable<OfferGood> All() => GoodsKind.All.SelectMany(kind => kind.In(this));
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
