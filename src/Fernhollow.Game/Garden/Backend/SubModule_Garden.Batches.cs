using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden.Backend;

// The fields book their actions at once; the server hears of them later, many at a time.
public sealed partial class SubModule_Garden
{
    protected override void SendFieldBulk(Dictionary<DateTime, List<FieldAction>> actions)
    {
        Log.Info("REQUEST: FIELD BULKS");
        var (products, changedSince) = (SubModule_Product.Instance, new HashSet<int>());
        products.OnProductsChanged += Note;
        Post(ApiCalls_Garden.GardenApply, new(ActualGardenId, actions, FernDateTime.UtcNow),
            answer =>
            {
                products.OnProductsChanged -= Note;
                HandleGardenApply((answer.ChangedProducts ?? []).Where(book => !changedSince.Contains(book.ProductId)));
            },
            Backend.RaiseCriticalError);

        // A figure that later actions have overtaken would offer seeds or room that the server lacks; their batch brings a fresh one.
        void Note(int productId, long amount) => changedSince.Add(productId);
    }

    private void HandleGardenApply(IEnumerable<ChangedProducts> changed)
    {
        foreach (var book in changed)
        {
            // A product that is still locked here waits in the level-up screen, which will book its first units.
            if (User.Products.GetValueOrDefault(book.ProductId) is { Level: > 0 } item)
            {
                (item.Amount, item.Level, item.Locked) = (book.Amount, book.Level, book.Locked);
            }
        }
    }
}
