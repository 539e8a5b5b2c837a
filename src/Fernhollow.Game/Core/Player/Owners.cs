using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Core.Player;

/// <summary>A feature that keeps some kinds of reward or need. Every implementation is found.</summary>
/// <remarks>It claims once and outlives every reload, so its handlers reach managers and sub-modules only when they run.</remarks>
public interface IOwner
{
    void Claim(Owners owners);
}

/// <summary>Who books which kind of reward and answers which kind of need. Each has at most one owner.</summary>
public sealed class Owners
{
    private readonly Dictionary<RewardType, (Action<RewardData> Book, Action<RewardData> Credit)> _rewards = [];
    private readonly Dictionary<AccountUpgrades, Action<int>> _upgrades = [];
    private readonly Dictionary<NeededType, (Func<NeedItem, long> Held, Action<NeedItem>? Take)> _needs = [];

    private Owners()
    {
        Reward(RewardType.AccountUpgrades, reward => Book((AccountUpgrades)reward.RewardId, reward.RewardAmount));
        Discovery.All<IOwner>().ForEach(owner => owner.Claim(this));
    }

    public static Owners All { get; } = new();

    /// <param name="credit">Books the goods in the answer to a purchase, where that differs.</param>
    public void Reward(RewardType kind, Action<RewardData> book, Action<RewardData>? credit = null) =>
        _rewards.Add(kind, (book, credit ?? book));

    public void Upgrade(AccountUpgrades kind, Action<int> book) => _upgrades.Add(kind, book);

    /// <param name="held">The player's amount, level or best score.</param>
    /// <param name="take">Absent for a mere condition, which costs nothing.</param>
    public void Need(NeededType kind, Func<NeedItem, long> held, Action<NeedItem>? take = null) => _needs.Add(kind, (held, take));

    public bool Owns(RewardItem reward) => reward.Type is RewardType.AccountUpgrades
        ? _upgrades.ContainsKey((AccountUpgrades)reward.Id)
        : reward.Parts().All(part => _rewards.ContainsKey(part.Type));

    public bool Owns(NeededType kind) => _needs.ContainsKey(kind);

    public long Held(NeedItem need) => _needs.GetValueOrDefault(need.Type).Held?.Invoke(need) ?? 0;

    internal void Book(RewardData reward) => Run(_rewards.GetValueOrDefault(reward.RewardType).Book, reward, reward.RewardType);

    internal void Credit(RewardData reward) => Run(_rewards.GetValueOrDefault(reward.RewardType).Credit, reward, reward.RewardType);

    internal void Book(AccountUpgrades kind, int amount) => Run(_upgrades.GetValueOrDefault(kind), amount, kind);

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
}
