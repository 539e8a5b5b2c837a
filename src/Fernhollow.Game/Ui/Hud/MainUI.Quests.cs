using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Quests;
using Fernhollow.Game.Quests.Challenge;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Game.Quests.Pages;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;
using Fernhollow.Model.Quests;

namespace Fernhollow.Game.Ui.Hud;

// What the quest bubble says, and how the quest button calls for attention.
public sealed partial class MainUI
{
    private const float ShortLookSeconds = 3, LongLookSeconds = 10;

    /// <summary>The quests of which the player knows that they can be handed in. They are marked, but not rung for again.</summary>
    private readonly HashSet<int> _questsTold = [];

    private int _bounceSound = SoundManager.NoVoice;
    private bool _countdownArmed;

    private static (long Collected, long Needed, DateTime? End)? TimeChallenge =>
        TimeChallengeManager.Instance is { TimeChallengeActive: true, ActualTimeChallenge: var challenge }
            ? (challenge.AmountCollected, challenge.AmountNeeded, challenge.EndDate)
            : null;

    /// <summary>What the bubble speaks of: a quest that can be handed in, else one to work on, else one that is still locked.</summary>
    /// <remarks>It passes over the lines that features own, and says nothing before the player can open the quest book.</remarks>
    private static QuestPage? NextQuest => !SubModule_Quest.HasInstance || !FeatureManager.IsUnlocked(FeatureType.Quest)
        ? null
        : OpenQuests.All.Where(quest => quest.Type == SpecialQuestType.None)
            .MinBy(quest => (!quest.IsReady, quest.State != QuestState.Active));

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
            var line = NeedLook.GoalLine(CurrencyHelper.SpriteTag(CurrencyIds.Money), collected, needed);
            ShowGuide($"{"QuestBubble_TimeChallenge".Translate()}<br>{line}", (float)collected / needed);
            if (!_countdownArmed)
            {
                RefreshTimeChallengeTimer();
            }
        }
        else if (NextQuest is { } quest)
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

        var told = _questsTold.Count;
        _questsTold.UnionWith(QuestManager.Instance.ReadyQuests);
        if (Lessons.IsQuestRunning)
        {
            StartQuestAnimation();
        }
        else if (IsQuestScreenOpen)
        {
            return;
        }
        else if (_questsTold.Count > told)
        {
            Alert(QuestMarker);
        }
        else
        {
            QuestMarker.Show();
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

    /// <summary>Marks, without a sound, what was ready before the game started.</summary>
    private void MarkReadyQuests()
    {
        _questsTold.UnionWith(QuestManager.Instance.ReadyQuests);
        QuestMarker.Active |= FeatureManager.IsUnlocked(FeatureType.Quest) && !Lessons.IsQuestRunning && _questsTold.Count > 0;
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

    private void ShowQuest(QuestPage quest)
    {
        if (ConfigManager.Config.NPCs[quest.NpcId].AvatarId is { } avatar)
        {
            QuestBubble.Avatar.SetAvatar(avatar);
        }

        var progress = quest.Progress;
        QuestBubble.ShowProgress(quest.State == QuestState.Active ? progress : null, quest.IsReady);
        QuestBubble.Slider.Label.Text = $"{(int)(progress * 100)} %";
        QuestBubble.Text = quest.IsReady ? "QuestBubble_Quest_Complete".Translate() : QuestGoalText.GetQuestBubbleText(quest);
        if (quest.IsReady)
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
}
