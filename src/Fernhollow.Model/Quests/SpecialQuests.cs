using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Model.Quests;

/// <summary>The quests that a feature owns, declared once for both sides. A subclass in the feature's folder is found by itself.</summary>
/// <param name="type">The feature, after which the texts of its quests are named.</param>
/// <param name="opensWith">What starts the first quest when it is unlocked.</param>
/// <param name="table">The name of the configuration's table.</param>
public abstract class SpecialQuests(SpecialQuestType type, FeatureType opensWith, string table)
{
    /// <summary>Those of every feature, in the order in which the quest book lists them.</summary>
    public static IReadOnlyList<SpecialQuests> All { get; } = [.. Discovery.All<SpecialQuests>().OrderBy(quests => quests.Type)];

    public SpecialQuestType Type => type;

    public FeatureType OpensWith => opensWith;

    public string Table => table;

    /// <summary>The member of the overview that tells how far the player has got: the table's name in the singular.</summary>
    public string OverviewName => table.TrimEnd('s');

    public static SpecialQuests Of(SpecialQuestType specialQuestType) =>
        All.FirstOrDefault(quests => quests.Type == specialQuestType)
        ?? throw new ArgumentOutOfRangeException(nameof(specialQuestType), specialQuestType, $"No {nameof(SpecialQuests)} declares them.");

    /// <summary>The table's rows. Each line runs in the order of its quests' ids.</summary>
    public abstract IEnumerable<DataSpecialQuests> Rows(FernConfigData config);

    /// <summary>The number of the line that a quest belongs to.</summary>
    public abstract int LineOf(DataSpecialQuests quest, FernConfigData config);

    /// <summary>A new record of a line that stands at the quest.</summary>
    public virtual Quest Start(DataSpecialQuests quest) => new() { QuestLine = quest.QuestLine, QuestId = quest.Id, AdditionalData = [] };

    /// <summary>What the overview says, given the player's started lines; null if there is nothing to say.</summary>
    public abstract object? Tell(IReadOnlyDictionary<int, Quest> lines, FernConfigData config);

    /// <summary>Reads the JSON of what <see cref="Tell"/> has said.</summary>
    public abstract IEnumerable<Quest> Hear(string overview, FernConfigData config);
}

/// <summary>The quests of a feature that has one line, so that its two calls need not name a quest.</summary>
public abstract class SpecialQuestCalls(
    SpecialQuestType type, int line, FeatureType opensWith, string table, string completePath, string startNextPath)
    : SpecialQuests(type, opensWith, table)
{
    public int Line => line;

    /// <summary>Hands in the quest that the line stands at.</summary>
    public Call<None, None> Complete { get; } = new(completePath);

    /// <summary>Starts the line or goes on with it, and is answered with the quest that it then stands at.</summary>
    public Call<None, QuestIdResponseData> StartNext { get; } = new(startNextPath);

    public sealed override int LineOf(DataSpecialQuests quest, FernConfigData config) => line;

    public sealed override object? Tell(IReadOnlyDictionary<int, Quest> lines, FernConfigData config) => lines.GetValueOrDefault(line);

    public sealed override IEnumerable<Quest> Hear(string overview, FernConfigData config) => [Wire.Read<Quest>(overview)];
}
