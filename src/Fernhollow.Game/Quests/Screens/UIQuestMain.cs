/*
 * Lists the player's daily quests and quest lines, open ones above finished ones. Opening the
 * screen and each quest event lead to RefreshQuestLines, which rebuilds the row data and reuses
 * the entry widgets. An entry belongs to a quest's place in the unsorted list from Quests, and
 * sorting changes only the order of display. After opening, ShowReady may scroll to a quest that
 * is ready, and an unfinished quest lesson briefly locks the list.
 */
using Fernhollow.Game.Quests.Daily;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Game.Quests.Pages;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Quests.Widgets;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Quests.Screens;

/// <summary>The quest book: the open daily quests, the open lines, and then what is finished.</summary>
public sealed partial class UIQuestMain : Screen
{
    /// <summary>
    /// Rows 0 to 3 need no scrolling, so ShowReady moves the list only for index 4 and beyond.
    /// </summary>
    private const int RowsInView = 4;
    private const float BeatSeconds = 0.5f;

    // A quest keeps its row however the rows are sorted, so that only a real change is animated.
    private readonly List<QuestEntry> _entries = [];

    /// <summary>The first row, for a lesson to point at.</summary>
    public Node GetQuestLineRect() => _entries[0];

    public void OnTutorialActive() => _dialog.CloseButton.Active = false;

    public void OnTutorialComplete() => _dialog.CloseButton.Active = true;

    protected override void Initialize()
    {
        AddCloseButtonSound();
        SubModule_Quest.Instance.OnQuestComplete += _ => RefreshQuestLines();
        SubModule_Quest.Instance.OnQuestNext += _ => RefreshQuestLines();
        SubModule_DailyQuest.Instance.OnQuestComplete += _ => RefreshQuestLines();
        SubModule_DailyQuest.Instance.OnQuestOverview += _ => RefreshQuestLines();
        QuestManager.Instance.OnSpecialQuestComplete += _ => RefreshQuestLines();
    }

    protected override void OnOpened()
    {
        // Undoes the lock that a WaitForLesson would leave behind if it did not run to its end.
        _list.Interactable = true;
        RefreshQuestLines();
        ShowReady();
        MainUI.Instance.StopQuestAnimation();
        if (TutorialManager.Instance.TutorialParts.GetValueOrDefault(TutorialStep.Quest) is { Complete: false } lesson)
        {
            StartRoutine(WaitForLesson(lesson));
        }
    }

    private static List<Row> Quests() =>
    [
        .. SubModule_DailyQuest.Instance.ActualDailyQuests.Select(daily => new Row(new DailyQuestPage(daily.QuestId), daily.Completed)),
        .. SubModule_Quest.Instance.ActualQuestLines.Values.Select(line => new Row(QuestPage.Of(line), line.Completed)),
    ];

    /// <summary>
    /// False sorts before true, and OrderBy is stable, so open quests come first and daily quests
    /// stay ahead of lines within each group.
    /// </summary>
    private static List<Row> Sorted(List<Row> quests) => [.. quests.OrderBy(row => row.IsFinished)];

    private void RefreshQuestLines()
    {
        // Events also arrive while the screen is closed; OnOpened refreshes anyway.
        if (!ActiveInScene)
        {
            return;
        }

        var quests = Quests();
        // Entries are added but never removed; the loop below hides those beyond the current
        // count.
        while (_entries.Count < quests.Count)
        {
            _entries.Add(_list.Add(new QuestEntry()));
        }

        foreach (var (index, entry) in _entries.Index())
        {
            entry.Active = index < quests.Count;
        }

        foreach (var row in Sorted(quests))
        {
            // With a finished quest at 0 and an open one at 1, the open one is handled first but
            // still uses entry 1. Calling BringToFront in sorted order sets the order of display.
            var entry = _entries[quests.IndexOf(row)];
            entry.BringToFront();
            if (row.IsFinished)
            {
                entry.SetQuestComplete(row.Quest);
            }
            else
            {
                entry.SetQuestInformation(row.Quest);
            }
        }

    }

    /// <summary>Finds the quest that the garden has sent the player here to hand in.</summary>
    private void ShowReady()
    {
        var quests = Quests();
        var sorted = Sorted(quests);
        // FindIndex gives -1 when nothing is ready, which fails this test too.
        if (sorted.FindIndex(row => row.Quest.IsReady) is >= RowsInView and var ready)
        {
            After(Wait.EndOfFrame, () => _list.CenterOn(_entries[quests.IndexOf(sorted[ready])]));
        }
    }

    private IEnumerator<Wait> WaitForLesson(ITutorialPart lesson)
    {
        // The list stays locked for one beat before the lesson's step and one after, about a
        // second in all.
        _list.Interactable = false;
        yield return Wait.Seconds(BeatSeconds);
        lesson.NextStep();
        yield return Wait.Seconds(BeatSeconds);
        _list.Interactable = true;
    }

    private sealed record Row(QuestPage Quest, bool IsFinished);
}
