/*
 * Holds the configuration rows for animals and their quests. A quest names its animal in Animal,
 * and AnimalQuests.LineOf takes the line from that animal's QuestLine, or 0 if the animal is
 * unknown.
 */
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Model.Attractions.Config;

/// <summary>An animal of the farm.</summary>
public sealed class DataAnimals
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    /// <summary>
    /// Key into OrderedStorage; the stock's own level then picks the entry whose Capacity counts as
    /// full.
    /// </summary>
    public int StorageToUse { get; init; }
    public uint TimeValue { get; init; }
    public uint ProductPrice { get; init; }
    public int[] ProductPool { get; init; } = [];
    public uint CooldownMinutes { get; init; }
    public int QuestLine { get; init; }
    public string Assetname { get; init; } = "";
}

/// <summary>A quest of an animal's line.</summary>
public sealed class DataAnimalQuests : DataSingleProductQuest
{
    public int Animal { get; init; }
    public int? NeededQuestId { get; init; }
    public int? NeededAnimalProductId { get; init; }
    public int? NeededAnimalProductAmount { get; init; }
    public int? RewardAnimal { get; init; }

    /// <summary>
    /// Base rewards come first; the animal's amount is fixed at 1 because the row has no column for
    /// it.
    /// </summary>
    public override List<RewardItem> Rewards() => [.. base.Rewards(), .. new RewardList().With(RewardType.Animal, RewardAnimal, 1)];

    public override List<NeedItem> Needs() =>
        [.. base.Needs(), .. new NeedList().With(NeededType.AnimalProduct, NeededAnimalProductId, NeededAnimalProductAmount)];
}
