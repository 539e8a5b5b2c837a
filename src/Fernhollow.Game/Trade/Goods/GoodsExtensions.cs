/*
 * Gives a MarketItem its name, picture tag, stock and stock changes, so that callers need not tell
 * herbs from products. Members branch on IsHerb and use the item's Id either with the healer's
 * herbs or with the player's products.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Dwarves.Healer;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Goods;

/// <summary>What a traded product or herb shows, and the player's stock of it.</summary>
public static class GoodsExtensions
{
    private static FernConfigData Config => ConfigManager.Config;

    private static Submodule_DwarfHealer Healer => Submodule_DwarfHealer.Instance;

    extension(MarketItem item)
    {
        public string TranslatedName => item.IsHerb ? Config.Herbs[item.Id].TranslatedName : Config.Products[item.Id].TranslatedName;

        /// <summary>The tag that shows its picture inside a text.</summary>
        public string SpriteTag => $"<sprite name=\"{(item.IsHerb ? "Herb_" : "")}{item.Id}\">";

        /// <summary>Empty and locked for what the stock has no entry of.</summary>
        public Item Held => (item.IsHerb ? Healer.UserHerbs : GameManager.User.Products).GetValueOrDefault(item.Id) ?? new Item();

        // Level 0 means no room, which also covers an item without a stock entry, as Held then
        // returns a new Item. For herbs the storage to measure comes from their config.
        public long FreeRoom => item.Held.Level == 0 ? 0
            : item.IsHerb ? FieldManager.GetFreeHerbStorageAmount(item.Id, Config.Herbs[item.Id].StorageToUse)
            : FieldManager.GetFreeStorageAmount(item.Id);

        public void AddToStock(int amount)
        {
            // The declared delegate type lets the conditional choose between two method groups;
            // both take the id first and then the amount.
            Action<int, int> add = item.IsHerb ? Healer.AddHerbAmount : SubModule_Product.Instance.AddProductAmount;
            add(item.Id, amount);
        }

        public void Lock(int amount)
        {
            Action<int, int> reserve = item.IsHerb ? Healer.LockHerbAmount : SubModule_Product.Instance.LockProductAmount;
            reserve(item.Id, amount);
        }

        // Releases from the same stock that Lock reserves in, and hands comesBack on unchanged.
        public void Unlock(int amount, bool comesBack)
        {
            Action<int, int, bool> unlock = item.IsHerb ? Healer.UnlockHerbAmount : SubModule_Product.Instance.UnlockProductAmount;
            unlock(item.Id, amount, comesBack);
        }
    }
}
