using Fernhollow.Model.Core;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Ui.Rewards;

/// <summary>One reward, as it is shown and booked.</summary>
public partial class RewardData(RewardType rewardType, int id, int amount, Sprite? sprite, bool showInRewards = true)
{
    public RewardData(RewardType rewardType, string id, int amount, Sprite? sprite, bool showInRewards = true)
        : this(rewardType, 0, amount, sprite, showInRewards) => OfferId = id;

    public RewardType RewardType { get; } = rewardType;

    /// <summary>0 for the kinds that are named by <see cref="OfferId"/>.</summary>
    public int RewardId { get; } = id;

    public int RewardAmount { get; } = amount;
    public Sprite? RewardSprite { get; } = sprite;
    public bool ShowInRewards { get; } = showInRewards;

    /// <summary>The id of the kinds that are named by a text: offers, account upgrades, special dwarfs.</summary>
    public string? OfferId { get; }

    /// <summary>What its owner books.</summary>
    public virtual RewardItem Item => new(RewardType, RewardId, RewardAmount) { OfferId = OfferId };
}

/// <summary>Parts of a park decoration, whose id counts within its group.</summary>
public sealed class DecorationRewardData(RewardType rewardType, int id, int amount, Sprite? sprite, ParkDecorationType type)
    : RewardData(rewardType, id, amount, sprite)
{
    public ParkDecorationType DecorationType { get; } = type;

    public override RewardItem Item => base.Item with { DecorationType = DecorationType };
}
