/*
 * Runs the time challenge from its offer to its reward and keeps its state in one save blob.
 * Initialize resumes an accepted challenge, offers it if the needed quest is finished, or waits
 * for that quest. Accepting starts a period, during which CheckForEnd watches the clock and
 * OnCurrencyChanged counts coins. Running out of time leads through a dialog to a new period,
 * while reaching the target leads through ShowEndDialog to End, which asks for the reward.
 * HandleReward then records it and saves.
 */
using System.Runtime.CompilerServices;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Loading;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;
using Fernhollow.Model.Quests;

namespace Fernhollow.Game.Quests.Challenge;

/// <summary>The Baron's early wager: earn a sum of coins within a day. Running out of time only restarts the clock.</summary>
public sealed class TimeChallengeManager : SaveLoadManager<TimeChallengeManager>
{
    public const string BlobKey = "TimeChallenge";

    private const int PauseSeconds = 1, RewardRetrySeconds = 60;
    private static readonly TimeSpan s_period = TimeSpan.FromHours(24), s_asGoodAsOver = TimeSpan.FromMinutes(5);

    // Coins go on coming in while the closing dialog waits for its turn; it must still be told only once.
    private bool _isEnding;

    public event Action? EventTimeChallengeStarted;
    public event Action? EventTimeChallengeActive;
    public event Action? EventTimeChallengeEnded;

    public bool TimeChallengeActive { get; private set; }
    public TimeChallenge ActualTimeChallenge { get; private set; } = new();

    private static BackendCoreModule Backend => GameManager.SaveModule;

    /// <summary>
    /// Before acceptance the end date is null, the subtraction gives null too, and the time left
    /// counts as zero.
    /// </summary>
    private TimeSpan TimeLeft => ActualTimeChallenge.EndDate - FernDateTime.UtcNow ?? TimeSpan.Zero;
    private bool IsTargetReached => ActualTimeChallenge.AmountCollected >= ActualTimeChallenge.AmountNeeded;

    public override void Initialize()
    {
        Backend.SubModulePlayer.OnCurrencyChange += OnCurrencyChanged;
        // Only a blob with an end date counts as accepted; one saved before that is ignored and
        // the offer is made again.
        if (Backend.GetSavedData<TimeChallenge>(BlobKey) is { EndDate: not null } accepted)
        {
            Resume(accepted);
        }
        else if (QuestManager.Instance.GetQuestState(TimeChallengeRules.NeededQuestId) == QuestState.Finished)
        {
            ShowStartDialog();
        }
        else
        {
            SubModule_Quest.Instance.OnQuestComplete += OnQuestComplete;
        }
    }

    public override void Save() => Backend.SetSaveData(BlobKey, ActualTimeChallenge);

    private static void Later(Action action, int seconds = PauseSeconds) => Backend.AddTimeCheck(action, seconds, repeat: false);

    /// <summary>
    /// The caller's name makes the announcement's key, which gives each kind of dialog its own.
    /// TellWhenQuiet passes its caller's name on, as otherwise they would share one key.
    /// </summary>
    private static void WhenQuiet(Action action, [CallerMemberName] string name = "") =>
        Announcements.Instance.Add(Occasion.Due, $"{nameof(TimeChallengeManager)} {name}", () => true, action);

    private static void Tell(TutorialDialog[] dialogs) => TutorialManager.Instance.ShowDialog(dialogs, requireClickblocker: true);

    private static void TellWhenQuiet(TutorialDialog[] dialogs, [CallerMemberName] string name = "") =>
        WhenQuiet(() => Tell(dialogs), name);

    private void Resume(TimeChallenge accepted)
    {
        ActualTimeChallenge = accepted;
        // Covers a session that ended between reaching the target and getting the reward.
        // ShowEndDialog itself turns away a challenge whose reward was already collected.
        if (IsTargetReached || accepted.Complete)
        {
            ShowEndDialog();
            return;
        }

        TimeChallengeActive = true;
        // With five minutes or less to go there is no reminder, since CheckForEnd below tells at
        // once that time is over.
        if (TimeLeft > s_asGoodAsOver)
        {
            TimeChallengeReminder();
        }

        CheckForEnd();
    }

    private void OnQuestComplete(int questId)
    {
        if (questId == TimeChallengeRules.NeededQuestId)
        {
            ShowFennoQuickHackDialog();
        }
    }

    private void ShowFennoQuickHackDialog() => TellWhenQuiet(TimeChallengeDialogs.QuestHint(() => Later(ShowStartDialog)));

    private void ShowStartDialog() => TellWhenQuiet(TimeChallengeDialogs.Offer(StartChallenge));

