using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing.Processes;
using Fernhollow.Game.Garden.Blockers;
using Fernhollow.Game.Garden.Stage;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Game.Garden.Fields;

// The blocker on the field, and its removal by a garden helper.
public sealed partial class Field : IClearedField
{
    // Removals that start together end one by one.
    private const int StaggerSteps = 5;
    private const float StaggerSeconds = 0.5f;

    private FernProcess? _eventProcess;
    private EventObject? _eventObject;
    private GardenHelper? _gardenHelper;

    public FieldBlockedState FieldBlockedState { get; private set; }

    /// <summary>Whether the blocker is being removed.</summary>
    public bool IsEventClearing => _eventProcess is not null;

    /// <summary>The server's key of the blocker, for the removal screens.</summary>
    public int BlockerKey { get; private set; }

    public bool IsFree => FieldBlockedState == FieldBlockedState.NotBlocked;

    float IClearedField.X => Position.X - (FieldsUi.Instance.Width / 2);

    // Aphids stop only the harvest.
    private bool IsWorkable => IsFree || FieldBlockedState == FieldBlockedState.BlockedAphids;

    /// <summary>Where blockers stand: its pivot is the point at which a plant is rooted.</summary>
    public Node GetEventParent() => _picture.Spot;

    public int GetRemainingEventClearingTime() => (int)Math.Max(_eventProcess?.Remaining ?? 0, 0);

    public void SetGardenEvent(FieldBlockedState blockedState)
    {
        ForgetBlocker();
        FieldBlockedState = blockedState;
        switch (blockedState)
        {
            case FieldBlockedState.BlockedMole or FieldBlockedState.BlockedWeed or FieldBlockedState.BlockedTent:
                SpawnEventObject(video: false);
                break;
            case FieldBlockedState.BlockedAphids:
                SpawnEventObject(video: false);
                _productionProcess?.AddSeconds(GrowthLeft);
                break;
            case not (FieldBlockedState.NotBlocked or FieldBlockedState.BlockedStump or FieldBlockedState.BlockedStone):
                throw new ArgumentOutOfRangeException(nameof(blockedState), blockedState, null);
        }

        RefreshFieldVisuals();
    }

    /// <summary>Aphids arrive from another field, and the server is told at once.</summary>
    public void SpreadAphids()
    {
        SetGardenEvent(FieldBlockedState.BlockedAphids);
        _kind.Report(FieldActionType.fieldevent, FieldId, (int)GardenEvents.Aphids);
        _kind.SendReports();
    }

    /// <summary>Starts and counts a removal that the caller has paid for and reports.</summary>
    /// <param name="video">It is the quick kind, paid with a video or premium currency.</param>
    /// <param name="instant">It takes a few seconds at most, and ends one that is running.</param>
    public void StartClearField(bool video, bool instant)
    {
        if (IsEventClearing && instant)
        {
            EndClearField();
            return;
        }

        var duration = Config.RemovalSeconds(FieldBlockedState, GameManager.User, video, instant);
        GameManager.User.CountRemoval(FieldBlockedState);
        if (_eventProcess is { } running)
        {
            // A joint removal has reached a field that has its helper already: the earlier end holds.
            running.ReduceTime(Math.Max(running.Remaining - duration, 0));
            return;
        }

        CreateClearFieldProcess(duration, video).AddSeconds(Chance.Range(0, StaggerSteps) * StaggerSeconds);
        if (FieldBlockedState != FieldBlockedState.BlockedTent)
        {
            CallHelper(walksIn: true, video);
        }

        _shield.Hide();
        ShowTimer(autoDeactivate: false);
    }

    /// <summary>Ends a running removal at the next tick.</summary>
    public void EndClearField() => _eventProcess?.ReduceTime(_eventProcess.Remaining + LastMoment);

    public void CreateDynamitePremium()
    {
        SpawnEventObject(video: true);
        Unblock();
    }

    /// <summary>Resumes a removal that was found under way; its time may be up already.</summary>
    private void ClearField(int duration)
    {
        CreateClearFieldProcess(duration, video: false);
        if (FieldBlockedState is FieldBlockedState.BlockedMole or FieldBlockedState.BlockedWeed)
        {
            CallHelper(walksIn: false, video: false);
        }
        else if (FieldBlockedState != FieldBlockedState.BlockedTent)
        {
            (_eventObject ?? SpawnEventObject(video: false)).ShowRemoval();
        }
    }

    private FernProcess CreateClearFieldProcess(int duration, bool video)
    {
        _eventProcess = Run(new FernProcess(duration, video));
        _eventProcess.EventRefreshed += _ => RefreshShieldTimer();
        _eventProcess.EventEnded += _ => OnEventEnded();
        return _eventProcess;
    }

    private EventObject SpawnEventObject(bool video)
    {
        _eventObject?.DestroyNow();
        _picture.Obstacle = null;
        return _eventObject = EventManager.Instance.SpawnEventObject((int)FieldBlockedState, GetEventParent(), video);
    }

    private void CallHelper(bool walksIn, bool video)
    {
        var helper = _gardenHelper = EventManager.Instance.SpawnGardenHelper(FieldId / GardenRules.Columns);
        helper.EventTargetReached += () => OnGardenhelperTargetReached(helper);
        helper.StartClearField(FieldBlockedState, this, walksIn, video);
    }

    private void OnGardenhelperTargetReached(GardenHelper helper)
    {
        switch (FieldBlockedState)
        {
            case FieldBlockedState.BlockedMole:
                helper.HideFigure();
                break;
            case FieldBlockedState.BlockedWeed:
                helper.SpawnWeed();
                break;
            case FieldBlockedState.BlockedAphids:
                helper.LeaveAndDestroy();
                break;
            case FieldBlockedState.BlockedStump:
                SoundManager.Instance.PlayNormalSound(SoundNameElf.WoodBugStart);
                goto case FieldBlockedState.BlockedStone;
            case FieldBlockedState.BlockedStone:
                SpawnEventObject(_eventProcess?.Video == true);
                helper.LeaveAndDestroy();
                break;
        }

        _eventObject?.ShowRemoval();
    }

    private void OnEventEnded()
    {
        if (_gardenHelper.Exists())
        {
            _gardenHelper.LeaveAndDestroy();
        }

        if (FieldBlockedState == FieldBlockedState.BlockedAphids && GrowthLeft >= NearlyRipeSeconds)
        {
            _productionProcess?.ReduceTime(GrowthLeft / 2);
        }

        Unblock();
        Forget(ref _eventProcess);
        DeactivateShowTime();
    }

    private void Unblock()
    {
        _eventObject?.TriggerEnd();
        _eventObject = null;
        FieldBlockedState = FieldBlockedState.NotBlocked;
        RefreshFieldVisuals();
    }

    private void ForgetBlocker()
    {
        _eventObject?.DestroyNow();
        _gardenHelper?.DestroyNow();
        _eventObject = null;
        _gardenHelper = null;
        FieldBlockedState = FieldBlockedState.NotBlocked;
        Forget(ref _eventProcess);
    }
}
