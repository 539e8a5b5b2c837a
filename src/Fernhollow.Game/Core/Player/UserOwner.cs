/*
 * Gives an Owners collection the bookings and counts for the player's own rewards and needs,
 * without any looks. Claim passes one delegate per kind, and each reads the current user or
 * account only when it runs. Most rewards go straight to the account, the user or a manager, while
 * a trio is split and its parts are sent through PlayerManager.AddRewards.
 */
using Fernhollow.Game.Core.Backend.SubModules;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Core.Player;

/// <summary>The kinds of reward and need that belong to the player rather than to a feature.</summary>
internal sealed class UserOwner : IOwner
{
    private static User User => GameManager.User;

    private static SubModule_Player Account => GameManager.SaveModule.SubModulePlayer;

    public void Claim(Owners owners)
    {
        owners.Reward(RewardType.Currency, reward => Account.AddCurrency(reward.RewardId, reward.RewardAmount));
        // Without position or particles AddXp flies no icon and refreshes the display directly.
        owners.Reward(RewardType.Xp, reward => PlayerManager.Instance.AddXp(reward.RewardAmount));
        owners.Reward(RewardType.Avatar, reward => Account.AddAvatar(reward.RewardId));
        owners.Reward(RewardType.FeatureUnlock, reward => FeatureManager.Instance.AddFeatureUnlock((FeatureType)reward.RewardId));
        owners.Reward(RewardType.Biome, reward => User.UnlockedBiomes.Add(reward.RewardId));
        owners.Reward(RewardType.SpecialDwarfTrio, AddTrio);

        // The server alone keeps these.
        owners.Reward(RewardType.Trophy, _ => { });
        // The empty action claims the kind but leaves the local user as it is.
        owners.Reward(RewardType.GuildMemberCurrencies, _ => { });

        owners.Upgrade(AccountUpgrades.UsernameChanges, amount => User.Upgrade(AccountUpgrades.UsernameChanges, amount));

        // The second delegate tells what is held, the third takes the amount away; the other needs
        // here have no third, so meeting them costs nothing.
        owners.Need(NeededType.Currency, need => User.Held(need), need => Account.RemoveCurrency(need.Id, need.Amount));
        owners.Need(NeededType.Level, need => User.Held(need));
        owners.Need(NeededType.PremiumPlantLicense, need => User.Held(need));
        // Turns a yes or no into a count: 1 when unlocked, otherwise 0.
        owners.Need(NeededType.FeatureUnlock, need => FeatureManager.IsUnlocked((FeatureType)need.Id) ? 1 : 0);

        // Each quest counts its own.
        owners.Need(NeededType.Customer, _ => 0);
    }

    /// <summary>
    /// Wraps the trio in a RewardItem because Parts, which splits it, is called on that type, then
    /// turns each part back into RewardData. AddRewards goes through them in the order in which
    /// Parts yields them.
    /// </summary>
    private static void AddTrio(RewardData trio) => PlayerManager.Instance.AddRewards(
        new RewardItem(trio.RewardType, trio.RewardId, trio.RewardAmount).Parts().Select(RewardData.Unseen));
}
