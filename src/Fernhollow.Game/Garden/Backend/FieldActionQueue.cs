using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden.Backend;

/// <summary>Collects field actions and has them sent in batches: one at a time, at regular intervals, on saving and on demand.</summary>
public sealed class FieldActionQueue
{
    private readonly List<Action> _afterNextBatch = [];
    private readonly BackendCoreModule _backend;
    private readonly int _intervalSeconds;
    private readonly Sender _send;
    private Dictionary<DateTime, List<FieldAction>> _actions = [];
    private bool _isBatchUnderWay;
    private bool _isFlushWaiting;

    public FieldActionQueue(BackendCoreModule backend, int intervalSeconds, Sender send)
    {
        (_backend, _intervalSeconds, _send) = (backend, intervalSeconds, send);
        _backend.OnSaving += SendDue;
        RestartInterval();
    }

    /// <summary>Posts one batch, and tells when its answer has been booked, or why it failed.</summary>
    public delegate void Sender(Dictionary<DateTime, List<FieldAction>> actions, Action answered, Action<string> failed);

    public void Add(FieldAction action)
    {
        var now = FernDateTime.UtcNow;
        _actions.TryAdd(now, []);
        _actions[now].Add(action);
    }

    /// <summary>Sends what is queued: now, or as soon as the batch under way has been answered.</summary>
    /// <param name="then">Runs once the server has these actions, and at once if there are none; not at all if their batch fails.</param>
    public void Flush(Action? then = null)
    {
        if (_actions.Count == 0)
        {
            then?.Invoke();
            return;
        }

        if (then is not null)
        {
            _afterNextBatch.Add(then);
        }

        RestartInterval();
        _isFlushWaiting = _isBatchUnderWay;
        if (!_isBatchUnderWay)
        {
            Send();
        }
    }

    public void RestartInterval()
    {
        _backend.RemoveTimeCheck(SendDue);
        _backend.AddTimeCheck(SendDue, _intervalSeconds, repeat: true);
    }

    private void SendDue() => Flush();

    private void Send()
    {
        var batch = _actions;
        var followers = _afterNextBatch.ToList();
        _actions = [];
        _isBatchUnderWay = true;
        _afterNextBatch.Clear();
        _send(
            batch,
            () =>
            {
                Settle();
                followers.ForEach(follower => follower());
            },
            error =>
            {
                Settle();
                _backend.RaiseCriticalError(error);
            });
    }

    private void Settle()
    {
        _isBatchUnderWay = false;
        if (_isFlushWaiting)
        {
            Flush();
        }
    }
}
