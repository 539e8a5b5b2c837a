using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Model.Trade;

/// <summary>What the store charges, and what it remembers of a purchase.</summary>
public static class StoreRules
{
    extension(BoughtItem bought)
    {
        /// <summary>The first units that a player ever buys of a product are free; so many of them are left.</summary>
        public int FreeLeft(DataProduct product) => Math.Max(0, product.FreeInShop - bought.ProductsAll.GetValueOrDefault(product.Id));

        /// <summary>The coins for some units.</summary>
        public long GetPrice(DataProduct product, int amount) => (long)product.ShopPrice * Math.Max(0, amount - bought.FreeLeft(product));

        public void Note(int productId, int amount)
        {
            bought.ProductsAll[productId] = bought.ProductsAll.GetValueOrDefault(productId) + amount;
            bought.Products[productId] = bought.Products.GetValueOrDefault(productId) + amount;
        }
    }
}
