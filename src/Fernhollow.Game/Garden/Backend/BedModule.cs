using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Kinds;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden.Backend;

/// <summary>The sub-module of a kind of garden in the shared bed: it sends what was done on the fields many actions at a time.</summary>
public abstract class BedModule<TSelf> : SubModule<TSelf>, IBedModule
    where TSelf : BedModule<TSelf>
{
    private readonly int _batchIntervalSeconds;
    private Dictionary<DateTime, List<FieldAction>> _actions = [];

    protected BedModule(int batchIntervalSeconds)
    {
        _batchIntervalSeconds = batchIntervalSeconds;
        Backend.OnSaving += SendFieldBulks;
        ResetFieldBulkCheck();
    }

    public event Action? OnSummerStorm;
    public event Action<string>? OnSummerStormFail;

    public void AddFieldAction(FieldActionType type, int fieldId, int productId = -1, int eventId = -1, int currencyId = 0)
    {
        var now = FernDateTime.UtcNow;
        _actions.TryAdd(now, []);
        _actions[now].Add(new(fieldId, type, eventId, productId, type == FieldActionType.remove ? currencyId : null));
    }

    // Never held back, not even by a batch under way: the call that needs these actions is about to queue up behind them.
    public void SendFieldBulks()
    {
        if (_actions.Count > 0)
        {
            var batch = _actions;
            _actions = [];
            ResetFieldBulkCheck();
            SendFieldBulk(batch);
        }
    }

    /// <summary>Puts the next automatic batch off by a whole interval.</summary>
    public void ResetFieldBulkCheck()
    {
        Backend.RemoveTimeCheck(SendFieldBulks);
        Backend.AddTimeCheck(SendFieldBulks, _batchIntervalSeconds, repeat: true);
    }

    public void StartSummerStorm(int currencyId, int price)
    {
        SendFieldBulks();
        PostSummerStorm(currencyId,
            _ =>
            {
                SubModule_Garden.Instance.BookStorm(currencyId, price);
                OnSummerStorm?.Invoke();
            },
            error => OnSummerStormFail?.Invoke(error));
    }

    /// <summary>Posts one batch: actions by the time at which they were done. A refusal is a critical error.</summary>
    protected abstract void SendFieldBulk(Dictionary<DateTime, List<FieldAction>> actions);

    /// <summary>Buys rain; needed only where the garden has a <see cref="GardenKind.RainType"/>.</summary>
    protected virtual void PostSummerStorm(int currencyId, Action<None> answered, Action<string> failed) =>
        throw new NotSupportedException($"{typeof(TSelf).Name} sells no rain.");
}
