/*
 * Turns two lookups by id, for outfit and name, into the looks of rewards and needs, so that a
 * kind of helper has to state them only once.
 */
using Fernhollow.Game.Ui.Rewards;

namespace Fernhollow.Game.MonsterPlants.Helpers;

/// <summary>How dwarfs, bees or snails look as rewards and needs.</summary>
internal sealed record HelperLook(Func<int, Outfit> Outfit, Func<int, string> Name)
{
    public RewardLook AsReward(string hintKey) => new(reward => Outfit(reward.Id).Portrait)
    {
        Amount = RewardLook.Plain,
        Name = Name,
        Hint = _ => hintKey.Translate(),
    };

    public NeedLook AsNeed(string headingKey) => new(headingKey, need => Outfit(need.Id).Portrait) { Name = Name };
}
