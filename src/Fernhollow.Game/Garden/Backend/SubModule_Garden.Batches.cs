using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden.Backend;

// The fields book their actions at once; the server hears of them later, many at a time.
public sealed partial class SubModule_Garden
{
    private readonly HashSet<int> _changedSinceBatch = [];

    protected override void PostBatch(Dictionary<DateTime, List<FieldAction>> actions, Action answered, Action<string> failed)
    {
        Log.Info("REQUEST: FIELD BULKS");
        _changedSinceBatch.Clear();
        Post(ApiCalls_Garden.GardenApply, new(ActualGardenId, actions, FernDateTime.UtcNow),
            answer =>
            {
                HandleGardenApply(answer.ChangedProducts ?? []);
                answered();
            },
            failed);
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
