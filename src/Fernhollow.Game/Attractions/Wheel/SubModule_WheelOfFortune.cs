/*
 * Holds the spin counts and the next prize, and sends the wheel's requests to the server. Each
 * successful answer passes through Take, which stores the numbers and then raises the event for
 * that request. Failures raise an event of their own and leave the numbers unchanged. Screens read
 * the properties and listen to the events.
 */
using Fernhollow.Game.Core.Backend;
using Fernhollow.Model.Attractions;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Attractions.Wheel;

/// <summary>Keeps the wheel's numbers, all of which are the server's.</summary>
public sealed class SubModule_WheelOfFortune : SubModule<SubModule_WheelOfFortune>
{
    public event Action? OnOverview;
    public event Action<string>? OnOverviewFail;
    public event Action? OnSpinCollected;
    public event Action<string>? OnSpinCollectedFail;
    public event Action<WheelOfFortuneCollectItemData>? OnItemCollected;
    public event Action<string>? OnItemCollectedFail;
    public event Action? OnSpinsChanged;

    /// <summary>The prize that the next spin will win; 0 until the server has said.</summary>
    public int NextItem { get; private set; }

    public int FreeSpinsLeft { get; private set; }

    public int VideoSpinsLeft { get; private set; }

    public int Spins
    {
        get;
        set
        {
            field = value;
            // Raised on each assignment, even if the number stays the same, so listeners also
            // learn of a new NextItem.
            OnSpinsChanged?.Invoke();
        }
    }

    public void GetOverview() =>
        Post(ApiCalls_WheelOfFortune.Overview, answer => Take(answer, OnOverview), error => OnOverviewFail?.Invoke(error));

    public void CollectFreeSpin()
    {
        // A second press while the first request is under way sends nothing.
        if (!Backend.IsPending(ApiCalls_WheelOfFortune.Collect_Free))
        {
            CollectSpin(ApiCalls_WheelOfFortune.Collect_Free);
        }
    }

    /// <summary>The server has credited a video's spin by now, so the overview holds it.</summary>
    public void AdSuccess() => CollectSpin(ApiCalls_WheelOfFortune.Overview);

    public void CollectItem() => Post(
        ApiCalls_WheelOfFortune.Collect_Item,
        answer => Take(answer, () => OnItemCollected?.Invoke(answer)),
        error =>
        {
            OnItemCollectedFail?.Invoke(error);
            Log.Error($"Error: {error}");
            // Listeners hear of the failure first. The overview then restores the server's
            // numbers, since the screen has already taken off a spin.
            GetOverview();
        });

    /// <summary>
    /// Raises no event, so a caller that needs the display updated must see to it.
    /// </summary>
    public void ResetCollectableSpins(int freeSpins, int adSpins) => (FreeSpinsLeft, VideoSpinsLeft) = (freeSpins, adSpins);

    private void CollectSpin(Call<None, WheelOfFortuneBaseData> call) =>
        Post(call, answer => Take(answer, OnSpinCollected), error => OnSpinCollectedFail?.Invoke(error));

    private void Take(WheelOfFortuneBaseData answer, Action? then)
    {
        (FreeSpinsLeft, VideoSpinsLeft, NextItem) = (answer.FreeSpinsLeft, answer.VideoSpinsLeft, answer.NextItem);
        // Assigned last, because its event may start a refill that already needs the new NextItem.
        Spins = answer.SpinCredits;
        then?.Invoke();
    }
}
