using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Quests;
using Fernhollow.Game.Quests.Challenge;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;
using Fernhollow.Model.Quests;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Game.Ui.Hud;

// What the quest bubble says, and how the quest button calls for attention.
public sealed partial class MainUI
{
    private const float ShortLookSeconds = 3, LongLookSeconds = 10;

    private int _bounceSound = SoundManager.NoVoice;
    private bool _countdownArmed;

    private static (long Collected, long Needed, DateTime? End)? TimeChallenge =>
        TimeChallengeManager.Instance is { TimeChallengeActive: true, ActualTimeChallenge: var challenge }
            ? (challenge.AmountCollected, challenge.AmountNeeded, challenge.EndDate)
            : null;

    /// <summary>The normal lines, once the player can open the quest book; the bubble passes over those that features own.</summary>
    private static IEnumerable<ActiveQuest> ActiveQuests =>
        from line in SubModule_Quest.HasInstance ? SubModule_Quest.Instance.ActualQuestLines.Values : []
        where FeatureManager.IsUnlocked(FeatureType.Quest)
        where QuestLineIds.TypeOf(line) == SpecialQuestType.None
        let quest = ConfigManager.Config.Quests[line.QuestId]
        select new ActiveQuest(quest, line.Completed, QuestManager.Instance.GetQuestProgress(quest), line.CustomersServed);

    private static bool IsQuestScreenOpen =>
        GameManager.PopUpModule.IsPopupActive<UIQuestMain>() || GameManager.PopUpModule.IsPopupActive<UIQuestDetail>();

    /// <summary>Opens the bubble for a number of seconds, as soon as the tutorial has stopped talking.</summary>
    public void ShowQuestText(float autoHideIn)
    {
        if (!ActiveInScene)
        {
            return;
        }

        if (QuestBubble.Text.Length > 0 && Lessons.SpeechbubbleActive)
        {
            GameManager.SaveModule.AddTimeCheck(() => ShowQuestText(autoHideIn), 1, repeat: false);
            return;
        }

        QuestBubble.Open(autoHideIn);
    }

    public void HideQuestText() => QuestBubble.Close();

    public void OnQuestComplete(int questId) => RefreshText();

    /// <summary>Words the bubble anew: a running lesson comes first, then a time challenge, then the quests.</summary>
    public void RefreshText()
    {
        if (Lessons.Running is { } step)
        {
            ShowGuide($"QuestBubble_Tutorial_{step}".Translate(), progress: null);
        }
        else if (TimeChallenge is var (collected, needed, _))
        {
            var line = QuestGoalText.AmountLine(CurrencyIds.Money, collected, needed);
            ShowGuide($"{"QuestBubble_TimeChallenge".Translate()}<br>{line}", (float)collected / needed);
            if (!_countdownArmed)
            {
                RefreshTimeChallengeTimer();
            }
        }
        else if ((ActiveQuests.FirstOrDefault(active => !active.Completed) ?? ActiveQuests.FirstOrDefault()) is { } quest)
        {
            ShowQuest(quest);
        }
        else
        {
            QuestBubble.ShowProgress(null);
            QuestBubble.Text = "";
            HideQuestText();
        }
    }

    public void StartQuestAnimation()
    {
        if (!QuestAnimation.IsPlaying())
        {
            SoundManager.Instance.StopLoopedSound(_bounceSound);
            QuestAnimation.Play(HudButton.BounceClip);
            _bounceSound = SoundManager.Instance.PlayNormalSound(SoundName.ButtonBouncing, loop: true);
        }
    }

    public void StopQuestAnimation()
    {
        if (QuestAnimation.IsPlaying())
        {
            SoundManager.Instance.StopLoopedSound(_bounceSound);
            _bounceSound = SoundManager.NoVoice;
            QuestButton.Rest();
        }
    }

    public void OnQuestReady()
    {
        if (!ActiveInScene || !FeatureManager.IsUnlocked(FeatureType.Quest))
        {
            return;
        }

        if (Lessons.IsQuestRunning)
        {
            StartQuestAnimation();
        }
        else if (IsQuestScreenOpen)
        {
            return;
        }
        else
        {
            Alert(QuestMarker);
        }

        RefreshText();
    }

    public void OnNoQuestReady()
    {
        RefreshText();
        if (Lessons.IsQuestComplete)
        {
            QuestMarker.Active = false;
        }
        else
        {
            StopQuestAnimation();
        }
    }

    /// <param name="anyNew">Whether some daily quest is neither completed nor seen.</param>
    public void CheckForDailyQuest(bool anyNew) => DailyQuestMarker.Active = anyNew;

    private void ToggleQuestText()
    {
        if (QuestBubble.IsOpen)
        {
            HideQuestText();
        }
        else
        {
            ShowQuestText(LongLookSeconds);
        }
    }

    private void ShowGuide(string text, float? progress)
    {
        QuestBubble.Avatar.SetAvatar(QuestBubble.GuideAvatar);
        QuestBubble.ShowProgress(progress);
        QuestBubble.Text = text;
    }

    private void ShowQuest(ActiveQuest active)
    {
        if (ConfigManager.Config.NPCs[active.Quest.NpcId].AvatarId is { } avatar)
        {
            QuestBubble.Avatar.SetAvatar(avatar);
        }

        var finished = active.Progress >= 1;
        QuestBubble.ShowProgress(active.Progress, finished);
        QuestBubble.Slider.Label.Text = $"{(int)(active.Progress * 100)} %";
        QuestBubble.Text = finished
            ? "QuestBubble_Quest_Complete".Translate()
            : QuestGoalText.GetQuestBubbleText(active.Quest, active.CustomersServed);
        if (finished)
        {
            ShowQuestText(ShortLookSeconds);
        }
    }

    private void RefreshTimeChallengeTimer()
    {
        _countdownArmed = false;
        if (TimeChallenge is { End: { } end })
        {
            _countdownArmed = true;
            QuestBubble.Slider.Label.Text = TimeHelper.GetTimeString(TimeType.OnlyTwo, end);
            GameManager.SaveModule.AddTimeCheck(RefreshTimeChallengeTimer, 1, repeat: false);
        }
    }

    /// <summary>The present quest of a quest line, with its progress from 0 to 1.</summary>
    private sealed record ActiveQuest(DataQuest Quest, bool Completed, float Progress, long CustomersServed);
}
