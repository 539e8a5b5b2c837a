/*
 * Gives a daily quest its text key prefix and its reward list, which takes the base's common goods
 * and appends experience, unlocked features, decoration parts and the offer.
 */
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Model.Quests.Config;

/// <summary>A quest that can be drawn for a day.</summary>
public sealed class DataDailyQuest : DataQuestBase
{
    protected override string KeyPrefix => "DailyQuest";

    public override List<RewardItem> Rewards(FernConfigData config) => Goods(config)
        .WithExperience(RewardXP)
        .WithFeatures(config.GetUnlockedFeaturesByQuest(Id))
        .WithDecorationParts(RewardDecorationPartType, RewardDecorationPartId, RewardDecorationPartAmount)
        .WithOffer(RewardOffer);
}
