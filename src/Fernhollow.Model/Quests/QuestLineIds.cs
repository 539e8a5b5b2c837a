using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Model.Quests;

/// <summary>The quest lines that the rules know by number, and the tables of the special ones.</summary>
public static class QuestLineIds
{
    public const int MonsterQuestLineId = 6;
    public const int BiomeQuestLineId = 7;
    public const int HiddenQuestLineId = 8;
    public const int HoneyQuestLineId = 9;
    public const int SnailQuestLineId = 10;
    public const int SnailProductionQuestLineId = 12;
    public const int HerbQuestLineId = 19;

    /// <summary>The feature that owns a line. An animal's line is known by its record, not by its number.</summary>
    public static SpecialQuestType TypeOf(int questLine) => questLine switch
    {
        MonsterQuestLineId => SpecialQuestType.Monster,
        HoneyQuestLineId => SpecialQuestType.Honey,
        SnailQuestLineId => SpecialQuestType.Snail,
        SnailProductionQuestLineId => SpecialQuestType.SnailProduction,
        HerbQuestLineId => SpecialQuestType.Herb,
        _ => SpecialQuestType.None,
    };

    public static SpecialQuestType TypeOf(Quest line) => line is AnimalQuest ? SpecialQuestType.Animal : TypeOf(line.QuestLine);

    /// <summary>The one line of a feature; the animals have one each.</summary>
    public static int Of(SpecialQuestType questType) => questType switch
    {
        SpecialQuestType.Monster => MonsterQuestLineId,
        SpecialQuestType.Honey => HoneyQuestLineId,
        SpecialQuestType.Snail => SnailQuestLineId,
        SpecialQuestType.SnailProduction => SnailProductionQuestLineId,
        SpecialQuestType.Herb => HerbQuestLineId,
        _ => throw new ArgumentOutOfRangeException(nameof(questType), questType, null),
    };

    public static IEnumerable<DataSpecialQuests> SpecialQuests(this FernConfigData config, SpecialQuestType specialQuestType) =>
        specialQuestType switch
        {
            SpecialQuestType.Monster => config.MonsterQuests.Values,
            SpecialQuestType.Honey => config.BeeQuests.Values,
            SpecialQuestType.Snail => config.SnailQuests.Values,
            SpecialQuestType.SnailProduction => config.SnailProductionQuests.Values,
            SpecialQuestType.Animal => config.AnimalQuests.Values,
            SpecialQuestType.Herb => config.HerbQuests.Values,
            _ => throw new ArgumentOutOfRangeException(nameof(specialQuestType), specialQuestType, null),
        };
}
