using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Model.Quests;

/// <summary>Judges one player's quests at one moment, for the client that shows them and the server that checks them.</summary>
/// <param name="lines">The player's started lines by id.</param>
/// <param name="held">Asks a need's owner how much of it the player has.</param>
public sealed class QuestRules(
    FernConfigData config, User user, IReadOnlyDictionary<int, Quest> lines, DateTime now,
    Func<FeatureType, bool> hasFeature, Func<NeedItem, long> held)
{
    /// <summary>The quests of a line in order. The list ends with the first id that is no quest.</summary>
    public List<int> QuestsOf(int questLine)
    {
        List<int> ids = [];
        var next = config.QuestLines.GetValueOrDefault(questLine)?.StartQuestId;
        while (next is { } id && !ids.Contains(id))
        {
            ids.Add(id);
            next = config.Quests.GetValueOrDefault(id)?.NextQuestId;
        }

        return ids;
    }

    /// <summary>The quest's index in its line, or -1.</summary>
    public int PositionOf(int questId) =>
        config.Quests.TryGetValue(questId, out var quest) ? QuestsOf(quest.QuestLine).IndexOf(questId) : -1;

    public QuestState StateOf(int questId)
    {
        if (!config.Quests.TryGetValue(questId, out var quest))
        {
            return QuestState.Default;
        }

        if (!IsReleased(quest.ReleaseFeature) || !IsReleased(config.QuestLines.GetValueOrDefault(quest.QuestLine)?.ReleaseFeature))
        {
            return QuestState.LockedByDate;
        }

        return lines.GetValueOrDefault(quest.QuestLine) switch
        {
            null => QuestState.QuestLineNotStarted,
            { Completed: true } => QuestState.Finished,
            _ when user.Level < quest.MinLevel => QuestState.LockedByLevel,
            var line when PositionOf(questId) > PositionOf(line.QuestId) || !IsFinished(quest.NeededQuest) => QuestState.LockedByQuest,
            var line => line.QuestId == questId ? QuestState.Active : QuestState.Finished,
        };
    }

    public QuestState StateOf(DataDailyQuest quest, IEnumerable<DailyQuest> handedOut) => quest switch
    {
        _ when !IsReleased(quest.ReleaseFeature) => QuestState.LockedByDate,
        _ when user.Level < quest.MinLevel => QuestState.LockedByLevel,
        _ => handedOut.Any(daily => daily.QuestId == quest.Id && !daily.Completed) ? QuestState.Active : QuestState.Finished,
    };

    /// <summary>Whether a normal line that is not started may start now. The hidden line must also have been found.</summary>
    public bool CanStart(DataQuestLine line) =>
        !config.SpecialQuestLines.ContainsKey(line.Id)
        && (line.Id != QuestLineIds.BiomeQuestLineId || hasFeature(FeatureType.BiomeHouse))
        && IsReleased(line.ReleaseFeature)
        && !lines.ContainsKey(line.Id)
        && !(user.Level < line.MinLevel)
        && (line.StartQuestId is not { } start || HasLevelFor(start))
        && IsFinished(line.NeededQuest);

    /// <summary>The quest with which a finished normal line can go on, because the configuration has since given it one.</summary>
    public int? SequelOf(Quest line) =>
        line.Completed && NormalQuest(line)?.NextQuestId is { } next && HasLevelFor(next) ? next : null;

    /// <summary>Counts a sale for every active quest of a normal line that asks for customers.</summary>
    /// <returns>The lines that counted it.</returns>
    public List<Quest> CountCustomer()
    {
        var counting = lines.Values
            .Where(line => NormalQuest(line) is { NeededCustomerAmount: not null } && StateOf(line.QuestId) == QuestState.Active)
            .ToList();
        counting.ForEach(line => line.CountCustomer());
        return counting;
    }

    /// <summary>Counts a sale for every active daily quest that asks for customers.</summary>
    public void CountCustomer(IReadOnlyList<DailyQuest> handedOut)
    {
        foreach (var daily in handedOut)
        {
            if (config.DailyQuests.GetValueOrDefault(daily.QuestId) is { NeededCustomerAmount: not null } quest
                && StateOf(quest, handedOut) == QuestState.Active)
            {
                daily.CountCustomer();
            }
        }
    }

    /// <summary>How much of a need the player has. Customers are counted for each quest.</summary>
    public long Held(NeedItem need, IQuestCounters? counters) =>
        need.Type == NeededType.Customer ? counters?.CustomersServed ?? 0 : held(need);

    public QuestProgress ProgressOf(DataQuestBase quest, IQuestCounters? counters) =>
        QuestProgress.Of(quest.Needs(), need => Held(need, counters));

    private DataQuest? NormalQuest(Quest line) =>
        config.SpecialQuestLines.ContainsKey(line.QuestLine) ? null : config.Quests.GetValueOrDefault(line.QuestId);

    private bool HasLevelFor(int questId) => config.Quests.TryGetValue(questId, out var quest) && !(user.Level < quest.MinLevel);

    private bool IsFinished(int? neededQuest) => neededQuest is not { } id || id == Quest.None || StateOf(id) == QuestState.Finished;

    private bool IsReleased(int? releaseFeature) => config.IsReleased(releaseFeature, now);
}
