/*
 * Hands an Owners collection the player's own kinds of reward, upgrade and need, each with how it
 * looks and how it is booked or counted. Claim runs through rewards, unlocks, needs and one
 * upgrade, and passes delegates instead of booking anything itself. A reward gets a look and a
 * booking action; a need gets a look, a function that returns what the player holds and, for
 * currency, an action that takes it away. The delegates reach the user, the account module and the
 * config through static properties, so they work on what is current when they run.
 */
using Fernhollow.Game.Core.Backend.SubModules;
using Fernhollow.Game.Quests.Widgets;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Core.Player;

/// <summary>The kinds of reward and need that belong to the player rather than to a feature.</summary>
internal sealed class UserGoods : IOwner
{
    /// <summary>
    /// Read anew at each access, so a delegate handed over by Claim sees the user of the moment it
    /// runs, not the one at the time of claiming.
    /// </summary>
    private static User User => GameManager.User;

    private static SubModule_Player Account => GameManager.SaveModule.SubModulePlayer;

    private static FernConfigData Config => ConfigManager.Config;

    public void Claim(Owners owners)
    {
        ClaimRewards(owners);
        ClaimUnlocks(owners);
        ClaimNeeds(owners);
        owners.Upgrade(AccountUpgrades.UsernameChanges, picture: null, amount => User.Upgrade(AccountUpgrades.UsernameChanges, amount));
    }

    /// <summary>
    /// Id and amount come from the reward itself: a Currency reward with id 3 and amount 50 ends in
    /// AddCurrency(3, 50) and takes its hint from the key RewardEntry_Tooltip_Currency_3.
    /// </summary>
    private static void ClaimRewards(Owners owners)
    {
        owners.Reward(
            RewardType.Currency,
            new(reward => Config.Currencies[reward.Id].CurrencySprite) { Hint = id => $"RewardEntry_Tooltip_Currency_{id}".Translate() },
            reward => Account.AddCurrency(reward.Id, reward.Amount));
        // The id plays no part in the booking or the picture. AddXp is called without particles,
        // so below the last level the display is refreshed at once instead of when an icon lands.
        owners.Reward(
            RewardType.Xp,
            new(_ => SpriteService.IconOf(CurrencyIds.Experience)) { OnlyId = CurrencyIds.Experience },
            reward => PlayerManager.Instance.AddXp(reward.Amount));
        // AddAvatar takes the id alone, which is why the amount is fixed at 1 and a word stands in
        // place of the number.
        owners.Reward(
            RewardType.Avatar,
            new(reward => Config.Avatars[reward.Id].AvatarSprite)
            {
                OnlyAmount = 1,
                Amount = _ => "Reward_Portrait".Translate(),
                Hint = _ => "RewardEntry_Tooltip_Avatar".Translate(),
                NewsKey = "Reward_NewAvatar",
                Frame = RewardFrame.Portrait,
            },
            reward => Account.AddAvatar(reward.Id));

        // The server alone keeps these.
        owners.Reward(
            RewardType.Trophy,
            new(reward => Config.PlayerTrophies[reward.Id].IconSprite)
            {
                Amount = RewardLook.Single,
                Hint = _ => "RewardEntry_Tooltip_Trophy".Translate(),
                NewsKey = "Reward_NewTrophy",
            },
            _ => { });
        // Claimed with neither a look nor a booking, so receiving it changes nothing in the local
        // user.
        owners.Reward(RewardType.GuildMemberCurrencies, RewardLook.None, _ => { });
    }

    /// <summary>
    /// Both kinds here are owned or not: the booking uses the id and ignores the amount.
    /// </summary>
    private static void ClaimUnlocks(Owners owners)
    {
        // The id is cast to FeatureType and the enum's name becomes part of the translation keys,
        // so renaming a member also changes the texts that are looked up. Picture and IsForShow
        // need a config entry and throw without one.
        owners.Reward(
            RewardType.FeatureUnlock,
            new(reward => UnlockOf(reward).IconSprite)
            {
                OnlyAmount = 0,
                Amount = RewardLook.Single,
                Name = id => $"{(FeatureType)id}".Translate(),
                Hint = id => $"RewardEntry_Tooltip_FeatureUnlock_{(FeatureType)id}".Translate(),
                NewsKey = "Reward_NewBuilding",
                IsUnlock = true,
                IsForShow = reward => UnlockOf(reward).ShowInRewards,
            },
            reward => FeatureManager.Instance.AddFeatureUnlock((FeatureType)reward.Id));
        // Searches the biomes by their Id rather than by dictionary key. If several share an Id,
        // the last one gives the icon; with no match or no icon the default sprite is used.
        owners.Reward(
            RewardType.Biome,
            new(reward => Config.Biomes.Values.LastOrDefault(biome => biome.Id == reward.Id)?.ProductIcon ?? SpriteService.DefaultSprite)
            {
                OnlyAmount = 1,
            },
            reward => User.UnlockedBiomes.Add(reward.Id));
    }

    private static void ClaimNeeds(Owners owners)
    {
        // Of the needs claimed here, this one alone can be paid: the last delegate removes the
        // needed amount from the account.
        owners.Need(
            NeededType.Currency,
            new("Quest_TargetCurrency", need => Config.Currencies[need.Id].CurrencySprite)
            {
                Name = id => $"CurrencyName_{id}".Translate(),
                Way = need => QuestShortcuts.ToCurrency(need.Id),
                Goal = NeedLook.PicturedGoal,
            },
            need => User.Held(need),
            need => Account.RemoveCurrency(need.Id, need.Amount));
        // Held is 1 or 0, so an unlocked feature counts as one piece. A feature without a config
        // entry gets the lock picture here, where a reward would throw in UnlockOf.
        owners.Need(
            NeededType.FeatureUnlock,
            new("Quest_TargetFeature", need => Config.GetDataFeatureUnlock((FeatureType)need.Id)?.IconSprite ?? KitArt.Lock)
            {
                Name = id => $"{(FeatureType)id}".Translate(),
                Goal = (need, _) => $"{(FeatureType)need.Id}".Translate(),
            },
            need => FeatureManager.IsUnlocked((FeatureType)need.Id) ? 1 : 0);

        // Each quest counts its own.
        owners.Need(
            NeededType.Customer,
            new("Quest_TargetCustomer", _ => Art.Get("MainElementsAtlas/icon_customer"))
            {
                Name = _ => "Quest_CustomersServed".Translate(),
                Way = _ => QuestShortcuts.ToGarden,
                Goal = (need, held) => $"{held} / {need.Amount}",
            },
            _ => 0);

        // Only favours ask for these, in words of their own.
        owners.Need(NeededType.Level, new("", _ => SpriteService.IconOf(CurrencyIds.Experience)), need => User.Held(need));
        // The need's id is a product id, which is how the product's icon is found.
        owners.Need(NeededType.PremiumPlantLicense, new("", need => Config.Products[need.Id].ProductIcon), need => User.Held(need));
    }

    /// <summary>
    /// Stops with the feature's name in the message when the config has no entry, rather than
    /// letting a null reach IconSprite or ShowInRewards.
    /// </summary>
    private static DataFeatureUnlock UnlockOf(RewardItem reward) => Config.GetDataFeatureUnlock((FeatureType)reward.Id)
        ?? throw new KeyNotFoundException($"Nothing unlocks the feature {(FeatureType)reward.Id}.");
}
