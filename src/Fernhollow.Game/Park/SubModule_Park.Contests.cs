/*
 * Sends the player's contest actions to the server and keeps the contest list in step with the
 * answers. Both methods change ParkContests only once an answer has come, and raise their events
 * after that, so listeners read the new state; an error changes nothing here and only raises the
 * matching fail event.
 */
using Fernhollow.Model.Park;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Park;

// The park contest's pins and rewards.
public sealed partial class SubModule_Park
{
    public event Action<ParkCollectEventPinResponseData>? EventCollectEventPin;
    public event Action<string>? EventCollectEventPinFail;

    /// <summary>A threshold was collected; raised with it and the contest's id.</summary>
    public event Action<int, int>? EventCollectEventReward;

    public event Action<string>? EventCollectEventRewardFail;
    public event Action<string, PremiumBuyResponseData[]>? EventCollectEventOfferReward;

    public List<ParkContests> ParkContests { get; private set; } = [];

    public void CollectEventPin(string decoId, int eventId) => Post(
        ApiCalls_Park.CollectEventPin,
        new(ActualParkId, decoId),
        answer =>
        {
            // The answer's points replace the old figure instead of being added to it; the
            // contest's other values are carried over by the copy.
            ParkContests.Set(ParkContests.Of(eventId) with { Points = answer.Points });
            EventCollectEventPin?.Invoke(answer);
        },
        error => EventCollectEventPinFail?.Invoke(error));

    public void CollectEventReward(int contestId, int points, string? offerId) => Post(
        ApiCalls_Park.CollectEventReward,
        new(contestId, points),
        answer =>
        {
            ParkContests.Set(ParkContests.Of(contestId) with { Collected = answer.Collected });
            // The pattern needs at least one item, so a null or empty list raises no offer event
            // even when an offerId was given.
            if (offerId is not null && answer.Items is [_, ..] items)
            {
                EventCollectEventOfferReward?.Invoke(offerId, items);
            }

            EventCollectEventReward?.Invoke(answer.Collected, contestId);
        },
        error => EventCollectEventRewardFail?.Invoke(error));
}