    private void ShowOrlindaQuickHackDialog() => TellWhenQuiet(TimeChallengeDialogs.FollowUp());

    private void ShowNoTimeLeftDialog() => Tell(TimeChallengeDialogs.TimeOver(ResetTimeChallenge));

    private void TimeChallengeReminder()
    {
        Tell(TimeChallengeDialogs.Reminder());
        EventTimeChallengeActive?.Invoke();
    }

    private void StartChallenge()
    {
        // The period has to start before the save, so that the saved blob holds the end date by
        // which Initialize recognises an accepted challenge.
        StartPeriod();
        EventTimeChallengeStarted?.Invoke();
        GameManager.Instance.Save();
        Later(ShowOrlindaQuickHackDialog);
    }

    private void ResetTimeChallenge()
    {
        // Only the end date moves; coins already collected still count. With 600 of 1000 earned,
        // 400 remain to be earned in the new period.
        StartPeriod();
        EventTimeChallengeActive?.Invoke();
    }

    private void StartPeriod()
    {
        TimeChallengeActive = true;
        ActualTimeChallenge.EndDate = FernDateTime.UtcNow + s_period;
        CheckForEnd();
    }

    private void CheckForEnd()
    {
        if (!TimeChallengeActive || _isEnding)
        {
            return;
        }

        if (TimeLeft > s_asGoodAsOver)
        {
            // The cast drops the fraction of a second, so the check may come slightly early. With
            // 7200.9 seconds left it runs after 7200, and the remaining 0.9 lies well within the
            // five minutes that count as over.
            Later(CheckForEnd, (int)TimeLeft.TotalSeconds);
        }
        else
        {
            ShowNoTimeLeftDialog();
        }
    }

    private void OnCurrencyChanged(int currencyId, long amount)
    {
        // Spending does not lower the sum, because amounts of zero or less are skipped. Coins that
        // arrive after the end date are not counted either, until a new period begins.
        if (!TimeChallengeActive || currencyId != CurrencyIds.Money || amount <= 0 || TimeLeft <= TimeSpan.Zero)
        {
            return;
        }

        ActualTimeChallenge.AmountCollected += amount;
        MainUI.Instance.RefreshMoneyLevelUi();
        if (IsTargetReached)
        {
            ShowEndDialog();
        }
    }

    private void ShowEndDialog()
    {
        // Guards against a second reward, whether this challenge or the user's own list of rewards
        // records the first.
        if (_isEnding || ActualTimeChallenge.RewardCollected || GameManager.User.Rewards.Contains(TimeChallengeRules.CustomRewardId))
        {
            return;
        }

        // Set before the dialog is queued, as the wait may be long. It also stops CheckForEnd from
        // announcing that time is over to a player who has already won.
        _isEnding = true;
        WhenQuiet(() =>
        {
            MainUI.Instance.HideQuestText();
            Tell(TimeChallengeDialogs.Won(End));
        });
    }

    private void End()
    {
        (ActualTimeChallenge.Complete, TimeChallengeActive) = (true, false);
        EventTimeChallengeEnded?.Invoke();
        FernLoadingService.Instance.ShowLoading(waitForLoading: false);
        // The handlers are attached before the request, so that its answer cannot be missed.
        Backend.SubModulePlayer.OnReward += HandleReward;
        Backend.SubModulePlayer.OnRewardFail += HandleRewardFail;
        PlayerManager.Instance.Reward(TimeChallengeRules.CustomRewardId);
    }

    private void HandleReward(int rewardId)
    {
        // Detaching first keeps rewards granted later for other reasons from being handled here.
        Backend.SubModulePlayer.OnReward -= HandleReward;
        Backend.SubModulePlayer.OnRewardFail -= HandleRewardFail;
        FernLoadingService.Instance.HideLoading();
        ActualTimeChallenge.RewardCollected = true;
        GameManager.Instance.Save();
        if (ConfigManager.Config.CustomRewards[rewardId] is { Currency: { } currency, CurrencyAmount: > 0 and var amount })
        {
            FlyingTextService.Instance.SpawnFlyingText(
                $"+ {CurrencyHelper.GetAmountFormated(amount)}", MainUI.Instance.MiddleRect, sprite: SpriteService.IconOf(currency));
        }
    }

    private void HandleRewardFail(string message)
    {
        FernLoadingService.Instance.HideLoading();
        // The handlers stay attached, so the answer to the retry comes back to them, and a further
        // failure schedules another try 60 seconds later.
        Later(() => PlayerManager.Instance.Reward(TimeChallengeRules.CustomRewardId), RewardRetrySeconds);
    }
}
