/*
 * Runs the contest overview: it picks the contest to show, draws its standing and sends what the
 * player collects. OnOpened chooses the contest, and Refresh then fills the ladder with either
 * rewards or cashback tiers. A collection waits for the answer of the park's module or the contest
 * module, whose events lead to Celebrate and so to another Refresh. Nothing is counted here: each
 * redraw reads the progress from the managers and modules. A ticker updates only the times and the
 * cashback button.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Game.Park.Contests;

/// <summary>The contest that runs or has just ended, with its rewards or its cashback; without one, the coming contests.</summary>
[Path("ParkEvent/UIContestOverview")]
public sealed partial class UIContestOverview : Screen
{
    /// <summary>How far the cashback's bar goes on above its top tier.</summary>
    private const int HeadroomPercent = 10;

    /// <summary>
    /// Chosen in OnOpened and kept until the next opening; null while the coming contests are
    /// shown, which the module events must allow for.
    /// </summary>
    private DataParkContest? _contest;

    private static FernConfigData Config => ConfigManager.Config;
    private static SubModule_Contest Module => SubModule_Contest.Instance;

    /// <summary>
    /// The cast to a nullable date makes Min return null when no contest is coming, where plain
    /// dates would throw.
    /// </summary>
    private static DateTime? NextStart => Config.ParkContest.Values
        .Where(next => next.Start > FernDateTime.UtcNow && !next.IsMiniContest).Min(next => (DateTime?)next.Start);

    protected override void Initialize()
    {
        AddCloseButtonSound();
        Add(new SecondTicker(RefreshTimer));
        InformationButton.Clicked.Add(OpenInformation);
        CashbackButton.Clicked.Add(CollectCashback);

        var park = SubModule_Park.Instance;
        Module.OnContestCollectReward += HandleCollect;
        // A failure only ends the waiting; the standing has not changed, so nothing is redrawn.
        Module.OnContestCollectRewardFail += _ => StopAwaiting();
        Module.OnCashbackCollect += coins => Celebrate(coins, SpriteService.IconOf(CurrencyIds.Premium));
        Module.OnCashbackCollectFail += _ => StopAwaiting();
        park.EventCollectEventReward += HandleCollect;
        park.EventCollectEventRewardFail += _ => StopAwaiting();
        // Pins are worth points, so a pin collected while this is open moves the bar.
        park.EventCollectEventPin += _ => Refresh();
    }

    protected override void OnOpened()
    {
        // A finished contest is shown only to those who have something in it; anyone else sees the
        // coming ones.
        _contest = ContestManager.GetShownContest() is { } contest && (contest.End > FernDateTime.UtcNow || HasTakenPart(contest))
            ? contest
            : null;
        (_standing.Active, _coming.Active) = (_contest is not null, _contest is null);
        _dialog.Title.Text = _contest?.TranslatedName ?? "Contest_Coming".Translate();
        // The rules stay available without a shown contest if there is a latest one;
        // OpenInformation relies on this check.
        InformationButton.Active = (_contest ?? Config.LatestContest(FernDateTime.UtcNow)) is not null;
        if (_contest is null)
        {
            _coming.Show(Config.ParkContest.Values
                .Where(next => next.End > FernDateTime.UtcNow && !next.IsMiniContest).OrderBy(next => next.Start));
        }

        Refresh();
    }

    /// <summary>
    /// Cashback contests are measured by coins from their own list, the others by points.
    /// </summary>
    private static bool HasTakenPart(DataParkContest contest) => contest.ContestType is ParkContestType.cashback
        ? Module.Cashbacks.Of(contest.Id).TotalCoins > 0
        : ContestManager.ProgressIn(contest).Points > 0;

    private void Refresh()
    {
        // The module events can arrive while only the coming contests are on show.
        if (_contest is not { } contest)
        {
            return;
        }

        _emblem.Sprite = contest.Emblem;
        _description.Text = contest.Description;
        _points.Icon.Sprite = contest.IconSprite;
        _spent.Active = _payout.Active = contest.ContestType is ParkContestType.cashback;
        if (_payout.Active)
        {
            ShowCashback(Module.Cashbacks.Of(contest.Id));
        }
        else
        {
            ShowRewards(contest, ContestManager.ProgressIn(contest));
        }

        // Comes last because the cashback button depends on the payout's active state, set above.
        RefreshTimer();
    }

    private void RefreshTimer()
    {
        if (_contest is { } contest)
        {
            _timer.Text = contest.Countdown;
            if (contest.End < FernDateTime.UtcNow && NextStart is { } next)
            {
                _timer.Text += $"<br>{"Contest_Next_Pin".Translate()} {TimeHelper.GetTimeString(TimeType.OnlyTwo, next)}";
            }

            // The cashback can be collected only once the contest is over, and only once. The
            // ticker opens the button when the end passes with the screen open.
            CashbackButton.Interactable = _payout.Active
                && contest.End < FernDateTime.UtcNow && !Module.Cashbacks.Of(contest.Id).Collected;
        }
    }

    private void ShowRewards(DataParkContest contest, ParkContests progress)
    {
        var most = Config.GetMaxContestPoints(contest.Id);
        // The row at this threshold alone gets a collect action, so its card is the one that
        // shakes.
        var next = Config.CollectableThreshold(progress);
        // Points beyond the top prize are not shown: 1200 with a top of 1000 reads as 1000 of
        // 1000.
        _points.Label.Text = CurrencyHelper.OutOf(Math.Min(progress.Points, most), most);
        // The cast comes before the division, as whole numbers would give zero for any share below
        // the top.
        _ladder.Reset((float)progress.Points / most, hasTopPrize: true);
        foreach (var row in Config.GetContestRewards(contest.Id))
        {
            var needed = row.NeededPoints;
            // Collected holds a threshold, not a count: at 300, the rows for 100, 200 and 300 are
            // all done.
            var isCollected = progress.Collected >= row.NeededPoints;
            var prize = new EventSliderEntry(row, isCollected, needed == next ? () => CollectReward(contest, row) : null);
            _ladder.AddRung((float)needed / most, Mark(needed, progress.Points >= needed, isCollected), prize, Need(needed));
        }
    }

    private void ShowCashback(CashbackData cashback)
    {
        // Leaves room above the top tier, as no prize stands on the bar's end. With a top of 1000
        // coins the bar ends at 1100, so that tier's mark stands at about 0.91.
        float most = Config.GetMaxCashbackPoints() * (100 + HeadroomPercent) / 100;
        _points.Label.Text = CurrencyHelper.GetAmountFormated(cashback.TotalCoins);
        CashbackButton.Text = CurrencyHelper.GetAmountFormated(Config.CashbackFor(cashback.TotalCoins));
        _ladder.Reset(cashback.TotalCoins / most, hasTopPrize: false);
        foreach (var tier in Config.Cashback.Values)
        {
            var needed = tier.MinCoins;
            var isReached = cashback.TotalCoins >= tier.MinCoins;
            // Reached is passed twice: a tier has no collected state of its own, so its mark goes
            // from locked straight to done.
            _ladder.AddRung(needed / most, Mark(needed, isReached, isReached), CashbackEntry(tier.Percentage, isReached), Need(needed));
        }
    }

    private void CollectReward(DataParkContest contest, DataParkContestRewards row)
    {
        // A player without a guild is asked before guild experience is collected; declining sends
        // nothing.
        if (row.RewardType is ParkContestRewardTyp.GuildXP && !GameManager.User.HasGuild)
        {
            GameManager.OpenPopup<UISimplePopup>(new SimplePopupData
            {
                HeaderTranslationTag = "popup_contest_guild_reward_no_guild_header",
                DescriptionTranslationTag = "popup_contest_guild_reward_no_guild_description",
                AcceptTranslationTag = "lastproduct_accept",
                DeclineTranslationTag = "lastproduct_decline",
                AcceptAction = Send,
                CloseOnAccept = true,
                CloseOnDecline = true,
            });
        }
        else
        {
            Send();
        }

        void Send()
        {
            // The waiting begins before the request and is ended by Celebrate or by a failure
            // event.
            AwaitAnswer(showOverlay: false);
            if (contest.ContestType is ParkContestType.park)
            {
                SubModule_Park.Instance.CollectEventReward(contest.Id, row.NeededPoints, row.OfferId);
            }
            else
            {
                Module.CollectReward(contest.Id, row.NeededPoints, row.OfferId);
            }
        }
    }

    private void CollectCashback()
    {
        AwaitAnswer(showOverlay: false);
        // The button belongs to the standing, which is active only with a contest, so the contest
        // is not null here.
        Module.CollectCashback(_contest!.Id);
    }

    private void HandleCollect(int collected, int contestId)
    {
        // The event carries only the threshold, so the reward is found by it. It must match a row
        // of that contest exactly, or First throws.
        var row = Config.GetContestRewards(contestId).First(row => row.NeededPoints == collected);
        Celebrate(row.Amount, RewardData.Of(row.Reward).RewardSprite);
    }

    private void Celebrate(int amount, Sprite? picture)
    {
        StopAwaiting();
        FlyingTextService.Instance.SpawnFlyingText($"+{CurrencyHelper.GetAmountFormated(amount)}", _ladder, sprite: picture);
        _sparkles.Play();
        // Redraws last, from progress that the contest module has already updated; the flying text
        // is placed on the ladder itself, which stays while its rungs are replaced.
        Refresh();
    }

    /// <summary>
    /// The button is active only if one of the two contests was found on opening, so the result is
    /// taken as not null.
    /// </summary>
    private void OpenInformation() => GameManager.OpenPopup<UIContestInformation>(
        new ContestInformationPopUpData(_contest ?? Config.LatestContest(FernDateTime.UtcNow)!));
}
