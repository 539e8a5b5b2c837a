/*
 * Leads the player from a finished contest or quest to its reward. For contests,
 * CheckForContestRewards loads the overview, and only its callback, CheckForRewardSpace, can judge
 * what was reached and open the popup. For quests, OpenQuestRewardPopup holds the chest back and
 * then queues it with the other celebrations.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Guild.Home;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Guild.Quests;
using Fernhollow.Game.Quests.Levels;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;
using Fernhollow.Model.Guild.Config;

namespace Fernhollow.Game.Guild;

// Offers what quests and contests have earned.
public sealed partial class GuildManager
{
    /// <summary>Whether the last contest's reward waits to be collected. Once the next one runs, it comes as a message.</summary>
    public static bool HasContestReward => Guilds is { Guild: not null, ContestRewardsAvailable: true } && GetCurrentGuildContest() is null;

    /// <summary>Offers the reward of the last contest, if one waits.</summary>
    public static void CheckForContestRewards()
    {
        // The id has to come from the last contest, because HasContestReward is true only while
        // none is running.
        if (HasContestReward && ConfigManager.Config.GetLastGuildContest(FernDateTime.UtcNow) is { } contest)
        {
            Guilds.LoadGuildContestOverview(contest.Id, () => CheckForRewardSpace(contest.Id));
        }
    }

    private static void CheckForRewardSpace(int contestId)
    {
        // Stops when no rewards were loaded, when they are already collected, or when the points
        // reached no tier.
        if (Guilds.GuildContest?.Rewards is not { Collected: false } due || due.Reached() is not { } tier)
        {
            return;
        }

        var rewards = tier.Reward.Rewards().ConvertAll(RewardData.Of);
        // Room in the storage decides both the texts and the button. Without room the button leads
        // to the storage and collects nothing, so the reward still waits for a later visit.
        var fits = PlayerManager.Instance.CanCollectRewards(rewards);
        GameManager.OpenPopup<UIRewardPopup>(new RewardPopupData
        {
            HeaderText = "guildcontest_reward_header".Translate(),
            DescriptionText = (fits ? "guildcontest_reward_description" : "not_enough_storage").Translate(),
            ButtonText = (fits ? "wheeloffortune_acceptitem" : "ok").Translate(),
            RewardData = rewards,
            ButtonMethod = fits ? GuildViews.AsMember(() => Guilds.CollectGuildContestRewards(contestId)) : OpenStorage,
        });
    }

    private static void OpenStorage()
    {
        GameManager.OpenPopup<UIProductSelection>(
            new ProductSelectionPopupData { ContentType = ContentType.OneLine, SelectionType = ProductSelectionType.Product });
        GameManager.PopUpModule.GetPopupOfType<UIGuildOverview>()?.OnClickClose();
    }

    // The chest waits until the gift that earned it has been shown.
    private void OpenQuestRewardPopup(GuildRewardPopupData reward)
    {
        // Two waits follow each other: first for the donation popup to go, then for a turn in
        // Celebrations, which learns from isOver when the chest has been closed.
        var screens = GameManager.PopUpModule;
        After(Wait.Until(() => !screens.IsPopupActive<UIGuildQuestDonation>()), () => Celebrations.Instance.Add(
            _ => GameManager.OpenPopup<UIGuildRewards>(reward), isOver: () => !screens.IsPopupActive<UIGuildRewards>()));
    }
}
