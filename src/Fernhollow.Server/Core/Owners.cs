using Fernhollow.Model.Premium;

namespace Fernhollow.Server.Core;

/// <summary>A feature that keeps some kinds of reward or need, or sells a category of the shop. Every implementation is found.</summary>
internal interface IOwner
{
    void Claim(Owners owners);
}

/// <summary>Who books which kind of reward, answers which kind of need and sells which category. Each has at most one owner.</summary>
internal sealed class Owners
{
    private readonly Dictionary<RewardType, (Action<Player, RewardItem> Book, Func<FernConfigData, IEnumerable<int>>? Ids)> _rewards = [];
    private readonly Dictionary<AccountUpgrades, Action<Player, int>> _upgrades = [];
    private readonly Dictionary<NeededType, (Func<Player, NeedItem, long> Held, Action<Player, NeedItem>? Take)> _needs = [];
    private readonly Dictionary<ShopCategory, Action<Player, PremiumBuyData>?> _categories = [];

    private Owners()
    {
        Reward(RewardType.AccountUpgrades, (player, reward) => _upgrades[(AccountUpgrades)reward.Id](player, reward.Amount));
        Discovery.All<IOwner>().ForEach(owner => owner.Claim(this));
    }

    public static Owners All { get; } = new();

    /// <summary>Claims a kind of reward, which the shop may then sell too.</summary>
    /// <param name="ids">The things of this kind that exist; data that gives another is refused.</param>
    public void Reward(RewardType kind, Action<Player, RewardItem> book, Func<FernConfigData, IEnumerable<int>>? ids = null) =>
        _rewards.Add(kind, (book, ids));

    public void Upgrade(AccountUpgrades kind, Action<Player, int> book) => _upgrades.Add(kind, book);

    /// <param name="held">The player's amount, level or best score.</param>
    /// <param name="take">Absent for a mere condition, which costs nothing.</param>
    public void Need(NeededType kind, Func<Player, NeedItem, long> held, Action<Player, NeedItem>? take = null) =>
        _needs.Add(kind, (held, take));

    /// <summary>Puts a category on sale for the game's currencies.</summary>
    /// <param name="bought">Runs between paying and the goods, and may refuse.</param>
    public void Category(ShopCategory category, Action<Player, PremiumBuyData>? bought = null) => _categories.Add(category, bought);

    /// <summary>Why the reward could not be booked, or null.</summary>
    public string? FaultOf(RewardItem reward, FernConfigData config) => reward.Parts().Select(part => part switch
    {
        { Type: RewardType.AccountUpgrades } when !_upgrades.ContainsKey((AccountUpgrades)part.Id) => Orphan("upgrade", (AccountUpgrades)part.Id),
        _ when !_rewards.ContainsKey(part.Type) => Orphan("reward", part.Type),
        _ when _rewards[part.Type].Ids?.Invoke(config).Contains(part.Id) == false => $"there is no {part.Type} {part.Id} to give",
        _ => null,
    }).FirstOrDefault(fault => fault is not null);

    /// <summary>Why the need could never be met, or null.</summary>
    public string? FaultOf(NeedItem need) => _needs.ContainsKey(need.Type) ? null : Orphan("need", need.Type);

    /// <summary>Why nobody could buy the offer for one of the game's currencies, or null.</summary>
    public string? FaultOf(PremiumOffer offer) => Sells(offer) ? null : Orphan("shop category", (ShopCategory)offer.Category);

    public bool Sells(PremiumOffer offer) => _categories.ContainsKey((ShopCategory)offer.Category);

    public void Book(Player player, RewardItem reward) => Claimed(_rewards, reward.Type, "reward").Book(player, reward);

    public long Held(Player player, NeedItem need) => Claimed(_needs, need.Type, "need").Held(player, need);

    public void Take(Player player, NeedItem need) => Claimed(_needs, need.Type, "need").Take?.Invoke(player, need);

    public void Bought(Player player, PremiumOffer offer, PremiumBuyData request) =>
        Claimed(_categories, (ShopCategory)offer.Category, "shop category")?.Invoke(player, request);

    private static TClaim Claimed<TKind, TClaim>(Dictionary<TKind, TClaim> claims, TKind kind, string noun)
        where TKind : struct, Enum =>
        claims.TryGetValue(kind, out var claim) ? claim : throw new InvalidOperationException(Orphan(noun, kind));

    private static string Orphan(string noun, Enum kind) =>
        $"nobody on the server owns the {noun} {kind}: an {nameof(IOwner)} of its feature must claim it";
}
