using Fernhollow.Model.Core;

namespace Fernhollow.Game.Ui.Rewards;

/// <summary>One reward, as it is shown and booked.</summary>
// TODO(interface): the other constructors, the builder and the decoration variant.
public class RewardData(RewardType rewardType, int id, int amount, Sprite? sprite, bool showInRewards = true)
{
    public RewardType RewardType { get; } = rewardType;
    public int RewardId { get; } = id;
    public int RewardAmount { get; } = amount;
    public Sprite? RewardSprite { get; } = sprite;
    public bool ShowInRewards { get; } = showInRewards;
}
