/*
 * Keeps the player's contest progress, cashbacks and loaded contest garden, and sends the requests
 * that change them. Both overviews are fetched whenever a save is loaded, and until they answer
 * the lists are empty. Each answer is first written into the shared state and then announced by an
 * event, so handlers can read the new values at once. Field actions are gathered by the base class
 * and sent in batches, for the garden that is loaded at that moment.
 */
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Park;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Park.Contests;

/// <summary>The progress in every contest but the park's, the contest garden and the cashback.</summary>
public sealed class SubModule_Contest() : BedModule<SubModule_Contest>(BatchIntervalSeconds)
{
    private const int BatchIntervalSeconds = 35;

    public event Action? OnContestOverview;
    public event Action<string>? OnContestOverviewFail;
    public event Action<ContestGarden>? OnContestGardenLoad;

    /// <summary>The server has booked a batch of field actions.</summary>
    public event Action? OnContestGardenApply;

    /// <summary>A threshold was collected; raised with it and the contest's id.</summary>
    public event Action<int, int>? OnContestCollectReward;

    public event Action<string>? OnContestCollectRewardFail;
    public event Action<string, PremiumBuyResponseData[]>? OnContestCollectOfferReward;

    /// <summary>Another name of <see cref="BedModule{TSelf}.OnSummerStorm"/>.</summary>
    public event Action? OnContestGardenSummerRain
    {
        add => OnSummerStorm += value;
        remove => OnSummerStorm -= value;
    }

    public event Action? OnCashbackOverview;
    public event Action<string>? OnCashbackOverviewFail;
    public event Action<int>? OnCashbackCollect;
    public event Action<string>? OnCashbackCollectFail;

    public List<ParkContests> Contests { get; private set; } = [];
    public List<CashbackData> Cashbacks { get; private set; } = [];
    public ContestGarden? ActualGarden { get; private set; }

    /// <summary>
    /// Sending field actions or a summer storm needs a loaded garden, so this throws rather than
    /// send a request without a contest.
    /// </summary>
    private int GardenId => ActualGarden?.ContestId ?? throw new InvalidOperationException("No contest garden has been loaded.");

    public void LoadGarden(int contestId)
    {
        // Waiting actions are sent under the id of the current garden, so they must leave before
        // the answer replaces it; otherwise they would be booked to the new contest.
        SendFieldBulks();
        Post(
            ApiCalls_Contest.GardenLoad,
            new(contestId),
            garden =>
            {
                ActualGarden = garden;
                OnContestGardenLoad?.Invoke(garden);
            },
            Backend.RaiseCriticalError);
    }

    public void CollectReward(int contestId, int points, string? offerId)
    {
        // The harvests that reached the threshold may still be waiting.
        SendFieldBulks();
        Post(
            ApiCalls_Contest.CollectReward,
            new(contestId, points),
            answer =>
            {
                // The entry is replaced by a changed copy before any event is raised, because the
                // overview screen redraws from this list in its handler.
                Contests.Set(Contests.Of(contestId) with { Collected = answer.Collected });
                // Raised only for a reward with an offer that brought at least one item, and
                // before the general event.
                if (offerId is not null && answer.Items is [_, ..] items)
                {
                    OnContestCollectOfferReward?.Invoke(offerId, items);
                }

                OnContestCollectReward?.Invoke(answer.Collected, contestId);
            },
            error => OnContestCollectRewardFail?.Invoke(error));
    }

    public void CollectCashback(int contestId) => Post(
        ApiCalls_Contest.CashbackCollect,
        new(contestId),
        answer =>
        {
            // Marked before the event, so that the screen's redraw finds the cashback collected
            // and keeps its button locked.
            Cashbacks.Set(Cashbacks.Of(contestId) with { Collected = true });
            OnCashbackCollect?.Invoke(answer.RewardedCoins);
        },
        error => OnCashbackCollectFail?.Invoke(error));

    protected override void OnRegister()
    {
        GardenManager.Instance.AddKind(new ContestGardens(this));
        // Subscribed rather than called once, so that each loaded save replaces the progress of
        // the one before.
        Backend.OnSaveLoaded += GetOverview;
        Backend.OnSaveLoaded += GetCashbackOverview;
        Initialized = true;
    }

    /// <summary>
    /// Keeps the grouping by time and turns each field action into the contest's own form. The
    /// garden's id and the clock are read when the batch is sent, not when the actions were done. A
    /// failure is raised as a critical error, unlike a failed collection, which has an event of its
    /// own.
    /// </summary>
    protected override void SendFieldBulk(Dictionary<DateTime, List<FieldAction>> actions) => Post(
        ApiCalls_Contest.GardenApply,
        new(
            actions.ToDictionary(at => at.Key, at => at.Value.ConvertAll(done => new ContestFieldAction(done.FieldId, done.Action))),
            GardenId,
            FernDateTime.UtcNow),
        _ => OnContestGardenApply?.Invoke(),
        Backend.RaiseCriticalError);

    protected override void PostSummerStorm(int currencyId, Action<None> answered, Action<string> failed) =>
        Post(ApiCalls_Contest.SummerRain, new(GardenId, currencyId), answered, failed);

    private void GetOverview() => Post(
        ApiCalls_Contest.Overview,
        answer =>
        {
            // An answer without progress becomes an empty list, so readers need no null check.
            Contests = answer.Progress ?? [];
            OnContestOverview?.Invoke();
        },
        error => OnContestOverviewFail?.Invoke(error));

    private void GetCashbackOverview() => Post(
        ApiCalls_Contest.CashbackOverview,
        answer =>
        {
            Cashbacks = answer.Cashbacks ?? [];
            OnCashbackOverview?.Invoke();
        },
        error => OnCashbackOverviewFail?.Invoke(error));
}
