/*
 * Extends the shared quest base with a place in a line, needs for drops and the rewards that daily
 * quests lack. Rewards and Needs both build on what the base returns. QuestRules follows
 * NextQuestId from quest to quest to learn the order of a line.
 */
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Model.Quests.Config;

/// <summary>A quest of a quest line.</summary>
public sealed class DataQuest : DataQuestBase
{
    public int QuestLine { get; init; }
    public int? NextQuestId { get; init; }
    /// <summary>
    /// Until this quest is finished, QuestRules reports LockedByQuest; null or Quest.None asks for
    /// nothing.
    /// </summary>
    public int? NeededQuest { get; init; }
    public int[] Drops { get; init; } = [];
    public int[] DropsAmount { get; init; } = [];
    public int[] DropTypes { get; init; } = [];
    public int[] RewardAvatars { get; init; } = [];
    public int? RewardGarden { get; init; }
    public int[] RewardTrophies { get; init; } = [];
    public int? RewardExtension { get; init; }
    public int? RewardBiome { get; init; }

    protected override string KeyPrefix => "Quest";

    /// <summary>
    /// Trophies whose id the configuration does not hold are filtered out of the list.
    /// </summary>
    public override List<RewardItem> Rewards(FernConfigData config) => Goods(config)
        .WithEach(RewardType.Avatar, RewardAvatars)
        .With(RewardType.Garden, RewardGarden, 1)
        .WithEach(RewardType.Trophy, RewardTrophies.Where(config.PlayerTrophies.ContainsKey))
        .WithExperience(RewardXP)
        .WithFeatures(config.GetUnlockedFeaturesByQuest(Id))
        .With(RewardType.ParkExtension, RewardExtension, 1)
        .WithDecorationParts(RewardDecorationPartType, RewardDecorationPartId, RewardDecorationPartAmount)
        .With(RewardType.Biome, RewardBiome, 1)
        .WithOffer(RewardOffer);

    public override List<NeedItem> Needs()
    {
        var needs = base.Needs();
        // One index reads all three arrays, so their lengths must agree; two drops with one amount
        // add no drop at all, and only the base's needs remain.
        if (Drops.Length == DropsAmount.Length && Drops.Length == DropTypes.Length)
        {
            needs.AddRange(Drops.Select((drop, i) => new NeedItem(NeededType.Drops, drop, DropsAmount[i]) { DropType = DropTypes[i] }));
        }

        return needs;
    }
}
