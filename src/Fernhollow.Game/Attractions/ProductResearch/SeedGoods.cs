/*
 * Tells the reward system how seed rewards look and what claiming them does; both reward types end
 * in AddSeeds, which raises the count in the product's research record.
 */
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Attractions.ProductResearch;

/// <summary>Research seeds as rewards, loose or on cards.</summary>
internal sealed class SeedGoods : IOwner
{
    public void Claim(Owners owners)
    {
        owners.Reward(
            RewardType.Seeds,
            new(reward => ConfigManager.Config.Products[reward.Id].ProductIcon)
            {
                Amount = RewardLook.Plain,
                Hint = _ => "RewardEntry_Tooltip_Seeds".Translate(),
                Frame = RewardFrame.SeedPacket,
            },
            AddSeeds);

        // Cards are shown as the seeds on them.
        owners.Reward(RewardType.UpgradeCards, RewardLook.None, AddSeeds);
    }

    /// <summary>
    /// The reward's id is a product id. The call throws if that product has no research record.
    /// </summary>
    private static void AddSeeds(RewardItem reward) => SubModule_Research.Instance.AddSeeds(reward.Id, reward.Amount);
}
