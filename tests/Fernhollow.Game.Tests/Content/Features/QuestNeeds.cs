/*
 * Builds texts for levels, quest lines, quests and tutorial steps, and figures for the quest
 * givers.
 */
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Model.Quests;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Game.Tests.Content.Features;

/// <summary>Levels, quests, their givers and the lessons.</summary>
internal sealed class QuestNeeds : DataNeeds
{
    /// <summary>
    /// A step not listed here must have a QuestBubble_Tutorial text.
    /// </summary>
    private static readonly TutorialStep[] StepsWithoutLesson = [TutorialStep.PremiumShop];

    /// <summary>
    /// Only biomes unlocked by a quest need an entry text. Quests and daily quests are joined as
    /// DataQuestBase, which supplies both keys.
    /// </summary>
    protected override IEnumerable<string> Texts =>
    [
        .. Config.Biomes.Values.Where(biome => biome.UnlockedByQuestId is not null).Select(biome => $"BiomeHouse_Entry_{biome.Name}"),
        .. Config.Levels.Keys.Select(level => $"TitleLevel{level}"),
        .. Config.QuestLines.Keys.Select(DataQuestLine.NameKey),
        .. Config.Quests.Values.Concat<DataQuestBase>(Config.DailyQuests.Values)
            .SelectMany(quest => (string[])[quest.NameKey, quest.TextKey]),
        .. SpecialQuests.All.SelectMany(quests => quests.Rows(Config)).SelectMany(quest => (string[])[quest.NameKey, quest.TextKey]),
        .. Enum.GetValues<TutorialStep>().Except(StepsWithoutLesson).Select(step => $"QuestBubble_Tutorial_{step}"),
    ];

    /// <summary>
    /// Besides its own animation, each giver's rig must have talk and happy.
    /// </summary>
    protected override IEnumerable<Need> Figures =>
    [
        .. Config.NPCs.Values.SelectMany(row => FigureOf(row.File, row.SkinName, row.AnimationName, "talk", "happy")),
    ];
}
