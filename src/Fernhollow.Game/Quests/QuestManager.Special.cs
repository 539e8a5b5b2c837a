using Fernhollow.Game.Quests.Special;
using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Core;
using Fernhollow.Model.Quests;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Game.Quests;

// The lines that features own. They run in the order of their quests' ids and know no locks of date or level.
public sealed partial class QuestManager
{
    // TODO(monster plants, bees, attractions, dwarves): each sub-module with a quest line adds itself when it registers:
    // Submodule_MonsterPlants, SubModule_Bees, SubModule_Snails, SubModule_SnailProduction, SubModule_Animals, Submodule_DwarfHealer.
    private readonly Dictionary<SpecialQuestType, ISpecialQuestFeature> _features = [];

    /// <summary>The server has accepted a quest of any special line; raised with its id.</summary>
    public event Action<int>? OnSpecialQuestComplete;
    public event Action<string>? OnSpecialQuestCompleteFail;

    public void AddSpecialFeature(SpecialQuestType type, ISpecialQuestFeature feature)
    {
        _features.Add(type, feature);
        feature.OnQuestComplete += questId => OnSpecialQuestComplete?.Invoke(questId);
        feature.OnQuestCompleteFail += error => OnSpecialQuestCompleteFail?.Invoke(error);
    }

    /// <summary>Null while the feature is not part of the game.</summary>
    public ISpecialQuestFeature? GetSpecialFeature(SpecialQuestType type) => _features.GetValueOrDefault(type);

    public DataSpecialQuests GetSpecialQuestData(int questId, SpecialQuestType type) =>
        Config.SpecialQuests(type).First(quest => quest.Id == questId);

    /// <summary>A new line record that stands at the quest.</summary>
    public Quest GetSpecialQuest(int questId, SpecialQuestType type)
    {
        var data = GetSpecialQuestData(questId, type);
        var quest = data is DataAnimalQuests animal ? new AnimalQuest { Animal = animal.Animal } : new Quest();
        (quest.QuestId, quest.QuestLine, quest.AdditionalData) = (questId, data.QuestLine, []);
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
    public long Held(NeedItem need, IQuestCounters? counters) =>
        _features.Values.Select(feature => feature.Held(need)).FirstOrDefault(held => held is not null) ?? Rules.Held(need, counters);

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
            GetSpecialFeature(type)?.StartNextQuest(last);
        }
    }

    private void CheckForNewSpecialQuests()
    {
        foreach (var type in _features.Keys.Order())
        {
            CheckForNewSpecialQuest(type);
        }
    }
}
