using Fernhollow.Game.Premium.Shop.Entries;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Core.Player;

/// <summary>A feature that keeps some kinds of reward or need, or a style of offer. Every implementation is found.</summary>
/// <remarks>It claims once and outlives every reload, so its handlers reach managers and sub-modules only when they run.</remarks>
public interface IOwner
{
    void Claim(Owners owners);
}

/// <summary>Who shows and books which kind of reward, answers which kind of need and draws which style of offer. Each has one owner.</summary>
public sealed class Owners
{
    private readonly Dictionary<RewardType, RewardBook> _rewards = [];
    private readonly Dictionary<AccountUpgrades, (Func<Sprite?>? Picture, Action<int> Book)> _upgrades = [];
    private readonly Dictionary<ShopStyle, Func<OfferEntry>> _offers = [];
    private readonly Dictionary<NeededType, (NeedLook Look, Func<NeedItem, long> Held, Action<NeedItem>? Take)> _needs = [];

    private Owners()
    {
        Reward(
            RewardType.AccountUpgrades,
            new(PictureOfUpgrade) { IsNamedByText = true },
            reward => Book(KindOf(reward).GetValueOrDefault(), reward.Amount));
        Discovery.All<IOwner>().ForEach(owner => owner.Claim(this));
    }

    public static Owners All { get; } = new();

    /// <summary>The kinds that no feature has claimed, one sentence each.</summary>
    public IEnumerable<string> Forgotten =>
    [
        .. Unclaimed(_rewards, "reward"),
        .. Unclaimed(_upgrades, "upgrade"),
        .. Unclaimed(_needs, "need"),
    ];

    /// <param name="credit">Books the goods in the answer to a purchase, where that differs.</param>
    public void Reward(RewardType kind, RewardLook look, Action<RewardItem> book, Action<RewardItem>? credit = null) =>
        _rewards.Add(kind, new(look, book, credit ?? book));

    /// <summary>Claims a kind that is never booked as a reward, because its feature learns of it by itself.</summary>
    public void Reward(RewardType kind, RewardLook look) => _rewards.Add(kind, new(look, Book: null, Credit: null));

    /// <param name="picture">Absent for an upgrade that is only sold on a screen of its own.</param>
    public void Upgrade(AccountUpgrades kind, Func<Sprite?>? picture, Action<int> book) => _upgrades.Add(kind, (picture, book));

    /// <param name="held">The player's amount, level or best score.</param>
    /// <param name="take">Absent for a mere condition, which costs nothing.</param>
    public void Need(NeededType kind, NeedLook look, Func<NeedItem, long> held, Action<NeedItem>? take = null) =>
        _needs.Add(kind, (look, held, take));

    /// <summary>Claims a style of the shop, whose offers then have an entry of their own.</summary>
    public void Offers(ShopStyle style, Func<OfferEntry> entry) => _offers.Add(style, entry);

    /// <summary>Makes the entries of a style; null if nobody has claimed it.</summary>
    public Func<OfferEntry>? EntryOf(ShopStyle style) => _offers.GetValueOrDefault(style);

    public RewardLook LookOf(RewardType kind) => _rewards.GetValueOrDefault(kind)?.Look ?? RewardLook.None;

    public NeedLook LookOf(NeededType kind) => _needs.GetValueOrDefault(kind).Look ?? NeedLook.None;

    public long Held(NeedItem need) => _needs.GetValueOrDefault(need.Type).Held?.Invoke(need) ?? 0;

    internal void Book(RewardItem reward) => Run(_rewards.GetValueOrDefault(reward.Type)?.Book, reward, reward.Type);

    internal void Credit(RewardItem reward) => Run(_rewards.GetValueOrDefault(reward.Type)?.Credit, reward, reward.Type);

    internal void Book(AccountUpgrades kind, int amount) => Run(_upgrades.GetValueOrDefault(kind).Book, amount, kind);

    /// <returns>False if the need costs nothing.</returns>
    internal bool Take(NeedItem need)
    {
        var take = _needs.GetValueOrDefault(need.Type).Take;
        take?.Invoke(need);
        return take is not null;
    }

    private static void Run<T>(Action<T>? owner, T reward, Enum kind)
    {
        if (owner is null)
        {
            Log.Error($"Reward {kind} not found");
            return;
        }

        owner(reward);
    }

    private static IEnumerable<string> Unclaimed<TKind, TClaim>(Dictionary<TKind, TClaim> claims, string noun)
        where TKind : struct, Enum =>
        Enum.GetValues<TKind>().Where(kind => !claims.ContainsKey(kind))
            .Select(kind => $"Nobody in the game owns the {noun} {kind}: an {nameof(IOwner)} of its feature must claim it.");

    private static AccountUpgrades? KindOf(RewardItem reward) =>
        Enum.TryParse<AccountUpgrades>(reward.OfferId ?? $"{reward.Id}", ignoreCase: true, out var kind) ? kind : null;

    private Sprite? PictureOfUpgrade(RewardItem reward)
    {
        if (KindOf(reward) is { } kind && _upgrades.GetValueOrDefault(kind).Picture is { } picture)
        {
            return picture();
        }

        Log.Warning($"No Graphic for AccountUpgrade Id: {reward.OfferId ?? $"{reward.Id}"}");
        return SpriteService.DefaultSprite;
    }

    private sealed record RewardBook(RewardLook Look, Action<RewardItem>? Book, Action<RewardItem>? Credit);
}
