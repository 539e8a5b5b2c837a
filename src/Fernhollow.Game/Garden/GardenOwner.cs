using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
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
            GameManager.SubModuleShop.GetAvailable();
            AddProduct(reward);
        });
        owners.Reward(RewardType.Garden, reward => GameManager.SubModuleGarden.AddGarden(reward.RewardId));
        owners.Reward(RewardType.GardenEvent, AddProtection);
        owners.Reward(RewardType.WeedProtection, AddProtection);
        owners.Reward(RewardType.AphidProtection, AddProtection);
        owners.Need(NeededType.Product, Held, need => GameManager.SubModuleProduct.RemoveProductAmount(need.Id, need.Amount));
        owners.Need(NeededType.Drops, Held, TakeDrops);
    }

    private static long Held(NeedItem need) => GameManager.User.Held(need);

    private static void AddProduct(RewardData reward) =>
        GameManager.SubModuleProduct.AddProductAmount(reward.RewardId, reward.RewardAmount);

    private static void AddProtection(RewardData reward) =>
        GameManager.SubModuleGarden.AddProtection($"{reward.RewardId}", TimeSpan.FromDays(reward.RewardAmount));

    private static void TakeDrops(NeedItem need)
    {
        if (need.DropType is { } dropType)
        {
            GameManager.SubModuleProduct.RemoveDropAmount(need.Id, need.Amount, dropType);
        }
    }
}
