/*
 * Tells Owners how the user record handles its kinds of reward, upgrade and need. Claim registers
 * a delegate for each kind, and the delegates work on whichever player they are handed, so nothing
 * is kept here. Most rewards pass through Wallet, Stock or Player, whose checks then apply.
 */
using Fernhollow.Model.Premium;
using Fernhollow.Server.Garden;
using Fernhollow.Server.Quests;

namespace Fernhollow.Server.Core;

/// <summary>The kinds of reward and need that the user record keeps.</summary>
internal sealed class UserOwner : IOwner
{
    public void Claim(Owners owners)
    {
        owners.Reward(RewardType.Currency, AddCurrency, config => config.Currencies.Keys);
        owners.Reward(RewardType.Product, AddProduct, config => config.Products.Keys);
        // Shares the product's handler because Stock.Add also unlocks the entry, even when the
        // amount is 0.
        owners.Reward(RewardType.ProductUnlock, AddProduct, config => config.Products.Keys);
        owners.Reward(RewardType.PremiumProduct, AddLicence, config => config.Products.Keys.Where(id => config.Products[id].IsPremium));
        // May complete a level, which calls Player.Grant again for that level's own rewards.
        owners.Reward(RewardType.Xp, (player, reward) => player.AddExperience(reward.Amount));
        owners.Reward(RewardType.Avatar, AddAvatar, config => config.Avatars.Keys);
        owners.Reward(RewardType.Biome, (player, reward) => AddOnce(player.User.UnlockedBiomes, reward.Id), config => config.Biomes.Keys);
        owners.Reward(RewardType.BoostField, (player, reward) => player.User.BoostFields += reward.Amount);

        // It only announces what follows from the level or the quest that gives it.
        owners.Reward(RewardType.FeatureUnlock, (_, _) => { });

        foreach (var kind in AccountUpgradeBooking.InUserRecord)
        {
            owners.Upgrade(kind, (player, amount) => player.User.Upgrade(kind, amount));
        }

        owners.Need(NeededType.Product, Held, (player, need) => player.TakeSparingSeeds(need.Id, need.Amount));
        owners.Need(NeededType.Currency, Held, (player, need) => player.Wallet.Pay(need.Id, need.Amount));
        // A need that names no drop type takes from type 0.
        owners.Need(NeededType.Drops, Held, (player, need) => player.Stock.TakeDrops(need.Id, need.Amount, need.DropType ?? 0));
        // Level and licence needs have no taking step: they are measured, not spent.
        owners.Need(NeededType.Level, Held);
        owners.Need(NeededType.PremiumPlantLicense, Held);
        // Counts 1 or 0. HasEarned is stricter than MayUse, so being one batch of harvests away
        // doesn't count.
        owners.Need(NeededType.FeatureUnlock, (player, need) => player.HasEarned((FeatureType)need.Id) ? 1 : 0);

        // Each quest counts its own.
        owners.Need(NeededType.Customer, (_, _) => 0);
    }

    private static long Held(Player player, NeedItem need) => player.User.Held(need);

    private static void AddCurrency(Player player, RewardItem reward) => player.Wallet.Add(reward.Id, reward.Amount);

    private static void AddAvatar(Player player, RewardItem reward) => AddOnce(player.User.AvailableAvatars, reward.Id);

    private static void AddProduct(Player player, RewardItem reward) => player.Stock.Add(reward.Id, reward.Amount);

    /// <summary>
    /// A repeated reward leaves the licence list as it is but still adds its units: two rewards of
    /// 5 give one licence and 10 units.
    /// </summary>
    private static void AddLicence(Player player, RewardItem reward)
    {
        AddOnce(player.User.PlantLicense, reward.Id);
        AddProduct(player, reward);
    }

    /// <summary>
    /// Keeps the list free of duplicates, since a list, unlike a set, would store a repeated id
    /// twice.
    /// </summary>
    private static void AddOnce(List<int> ids, int id)
    {
        if (!ids.Contains(id))
        {
            ids.Add(id);
        }
    }
}
