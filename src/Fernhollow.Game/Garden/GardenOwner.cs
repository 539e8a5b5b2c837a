/*
 * Ties the garden's reward and need types to the sub-modules that carry them out. Claim registers
 * a handler with Owners for each type: rewards add products, gardens or protections, while a need
 * brings a pair, one to count what the user holds and one to take it away. The class keeps no
 * state of its own.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Trade.Store;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Garden;

/// <summary>Products, drops, gardens and protections as rewards and needs.</summary>
internal sealed class GardenOwner : IOwner
{
    public void Claim(Owners owners)
    {
        owners.Reward(RewardType.Product, AddProduct);

        owners.Reward(RewardType.ProductUnlock, reward =>
        {
            SubModule_Shop.Instance.GetAvailable();
            AddProduct(reward);
        });
        owners.Reward(RewardType.Garden, reward => SubModule_Garden.Instance.AddGarden(reward.RewardId));
        owners.Reward(RewardType.GardenEvent, AddProtection);
        owners.Reward(RewardType.WeedProtection, AddProtection);
        owners.Reward(RewardType.AphidProtection, AddProtection);
        owners.Need(NeededType.Product, Held, need => SubModule_Product.Instance.RemoveProductAmount(need.Id, need.Amount));
        owners.Need(NeededType.Drops, Held, TakeDrops);
    }

    private static long Held(NeedItem need) => GameManager.User.Held(need);

    private static void AddProduct(RewardData reward) =>
        SubModule_Product.Instance.AddProductAmount(reward.RewardId, reward.RewardAmount);

    /// <summary>
    /// The reward's amount counts days here, not pieces: an amount of 3 protects for 72 hours. The
    /// numeric id is passed on as text, since protections are known by a string id.
    /// </summary>
    private static void AddProtection(RewardData reward) =>
        SubModule_Garden.Instance.AddProtection($"{reward.RewardId}", TimeSpan.FromDays(reward.RewardAmount));

    private static void TakeDrops(NeedItem need)
    {
        // A need without a drop type removes nothing and raises no error.
        if (need.DropType is { } dropType)
        {
            SubModule_Product.Instance.RemoveDropAmount(need.Id, need.Amount, dropType);
        }
    }
}
