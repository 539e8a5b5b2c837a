/*
 * Plays the removal of a blocker on a field and leaves the field free at the end. StartClearField
 * starts a timed process; a tent vanishes without help, while other blockers call a helper whose
 * arrival swaps the picture for an animated event object. The end of the process, or dynamite,
 * leads to Unblock, whereas entering another garden drops everything through ForgetClearing.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing.Processes;
using Fernhollow.Game.Garden.Blockers;
using Fernhollow.Game.Garden.Stage;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.MonsterPlants.Gardens;

// The visible work of removing a blocker, which the server has removed at once. It is always the quick kind, so nothing offers to skip it.
public sealed partial class MonsterGardenField : IClearedField
{
    private const int TentSeconds = 2, StaggerSteps = 5;
    private const float StaggerSeconds = 0.5f, HelperReach = 1150, HelperLift = 60;

    /// <summary>
    /// Doubles as the flag for work under way: while it is set, Refresh leaves the shield's time
    /// alone and clicks are ignored.
    /// </summary>
    private FernProcess? _clearing;
    private EventObject? _eventObject;
    private Node? _helperRow;

    public bool IsEventClearing => _clearing is not null;

    float IClearedField.X => Position.X;

    public void StartClearField()
    {
        var isTent = FieldBlockedState == FieldBlockedState.BlockedTent;
        _clearing = new FernProcess(isTent ? TentSeconds : ConfigManager.Config.Events[(int)FieldBlockedState].DurationVideo, video: true);
        _clearing.EventRefreshed += process => _shield.RefreshTime((int)process.Remaining);
        _clearing.EventEnded += _ => OnEventEnded();
        GameManager.Instance.Processor.AddProcess(_clearing);
        _clearing.Start();
        // Sets fields cleared together out of step, by half seconds: a draw of 3 adds 1.5 seconds.
        _clearing.AddSeconds(Chance.Range(0, StaggerSteps) * StaggerSeconds);
        if (isTent)
        {
            SpawnEventObject().ShowRemoval();
            return;
        }

        var premium = FieldBlockedState == FieldBlockedState.BlockedStump ? "_premium" : "";
        var icon = SpriteService.GetSprite(SpriteAtlasName.MainElementsAtlas, $"icon_{FieldBlockedState:D}_shield{premium}");
        _shield.ShowTime(icon, offersSkip: false, autoHide: false);
        CallHelper();
    }

    public void DeactivateShowTime() => _shield.Hide();

    public void CreateDynamitePremium()
    {
        SpawnEventObject();
        // The process must go before Unblock, which drops the reference to it.
        GameManager.Instance.Processor.RemoveProcess(_clearing);
        Unblock();
    }

    private void CallHelper()
    {
        _helperRow?.DestroyNow();
        // Shifting by -Position.X cancels the field's own place, so a field at 570 still gets a
        // row centred on the garden, and the helper's reach is the same for each field.
        _helperRow = Add(new Node("Helper") { SortingOrder = GardenOrders.Helpers }.At(Pivot, Anchor.Center, -Position.X, HelperLift));
        var helper = _helperRow.Add(new GardenHelper { HalfWidth = HelperReach });
        helper.EventTargetReached += () =>
        {
            SoundManager.Instance.PlayNormalSound(SoundNameElf.WoodBugStart);
            SpawnEventObject().ShowRemoval();
            helper.LeaveAndDestroy();
        };
        helper.StartClearField(FieldBlockedState, this, newSpawn: true, isVideo: true);
    }

    private EventObject SpawnEventObject()
    {
        // The event object takes the place of the still picture, so both are never seen at once.
        _blocker.Sprite = null;
        return _eventObject = EventManager.Instance.SpawnEventObject((int)FieldBlockedState, Spot, video: true);
    }

    private void OnEventEnded()
    {
        // The time may run out with the helper still on his way or already gone; both are allowed
        // for.
        _helperRow?.Find<GardenHelper>()?.LeaveAndDestroy();
        Unblock();
    }

    private void Unblock()
    {
        _eventObject?.TriggerEnd();
        _eventObject = null;
        _blocker.Sprite = null;
        _ground.Active = true;
        // Set here because no ShowContent follows; Refresh needs NotBlocked to show the plus sign
        // at rest.
        FieldBlockedState = FieldBlockedState.NotBlocked;
        _clearing = null;
        _shield.Hide();
    }

    private void ForgetClearing()
    {
        // Without this, the old process could end later and unblock a field that already shows
        // another garden.
        GameManager.Instance.Processor.RemoveProcess(_clearing);
        _eventObject?.DestroyNow();
        _helperRow?.DestroyNow();
        _clearing = null;
        _eventObject = null;
        _helperRow = null;
        _shield.Hide();
    }
}
