using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Quests.Special;
using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Core;
using Fernhollow.Model.Quests;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Game.Quests;

// The lines that features own. They run in the order of their quests' ids and know no locks of date or level.
public sealed partial class QuestManager
{
    private readonly Dictionary<SpecialQuestType, SpecialQuestLine> _specialLines = [];

    /// <summary>The server has accepted a quest of any special line; raised with its id.</summary>
    public event Action<int>? OnSpecialQuestComplete;
    public event Action<string>? OnSpecialQuestCompleteFail;

    /// <summary>Takes on a feature's quests, and starts them with the feature, or at a later start if that was missed.</summary>
    public void AddSpecialLine(SpecialQuestLine line)
    {
        _specialLines.Add(line.Type, line);
        line.OnQuestComplete += questId => OnSpecialQuestComplete?.Invoke(questId);
        line.OnQuestCompleteFail += error => OnSpecialQuestCompleteFail?.Invoke(error);
        FeatureManager.WhenUnlocked(line.OpensWith, () =>
        {
            if (!Lines.Values.Any(started => QuestLineIds.TypeOf(started) == line.Type))
            {
                line.StartNextQuest(finishedQuestId: null);
            }
        });
    }

    public SpecialQuestLine GetSpecialLine(SpecialQuestType type) => _specialLines[type];

    public DataSpecialQuests GetSpecialQuestData(int questId, SpecialQuestType type) =>
        Config.SpecialQuests(type).First(quest => quest.Id == questId);

    /// <summary>A new line record that stands at the quest.</summary>
    public Quest GetSpecialQuest(int questId, SpecialQuestType type)
    {
        var data = GetSpecialQuestData(questId, type);
        var quest = data is DataAnimalQuests animal ? new AnimalQuest { Animal = animal.Animal } : new Quest();
        quest.QuestId = questId;
        quest.QuestLine = data.QuestLine;
        quest.AdditionalData = [];
        return quest;
    }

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

    /// <param name="questLine">Chooses among the animals' lines.</param>
    public List<int> GetSpecialQuestLineQuests(SpecialQuestType type, int? questLine = null) =>
    [
        .. Config.SpecialQuests(type)
            .Where(quest => type != SpecialQuestType.Animal || questLine is null || quest.QuestLine == questLine)
            .Select(quest => quest.Id)
            .Order(),
    ];

    public int GetSpecialQuestPosition(int questId, SpecialQuestType type) =>
        GetSpecialQuestLineQuests(type, Config.AnimalQuests.GetValueOrDefault(questId)?.QuestLine).IndexOf(questId);

    public int GetSpecialQuestIdByPosition(int position, SpecialQuestType type, int? questLine = null) =>
        IdAt(position, GetSpecialQuestLineQuests(type, questLine));

    /// <summary>How much of a need the player has, whichever feature keeps it.</summary>
    public long Held(NeedItem need, IQuestCounters? counters) => Rules.Held(need, counters);

    public void CheckForNewSpecialQuest(SpecialQuestType type)
    {
        foreach (var line in Lines.Values.Where(line => QuestLineIds.TypeOf(line) == type).ToList())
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
        foreach (var type in _specialLines.Keys.Order())
        {
            CheckForNewSpecialQuest(type);
        }
    }
}
