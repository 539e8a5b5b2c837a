using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden.Backend;

// The fields book their actions at once; the server hears of them later, many at a time.
public sealed partial class SubModule_Garden
{
    private const int BatchIntervalSeconds = 20;

    private readonly FieldActionQueue _queue;
    private readonly HashSet<int> _changedSinceBatch = [];

    public SubModule_Garden() => _queue = new FieldActionQueue(Backend, BatchIntervalSeconds, SendFieldBulk);

    public void AddFieldAction(FieldActionType fieldActionType, int fieldId, int productId = -1, int eventId = -1, int currencyId = 0) =>
        _queue.Add(new(fieldId, fieldActionType, eventId, productId, fieldActionType == FieldActionType.remove ? currencyId : null));

    /// <summary>Sends the queued actions, before a call whose result depends on them.</summary>
    public void SendFieldBulks() => _queue.Flush();

    /// <summary>Puts the next automatic batch off by a whole interval.</summary>
    public void ResetFieldBulkCheck() => _queue.RestartInterval();

    private void SendFieldBulk(Dictionary<DateTime, List<FieldAction>> actions, Action<bool> settled)
    {
        Log.Info("REQUEST: FIELD BULKS");
        _changedSinceBatch.Clear();
        Post(ApiCalls_Garden.GardenApply, new(ActualGardenId, actions, FernDateTime.UtcNow),
            answer =>
            {
                HandleGardenApply(answer.ChangedProducts ?? []);
                settled(true);
            },
            error =>
            {
                settled(false);
                Backend.RaiseCriticalError(error);
            });
    }

    // A figure that later actions have overtaken would offer seeds or room that the server lacks; their batch brings a fresh one.
    private void HandleGardenApply(IEnumerable<ChangedProducts> changed)
    {
        foreach (var book in changed.Where(book => !_changedSinceBatch.Contains(book.ProductId)))
        {
            // A product that is still locked here waits in the level-up screen, which will book its first units.
            if (User.Products.GetValueOrDefault(book.ProductId) is { Level: > 0 } item)
            {
                (item.Amount, item.Level, item.Locked) = (book.Amount, book.Level, book.Locked);
            }
        }
    }
}
