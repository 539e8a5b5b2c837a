using Fernhollow.Game.Core;
using Fernhollow.Game.Quests.Pages;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Quests;

namespace Fernhollow.Game.Quests.Widgets;

/// <summary>A row of the quest book: a daily quest, or the quest that a line stands at.</summary>
public sealed partial class QuestEntry : CardButton
{
    private const float LeastFill = 0.1f, PollSeconds = 0.1f;

    /// <summary>Null until the row has been filled.</summary>
    public QuestPage? Quest { get; private set; }

    /// <summary>Shows an open quest of any kind with its progress.</summary>
    public void SetQuestInformation(QuestPage quest) => Show(quest, finished: false);

    /// <summary>Shows a finished line or daily quest.</summary>
    public void SetQuestComplete(QuestPage quest) => Show(quest, finished: true);

    protected override void OnClicked()
    {
        if (Quest is not { } quest)
        {
            return;
        }

        var data = new QuestDetailPopupData { QuestId = quest.Id, QuestLineId = quest.LineId, SpecialQuestType = quest.Type };
        if (quest.Type == SpecialQuestType.None)
        {
            GameManager.OpenPopup<UIQuestDetail>(data);
        }
        else
        {
            GameManager.OpenPopup<UISpecialQuestDetail>(data);
        }

        SoundManager.Instance.PlayNormalSound(SoundName.ButtonArrow);
    }

    private void Show(QuestPage quest, bool finished)
    {
        StopAllRoutines();
        StartRoutine(ChangeTo(quest, finished));
    }

    // Waits until no detail screen hides the change.
    private IEnumerator<Wait> ChangeTo(QuestPage quest, bool finished)
    {
        while (GameManager.PopUpModule.IsPopupActive<UIQuestDetail>())
        {
            yield return Wait.Seconds(PollSeconds);
        }

        ResetEntry();
        if (Quest is null)
        {
            _clips.Play(NewClip);
        }
        else if (!finished && (Quest.Id, Quest.LineId) != (quest.Id, quest.LineId))
        {
            Stamp();
            _clips.Play(NextClip);
            yield return Wait.Seconds(TurnSeconds);
        }

        Fill(quest, finished);
    }

    // The quest that was handed in is seen to be done for as long as its row takes to turn.
    private void Stamp()
    {
        (_done.Active, _glitter.Active, Plate) = (true, false, Ui.Kit.Plate.CardLocked);
        _header.Text = "Quest_SolveButton_Finished".Translate();
    }

    private void Fill(QuestPage quest, bool finished)
    {
        Quest = quest;
        var isDaily = quest is DailyQuestPage;
        (_picture.Sprite, _title.Text, _description.Text) = (quest.Picture, quest.Title, quest.Name);
        _header.Text = (finished, isDaily) switch
        {
            (true, true) => "DailyQuest_Description_Finished".Translate(),
            (true, false) => "Quest_Description_Finished".Translate(),
            (false, true) => quest.Name,
            (false, false) when quest.LockedText is { Length: > 0 } reason => $"{quest.ChapterText}: {reason.Replace("<br>", " ")}",
            (false, false) => quest.ChapterText,
        };
        _description.Active = !finished && !isDaily;
        _bar.Active = !finished;
        _done.Active = finished;
        _strip.Active = !isDaily;
        if (!isDaily)
        {
            _strip.Show(quest);
        }

        var progress = finished ? 0 : quest.Progress;
        _bar.Show(Math.Max(progress, LeastFill), 1);
        _bar.Label.Text = $"{(int)(progress * 100)} %";
        _glitter.Active = !finished && quest.IsReady;
        Plate = finished ? Ui.Kit.Plate.CardLocked : _glitter.Active ? Ui.Kit.Plate.CardSelected : Ui.Kit.Plate.Card;
    }
}
