/*
 * Registers with the given Owners what granting the shop's rewards does to the player's account.
 * Claim passes on the private handlers, which run when a reward is granted and change the current
 * user, the inventory or the payment state.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Premium.Inventory;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium;

/// <summary>The rewards that are the shop's own goods.</summary>
internal sealed class ShopOwner : IOwner
{
    private static User User => GameManager.User;

    public void Claim(Owners owners)
    {
        owners.Reward(RewardType.Offer, UseOffer);
        owners.Reward(RewardType.BoostField, AddBoostFields);
        // The credit handler adds the plant without raising the purchase event.
        owners.Reward(RewardType.PremiumProduct, AddAndAnnouncePlant, credit: AddPlant);
        owners.Upgrade(AccountUpgrades.NoCustomerCooldown, minutes => PaymentManager.Instance.AddNoCustomerCooldown(minutes));
    }

    private static void UseOffer(RewardData reward)
    {
        // A reward without an offer id is passed over; otherwise the item must be added before it
        // can be used.
        if (reward.OfferId is { } offerId)
        {
            SubModule_Inventory.Instance.AddInventoryItem(InventoryItemType.Offer, offerId, 1);
            SubModule_Inventory.Instance.Use(InventoryItemType.Offer, offerId, 1);
        }
    }

    private static void AddBoostFields(RewardData reward)
    {
        User.BoostFields += reward.RewardAmount;
        PaymentManager.Instance.RaiseBoostFieldsAdded();
    }

    private static void AddAndAnnouncePlant(RewardData reward)
    {
        AddPlant(reward);
        PaymentManager.Instance.RaisePremiumPlantBought();
    }

    private static void AddPlant(RewardData reward)
    {
        var id = reward.RewardId;
        if (!User.PlantLicense.Contains(id))
        {
            User.PlantLicense.Add(id);
        }

        User.Products.TryAdd(id, new Item());
        // A new plant is lifted to level 1 and a higher level is kept: 0 becomes 1, 3 stays 3.
        User.Products[id].Level = Math.Max(User.Products[id].Level, 1);
        User.Products[id].Amount += reward.RewardAmount;
    }
}
