/*
 * Registers with the given Owners how the shop's rewards look and what granting them does, along
 * with one account upgrade and a factory of entries for each of six shop styles. Claim only hands
 * over delegates, so the pictures are looked up and the private handlers run when those delegates
 * are called later. The handlers change the current user directly or go through the inventory and
 * payment singletons.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Premium.Inventory;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Premium.Shop.Entries;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium;

/// <summary>The rewards that are the shop's own goods.</summary>
internal sealed class ShopGoods : IOwner
{
    private static User User => GameManager.User;

    public void Claim(Owners owners)
    {
        owners.Reward(
            RewardType.Offer,
            new(offer => SubModule_Premium.Instance.KnownOffer($"{offer.OfferId}").IconSprite)
            {
                IsNamedByText = true,
                OnlyAmount = 0,
                Amount = _ => "1",
                Hint = _ => "RewardEntryTooltip_Offer".Translate(),
                NewsKey = "Reward_NewOffer",
            },
            UseOffer);
        owners.Reward(
            RewardType.BoostField, new(_ => Art.Get("MainElementsAtlas/Superduenger")) { IsNamedByText = true }, AddBoostFields);
        // Two handlers go in here: the main one adds the plant and raises the purchase event,
        // while the one passed as credit changes the user's data alone.
        owners.Reward(
            RewardType.PremiumProduct,
            new(plant => ConfigManager.Config.Products[plant.Id].ProductIcon) { ShownAs = RewardType.Product },
            AddAndAnnouncePlant,
            credit: AddPlant);
        owners.Reward(
            RewardType.SpecialDwarfTrio,
            new(_ => Art.Get("SpecialDwarfs/icon_singzwerge_spezial")) { IsNamedByText = true },
            trio => Array.ForEach(trio.Parts(), Owners.All.Book));
        owners.Upgrade(
            AccountUpgrades.NoCustomerCooldown,
            () => Art.Get("MainElementsAtlas/Icon_Unendlich_Kunden"),
            minutes => PaymentManager.Instance.AddNoCustomerCooldown(minutes));

        owners.Offers(ShopStyle.Premium, () => new OfferEntryPayment());
        owners.Offers(ShopStyle.Special, () => new OfferEntrySpecial());
        owners.Offers(ShopStyle.Protection, () => new OfferEntryProtection());
        owners.Offers(ShopStyle.FreeBooster, () => new OfferEntryFreeBooster());
        owners.Offers(ShopStyle.PremiumPlants, () => new OfferEntryPremiumPlant());
        owners.Offers(ShopStyle.SuperPass, () => new OfferEntrySuperPass());

        // Whatever only an offer holds, and the coins that the piggy bank counts for itself.
        owners.Reward(RewardType.Special, RewardLook.None);
        owners.Reward(RewardType.SpecialPasses, RewardLook.None);
        owners.Reward(
            RewardType.PiggybankCoins, new(_ => ConfigManager.Config.Currencies[CurrencyIds.Premium].CurrencySprite));
    }

    /// <summary>
    /// The offer enters the inventory first because the next call uses up that same single item. A
    /// reward without an offer id does nothing.
    /// </summary>
    private static void UseOffer(RewardItem reward)
    {
        if (reward.OfferId is { } offerId)
        {
            SubModule_Inventory.Instance.AddInventoryItem(InventoryItemType.Offer, offerId, 1);
            SubModule_Inventory.Instance.Use(InventoryItemType.Offer, offerId, 1);
        }
    }

    private static void AddBoostFields(RewardItem reward)
    {
        User.BoostFields += reward.Amount;
        PaymentManager.Instance.RaiseBoostFieldsAdded();
    }

    private static void AddAndAnnouncePlant(RewardItem reward)
    {
        AddPlant(reward);
        PaymentManager.Instance.RaisePremiumPlantBought();
    }

    private static void AddPlant(RewardItem reward)
    {
        var id = reward.Id;
        // The check keeps a plant that is rewarded a second time from being licensed twice.
        if (!User.PlantLicense.Contains(id))
        {
            User.PlantLicense.Add(id);
        }

        // TryAdd leaves an existing entry as it is, so the lookup below cannot miss and the amount
        // goes on top of what the player already holds.
        User.Products.TryAdd(id, new Item());
        User.Products[id].Add(reward.Amount);
    }
}
