/*
 * Decides which quest lines may start and which quests can be handed in, by asking a newly built
 * QuestRules or, for lines that features own, the special-quest methods. Initialize first starts
 * what is due and then subscribes, so that later changes of currency, stock, customers, level or
 * features run the checks again. Starts are sent through SubModule_Quest. Completions come back as
 * events, on which the handlers here settle goods and rewards for normal and daily quests, while a
 * special quest is booked by its own SpecialQuestLine.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Quests.Daily;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Quests;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Game.Quests;

/// <summary>Starts the quest lines that come within reach, tells when a quest can be handed in, and books those that were.</summary>
public sealed partial class QuestManager : SaveLoadManager<QuestManager>
{
    /// <summary>
    /// Until SetHiddenQuest turns this on, CheckForUnlockedQuestLines passes over the hidden line
    /// even when the rules would let it start.
    /// </summary>
    private bool _hiddenQuestFound;

    public event Action? OnQuestReady;
    public event Action? OnNoQuestReady;
    public event Action<IReadOnlyList<DailyQuest>>? OnDailyQuestsReady;

    /// <summary>The player's quests as they stand at this moment.</summary>
    public static QuestRules Rules =>
        new(Config, GameManager.User, Lines, FernDateTime.UtcNow, FeatureManager.IsUnlocked, Owners.All.Held);

    /// <summary>The lines' quests that can be handed in; the daily quests take no part.</summary>
    public IEnumerable<int> ReadyQuests => Lines.Values.Where(IsQuestReady).Select(line => line.QuestId);

    private static FernConfigData Config => ConfigManager.Config;
    private static IReadOnlyDictionary<int, Quest> Lines => SubModule_Quest.Instance.ActualQuestLines;

    public QuestState GetQuestState(int questId) => Rules.StateOf(questId);

    public QuestState GetDailyQuestState(int questId) =>
        Rules.StateOf(Config.DailyQuests[questId], SubModule_DailyQuest.Instance.ActualDailyQuests);

    public float GetQuestProgress(int questId) => GetQuestProgress(Config.Quests[questId]);

    public float GetQuestProgress(DataQuest quest) => Rules.ProgressOf(quest, Lines.GetValueOrDefault(quest.QuestLine)).Progress;

    /// <summary>
    /// A daily quest that is not among the player's current ones counts as 0, without asking the
    /// rules.
    /// </summary>
    public float GetQuestProgress(DataDailyQuest quest) =>
        SubModule_DailyQuest.Instance.Find(quest.Id) is { } daily ? Rules.ProgressOf(quest, daily).Progress : 0;

    public List<int> GetQuestLineQuests(int questLine)
    {
        var ids = Rules.QuestsOf(questLine);
        // Only the last id is checked. An empty list or a negative last id goes unexamined, and an
        // unknown id is logged but still returned.
        if (ids is [.., >= 0 and var last] && !Config.Quests.ContainsKey(last))
        {
            Log.Error($"ERROR Quest {last} doesnt exist");
        }

        return ids;
    }

    /// <summary>The quest's index in its line, or -1.</summary>
    public int GetQuestPosition(int questId) => Rules.PositionOf(questId);

    public int GetQuestIdByPosition(int position, int questLine) => IdAt(position, GetQuestLineQuests(questLine));

    /// <summary>
    /// The type is settled first because special quests have a table of their own, and
    /// GetQuestProgress throws for an id that Config.Quests lacks. Progress is a fraction of the
    /// needs, so 0.9 is not ready and 1 is.
    /// </summary>
    public bool IsQuestReady(Quest line) => TypeOf(line) is var type and not SpecialQuestType.None
        ? GetSpecialQuestState(line, type) == QuestState.Active && GetSpecialQuestProgress(type, line.QuestId) >= 1
        : GetQuestState(line.QuestId) == QuestState.Active && GetQuestProgress(line.QuestId) >= 1;

    public void CheckForQuestsReady()
    {
        // One event is raised per check, however many quests are ready, and again at the next
        // check even if the answer is the same, so listeners must bear repeats.
        if (Lines.Values.Any(IsQuestReady))
        {
            OnQuestReady?.Invoke();
            TutorialManager.Instance.TryToStartTutorialPart(TutorialStep.QuestFinish);
        }
        else
        {
            OnNoQuestReady?.Invoke();
        }
    }

    /// <summary>Asks to start every line that may start. The sub-module sends one; the others wait for the next check.</summary>
    /// <returns>Whether there was any.</returns>
    public bool CheckForUnlockedQuestLines()
    {
        var rules = Rules;
        // ToList settles the choice before the first request, so that no start in the loop below
        // can change which lines are picked.
        var unlocked = Config.QuestLines.Values
            .Where(line => (line.Id != QuestLineIds.HiddenQuestLineId || _hiddenQuestFound) && rules.CanStart(line))
            .ToList();
        foreach (var line in unlocked)
        {
            // A line without a start quest sends nothing here, but still counts in the result.
            if (line.StartQuestId is { } start)
            {
                SubModule_Quest.Instance.StartQuestLine(start, line.Id);
            }
        }

        return unlocked.Count > 0;
    }

    /// <summary>Resumes the finished lines that have gained a further quest.</summary>
    public void CheckForNewQuests()
    {
        foreach (var line in Lines.Values)
        {
            // The line keeps its id and goes on at the further quest; null leaves it as it stands.
            if (Rules.SequelOf(line) is { } next)
            {
                SubModule_Quest.Instance.StartQuestLine(next, line.QuestLine);
            }
        }
    }

    public void CheckForDailyQuest(IReadOnlyList<DailyQuest> dailyQuests)
    {
        if (dailyQuests.Count > 0)
        {
            OnDailyQuestsReady?.Invoke(dailyQuests);
        }
    }

    /// <summary>The player has found the hidden quest in the city.</summary>
    public void SetHiddenQuest()
    {
        // Must be set before the check, which reads it to decide whether the hidden line takes
        // part.
        _hiddenQuestFound = true;
        CheckForUnlockedQuestLines();
    }

    /// <summary>
    /// Must run once only: nothing removes these handlers, so a second run would book each
    /// completed quest twice.
    /// </summary>
    public override void Initialize()
    {
        var daily = SubModule_DailyQuest.Instance;
        CheckForUnlockedQuestLines();
        CheckForNewQuests();
        // Throws if a feature's quests have no line yet, so sub-modules must have called
        // AddSpecialLine before this point.
        CheckForNewSpecialQuests();
        CheckForDailyQuest(daily.ActualDailyQuests);

        SubModule_Quest.Instance.OnQuestComplete += HandleCompleteQuest;
        daily.OnQuestComplete += HandleCompleteDailyQuest;
        daily.OnQuestOverview += CheckForDailyQuest;
        GameManager.SaveModule.SubModulePlayer.OnCurrencyChange += (_, _) => CheckForQuestsReady();
        SubModule_Product.Instance.OnProductsChanged += (_, _) => CheckForQuestsReady();
        SubModule_Product.Instance.OnDropsChanged += _ => CheckForQuestsReady();
        SubModule_Customer.Instance.OnCompleteCustomer += _ => CheckForQuestsReady();
        PlayerManager.Instance.OnLevelUp += () => CheckForUnlockedQuestLines();
        FeatureManager.Instance.OnFeatureUnlock += HandleFeatureUnlock;
    }

    /// <summary>
    /// With ids 4, 7 and 9, position 1 gives 7, while -1 and 3 give Quest.None, so callers may step
    /// past either end.
    /// </summary>
    private static int IdAt(int position, List<int> ids) => position >= 0 && position < ids.Count ? ids[position] : Quest.None;

    private static void HandleCompleteDailyQuest(int questId)
    {
        var quest = Config.DailyQuests[questId];
        PlayerManager.Instance.RemoveNeeded(quest.GetNeededData());
        PlayerManager.Instance.AddRewards(quest.GetRewardData());
    }

    private void HandleCompleteQuest(int questId)
    {
        var quest = Config.Quests[questId];
        GameManager.GameStats.LoggingHandler.Log(1, 0, 0, LogAction.Quest, LogTarget.Complete, $"{questId}");
        // Looks for lines that this completion has opened. If the rewards below bring a new level,
        // OnLevelUp runs the same check again.
        CheckForUnlockedQuestLines();
        // In DevMode the needed goods stay with the player, while the rewards are added all the
        // same.
        if (!GameManager.User.DevMode)
        {
            PlayerManager.Instance.RemoveNeeded(quest.GetNeededData());
        }

        PlayerManager.Instance.AddRewards(quest.GetRewardData());
    }

    private void HandleFeatureUnlock(FeatureType feature)
    {
        // Special lines need no start here, because AddSpecialLine has them wait for their feature
        // by itself. Whether a quest is ready is checked again for any feature.
        if (feature == FeatureType.BiomeHouse)
        {
            CheckForUnlockedQuestLines();
        }

        CheckForQuestsReady();
    }
}
