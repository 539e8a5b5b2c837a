/*
 * Holds one row of the level table and builds from it the list of rewards for completing that
 * level. Optional columns are handed to RewardList as they are, nulls included.
 */
using Fernhollow.Model.Park;

namespace Fernhollow.Model.Core.Config;

/// <summary>The step from one level to the next: the experience it takes and the rewards of arriving.</summary>
public sealed class DataLevel
{
    /// <summary>
    /// The level being left: the row with 4 takes the product unlocks whose Level is 4, but the
    /// features of level 5, which is the level reached.
    /// </summary>
    public int Level { get; init; }
    public int NeededXp { get; init; }
    public int? SeedId { get; init; }
    public int? SeedAmount { get; init; }
    public int[] RewardAvatars { get; init; } = [];
    /// <summary>
    /// WithPairs receives this array together with RewardCurrenciesAmount, so edit the two
    /// together.
    /// </summary>
    public int[] RewardCurrencies { get; init; } = [];
    public int[] RewardCurrenciesAmount { get; init; } = [];
    public int? RewardExtension { get; init; }
    public ParkDecorationType RewardDecorationPartType { get; init; }
    public int? RewardDecorationPartId { get; init; }
    public int? RewardDecorationPartAmount { get; init; }

    /// <summary>What reaching <see cref="Level"/> + 1 gives, in display order.</summary>
    public List<RewardItem> Rewards(FernConfigData config) => new RewardList()
        .With(RewardType.Seeds, SeedId, SeedAmount)
        .WithProductUnlocks(config, unlock => unlock.Level == Level)
        .WithPairs(RewardType.Currency, RewardCurrencies, RewardCurrenciesAmount)
        .WithEach(RewardType.Avatar, RewardAvatars)
        .With(RewardType.ParkExtension, RewardExtension, 1)
        .WithDecorationParts(RewardDecorationPartType, RewardDecorationPartId, RewardDecorationPartAmount)
        .WithFeatures(config.GetUnlockedFeaturesByLevel(Level + 1));
}
