using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Quests.Special;
using Fernhollow.Model.Attractions.Production;
using Fernhollow.Model.Attractions.Snails;
using Fernhollow.Model.Core;
using Fernhollow.Model.Dwarves;
using Fernhollow.Model.MonsterPlants;
using Fernhollow.Model.Quests;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Game.Quests;

// The lines that features own. They run in the order of their quests' ids and know no locks of date or level.
public sealed partial class QuestManager
{
    // The lines with a fixed number, for those who look for them here. Each feature states its own.
    public const int MonsterQuestLineId = MonsterQuests.MonsterQuestLineId;
    public const int BiomeQuestLineId = QuestLineIds.BiomeQuestLineId;
    public const int HiddenQuestLineId = QuestLineIds.HiddenQuestLineId;
    public const int HoneyQuestLineId = HoneyQuests.HoneyQuestLineId;
    public const int SnailQuestLineId = SnailQuests.SnailQuestLineId;
    public const int SnailProductionQuestLineId = SnailProductionQuests.SnailProductionQuestLineId;
    public const int HerbQuestLineId = HerbQuests.HerbQuestLineId;

    private readonly Dictionary<SpecialQuestType, SpecialQuestLine> _specialLines = [];

    /// <summary>The server has accepted a quest of any special line; raised with its id.</summary>
    public event Action<int>? OnSpecialQuestComplete;
    public event Action<string>? OnSpecialQuestCompleteFail;

    /// <summary>The feature that owns a line; none for a normal one.</summary>
    public static SpecialQuestType TypeOf(Quest line) => Config.SpecialQuestLines.GetValueOrDefault(line.QuestLine);

    /// <summary>Takes on a feature's quests, and starts them with the feature, or at a later start if that was missed.</summary>
    /// <remarks>The lines of <see cref="SpecialQuestCalls"/> come by themselves; others are added by their sub-module.</remarks>
    public void AddSpecialLine(SpecialQuestLine line)
    {
        _specialLines.Add(line.Type, line);
        line.OnQuestComplete += questId => OnSpecialQuestComplete?.Invoke(questId);
        line.OnQuestCompleteFail += error => OnSpecialQuestCompleteFail?.Invoke(error);
        FeatureManager.WhenUnlocked(line.OpensWith, () =>
        {
            if (!Lines.Values.Any(started => TypeOf(started) == line.Type))
            {
                line.StartNextQuest(finishedQuestId: null);
            }
        });
    }

    public SpecialQuestLine GetSpecialLine(SpecialQuestType type) => _specialLines[type];

    public DataSpecialQuests GetSpecialQuestData(int questId, SpecialQuestType type) =>
        SpecialQuests.Of(type).Rows(Config).First(quest => quest.Id == questId);

    /// <summary>A new line record that stands at the quest.</summary>
    public Quest GetSpecialQuest(int questId, SpecialQuestType type) =>
        SpecialQuests.Of(type).Start(GetSpecialQuestData(questId, type));

    public QuestState GetSpecialQuestState(Quest quest, SpecialQuestType type) => Lines.GetValueOrDefault(quest.QuestLine) switch
    {
        null => QuestState.QuestLineNotStarted,
        { Completed: true } => QuestState.Finished,
        var line when GetSpecialQuestPosition(quest.QuestId, type) > GetSpecialQuestPosition(line.QuestId, type) =>
            QuestState.LockedByQuest,
        var line => line.QuestId == quest.QuestId ? QuestState.Active : QuestState.Finished,
    };

    public float GetSpecialQuestProgress(SpecialQuestType type, int questId) => GetSpecialQuestProgress(GetSpecialQuestData(questId, type));

    public float GetSpecialQuestProgress(DataSpecialQuests quest) => quest.GetProgress().Progress;

    /// <param name="questLine">Chooses among the lines of a feature that has several.</param>
    public List<int> GetSpecialQuestLineQuests(SpecialQuestType type, int? questLine = null) =>
    [
        .. SpecialQuests.Of(type).Rows(Config)
            .Where(quest => questLine is null || quest.QuestLine == questLine)
            .Select(quest => quest.Id)
            .Order(),
    ];

    public int GetSpecialQuestPosition(int questId, SpecialQuestType type) =>
        GetSpecialQuestLineQuests(type, SpecialQuests.Of(type).Rows(Config).FirstOrDefault(quest => quest.Id == questId)?.QuestLine)
            .IndexOf(questId);

    public int GetSpecialQuestIdByPosition(int position, SpecialQuestType type, int? questLine = null) =>
        IdAt(position, GetSpecialQuestLineQuests(type, questLine));

    /// <summary>How much of a need the player has, whichever feature keeps it.</summary>
    public long Held(NeedItem need, IQuestCounters? counters) => Rules.Held(need, counters);

    public void CheckForNewSpecialQuest(SpecialQuestType type)
    {
        foreach (var line in Lines.Values.Where(line => TypeOf(line) == type).ToList())
        {
            CheckAndStartNewQuest(line.QuestLine, type);
        }
    }

    /// <summary>Has a feature go on with a finished line that has gained a further quest.</summary>
    public void CheckAndStartNewQuest(int questLine, SpecialQuestType type)
    {
        if (Lines.GetValueOrDefault(questLine) is { Completed: true, QuestId: var last }
            && GetSpecialQuestIdByPosition(GetSpecialQuestPosition(last, type) + 1, type, questLine) != Quest.None)
        {
            GetSpecialLine(type).StartNextQuest(last);
        }
    }

    private void CheckForNewSpecialQuests()
    {
        if (SpecialQuests.All.FirstOrDefault(quests => !_specialLines.ContainsKey(quests.Type)) is { } forgotten)
        {
            throw new InvalidOperationException(
                $"Nobody starts the {forgotten.Type} quests: their sub-module must give a line to {nameof(AddSpecialLine)}.");
        }

        foreach (var type in _specialLines.Keys.Order())
        {
            CheckForNewSpecialQuest(type);
        }
    }
}
