using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Model.Trade;

/// <summary>What the store charges, and what it remembers of a purchase.</summary>
public static class StoreRules
{
    extension(BoughtItem bought)
    {
        /// <summary>The coins for some units. The first that a player ever buys of a product are free.</summary>
        public long GetPrice(DataProduct product, int amount)
        {
            var freeLeft = Math.Max(0, product.FreeInShop - bought.ProductsAll.GetValueOrDefault(product.Id));
            return (long)product.ShopPrice * Math.Max(0, amount - freeLeft);
        }

        public void Note(int productId, int amount)
        {
            bought.ProductsAll[productId] = bought.ProductsAll.GetValueOrDefault(productId) + amount;
            bought.Products[productId] = bought.Products.GetValueOrDefault(productId) + amount;
        }
    }
}
