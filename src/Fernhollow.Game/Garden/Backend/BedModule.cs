using Fernhollow.Game.Core.Backend;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden.Backend;

/// <summary>A garden's sub-module that collects the actions on its fields, and posts what depends on them only after them.</summary>
public abstract class BedModule<TSelf> : SubModule<TSelf>, IBedModule
    where TSelf : BedModule<TSelf>
{
    private readonly FieldActionQueue _queue;

    protected BedModule(int batchIntervalSeconds) => _queue = new FieldActionQueue(Backend, batchIntervalSeconds, PostBatch);

    public event Action? OnSummerStorm;
    public event Action<string>? OnSummerStormFail;

    public void AddFieldAction(FieldActionType type, int fieldId, int productId = -1, int eventId = -1, int currencyId = 0) =>
        _queue.Add(new(fieldId, type, eventId, productId, type == FieldActionType.remove ? currencyId : null));

    public void SendFieldBulks() => _queue.Flush();

    /// <summary>Puts the next automatic batch off by a whole interval.</summary>
    public void ResetFieldBulkCheck() => _queue.RestartInterval();

    public void StartSummerStorm(int currencyId, int price) => AfterActions(() => PostSummerStorm(currencyId,
        _ =>
        {
            SubModule_Garden.Instance.BookStorm(currencyId, price);
            OnSummerStorm?.Invoke();
        },
        error => OnSummerStormFail?.Invoke(error)));

    /// <summary>Runs a post once the server has all actions; not at all if their batch fails.</summary>
    protected void AfterActions(Action post) => _queue.Flush(post);

    /// <inheritdoc cref="FieldActionQueue.Sender"/>
    protected abstract void PostBatch(Dictionary<DateTime, List<FieldAction>> actions, Action answered, Action<string> failed);

    protected abstract void PostSummerStorm(int currencyId, Action<None> answered, Action<string> failed);
}
