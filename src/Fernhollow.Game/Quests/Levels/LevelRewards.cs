/*
 * Joins the rewards of a level step that are flagged for display with the donation announcements
 * for one level above it.
 */
using Fernhollow.Game.Community.Donations;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Quests.Levels;

/// <summary>What a level is shown to bring.</summary>
internal static class LevelRewards
{
    public static List<RewardData> ShownRewards(this DataLevel step) =>
        [.. step.GetRewardData().Where(reward => reward.ShowInRewards), .. DonationManager.Announcements(step.Level + 1)];
}
