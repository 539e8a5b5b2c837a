/*
 * Turns configuration rows into RewardData and NeededData records through extension members.
 * Levels, custom rewards and quests build a new list at each call, so a caller may change its list
 * freely. A wheel prize is instead built once and kept in a weak table.
 */
using System.Runtime.CompilerServices;
using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Game.Ui.Rewards;

/// <summary>What the configuration's rows give and ask for, as records with pictures.</summary>
public static class ConfigRewards
{
    /// <summary>
    /// Keyed by the row object itself, not by equal contents, and an entry does not keep its row
    /// alive. A null result is kept too, so such a row is not tried again.
    /// </summary>
    private static readonly ConditionalWeakTable<DataWheelOfFortuneItem, RewardData?> WheelRewards = [];

    extension(DataWheelOfFortuneItem prize)
    {
        /// <summary>Built on first use and then shared by every screen that shows the prize.</summary>
        public RewardData? RewardData =>
            WheelRewards.GetValue(prize, row => Rewards.RewardData.GetRewardData(row.ItemType, row.ItemId, row.ItemAmount));
    }

    extension(DataLevel level)
    {
        public List<RewardData> GetRewardData() => level.Rewards(ConfigManager.Config).ConvertAll(RewardData.Of);
    }

    extension(DataCustomReward reward)
    {
        public List<RewardData> GetRewardData() => reward.Rewards().ConvertAll(RewardData.Of);
    }

    extension(DataQuestBase quest)
    {
        public List<RewardData> GetRewardData() => quest.Rewards(ConfigManager.Config).ConvertAll(RewardData.Of);

        public List<NeededData> GetNeededData() => quest.Needs().ConvertAll(NeededData.Of);
    }

    extension(DataSpecialQuests quest)
    {
        public List<RewardData> GetRewardData() => quest.Rewards().ConvertAll(RewardData.Of);

        public List<NeededData> GetNeededData() => quest.Needs().ConvertAll(NeededData.Of);
    }
}
