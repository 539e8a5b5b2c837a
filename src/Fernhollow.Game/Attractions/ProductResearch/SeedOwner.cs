/*
 * Registers one handler for both seed reward types, so that loose seeds and upgrade cards alike
 * raise the seed count of the product in RewardId.
 */
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Attractions.ProductResearch;

/// <summary>Research seeds as rewards, loose or on cards.</summary>
internal sealed class SeedOwner : IOwner
{
    public void Claim(Owners owners)
    {
        owners.Reward(RewardType.Seeds, AddSeeds);
        owners.Reward(RewardType.UpgradeCards, AddSeeds);
    }

    private static void AddSeeds(RewardData reward) => SubModule_Research.Instance.AddSeeds(reward.RewardId, reward.RewardAmount);
}
