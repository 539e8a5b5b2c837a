using Fernhollow.Server.Garden;

namespace Fernhollow.Server.Attractions;

/// <summary>What the attractions that run on a clock and ask for food have in common.</summary>
internal static class Chores
{
    public const string NotRunning = "nothing_is_running", Running = "already_running";

    extension(Player player)
    {
        /// <summary>A number within bounds that both count.</summary>
        public int Roll(int least, int most) => player.Random.Next(least, most + 1);

        public T AnyOf<T>(IReadOnlyList<T> choices) => choices[player.Random.Next(choices.Count)];

        /// <summary>One of the products that the player can grow without a licence, or else of those that they start with.</summary>
        public int AnyFood(Func<DataProduct, bool> suits)
        {
            var growable = player.Config.Products.Values.Where(product => !product.IsPremium && player.MayGrow(product.Id)).ToList();
            return growable.Where(suits).ToList() is [_, ..] suitable ? player.AnyOf(suitable).Id : growable[0].Id;
        }

        /// <summary>Every kind of drop that the player has ever had, and so knows how to come by.</summary>
        public List<(int Type, int ProductId)> KnownDrops() =>
            [.. from kind in player.User.DropInventory from productId in kind.Value.StoredDrops.Keys select (kind.Key, productId)];
    }
}
