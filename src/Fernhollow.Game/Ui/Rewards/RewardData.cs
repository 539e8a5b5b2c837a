using Fernhollow.Model.Core;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Ui.Rewards;

/// <summary>One reward, as it is shown and booked.</summary>
public partial class RewardData(RewardType rewardType, int id, int amount, Sprite? sprite, bool showInRewards = true)
{
    /// <summary>Finds the picture itself, for currencies, seeds, gardens, trophies, avatars and garden events.</summary>
    public RewardData(RewardType rewardType, int id, int amount, bool showInRewards = true)
        : this(rewardType, id, amount, GetSprite(rewardType, id), showInRewards) { }

    public RewardData(RewardType rewardType, string id, Sprite? sprite, bool showInRewards = true)
        : this(rewardType, id, 0, sprite, showInRewards) { }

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
}

/// <summary>Parts of a park decoration, whose id counts within its group.</summary>
public sealed class DecorationRewardData(RewardType rewardType, int id, int amount, Sprite? sprite, ParkDecorationType type)
    : RewardData(rewardType, id, amount, sprite)
{
    public ParkDecorationType DecorationType { get; } = type;
}
