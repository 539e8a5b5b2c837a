using Fernhollow.Game.Core;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;
using Fernhollow.Model.Quests;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Game.Quests.Pages;

/// <summary>One quest of any kind, as the book's rows and the detail screens show it. It always reads the present state.</summary>
public abstract class QuestPage(int id, int lineId)
{
    public int Id => id;
    public int LineId => lineId;
    public virtual SpecialQuestType Type => SpecialQuestType.None;

    public virtual string Title => DataQuestLine.NameKey(lineId).Translate();
    public virtual Sprite? Picture => ConfigManager.Config.QuestLines[lineId].QuestLineSprite;
    public abstract string Name { get; }
    public abstract string Text { get; }
    public abstract int NpcId { get; }

    public abstract List<NeedItem> Needs { get; }
    public abstract List<RewardData> Rewards { get; }
    public abstract QuestState State { get; }
    public float Progress => QuestProgress.Of(Needs, Held).Progress;
    public bool IsReady => State == QuestState.Active && Progress >= 1;

    public virtual bool CanBeSolved => IsReady || (State == QuestState.Active && GameManager.User.DevMode);

    /// <summary>The quests of the line in order; none for a quest that stands alone.</summary>
    public abstract List<int> Chapters { get; }
    public int Position => Chapters.IndexOf(id);
    public bool EndsLine => Chapters is [.., var last] && last == id;
    public string ChapterText => $"{"Quest_Chapter".Translate()} {Position + 1}";

    /// <summary>How many quests of the line are done, which is also the position of its current one.</summary>
    public int ChaptersDone => Line is { } line ? Chapters.IndexOf(line.QuestId) + (line.Completed ? 1 : 0) : 0;

    /// <summary>Why the quest cannot be worked on; empty if it is active or finished.</summary>
    public string LockedText => State switch
    {
        QuestState.QuestLineNotStarted when Opening is { Length: > 0 } opening =>
            $"{"Quest_Locked_QuestLine_Not_Started".Translate()}<br>{"Quest_Line_Waits_For".TranslateFormatted(opening)}",
        QuestState.QuestLineNotStarted => "Quest_Locked_QuestLine_Not_Started".Translate(),
        QuestState.LockedByQuest when Obstacle is { } first =>
            $"{"Quest_SolveButton_Locked_By_Quest".Translate()}<br>{first.Title} {first.ChapterText}",
        QuestState.LockedByLevel => $"{"Quest_SolveButton_Locked_By_Level".Translate()} {MinLevel}",
        QuestState.LockedByDate => "Quest_SolveButton_Locked_By_Date".Translate(),
        _ => "",
    };

    protected static QuestManager Manager => QuestManager.Instance;

    protected virtual int? MinLevel => null;

    /// <summary>What a line that has not started waits for; empty if that is for the player to find out.</summary>
    protected virtual string Opening => "";

    /// <summary>The quest that has to be finished before this one.</summary>
    protected virtual QuestPage? Obstacle => At(Position - 1);

    /// <summary>What was counted for this quest. A line's counters belong to its current quest alone.</summary>
    protected virtual IQuestCounters? Counters => Line?.QuestId == id ? Line : null;

    private Quest? Line => SubModule_Quest.Instance.ActualQuestLines.GetValueOrDefault(lineId);

    /// <summary>The quest that a line stands at.</summary>
    public static QuestPage Of(Quest line) => QuestManager.TypeOf(line) is var type and not SpecialQuestType.None
        ? new SpecialQuestPage(Manager.GetSpecialQuestData(line.QuestId, type), type)
        : new LineQuestPage(line.QuestId);

    public long Held(NeedItem need) => Manager.Held(need, Counters);

    /// <summary>Another quest of the same line; null for a position that the line does not have.</summary>
    public QuestPage? At(int position) => Chapters is var ids && position >= 0 && position < ids.Count ? Sibling(ids[position]) : null;

    /// <summary>Asks the server to accept the quest.</summary>
    /// <returns>False if nothing was sent, so that no answer will come.</returns>
    public abstract bool HandIn();

    protected abstract QuestPage Sibling(int questId);
}
