using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Garden.Kinds;

/// <summary>What the display's storage button shows.</summary>
/// <param name="Fill">How full the storage is; null for what has none.</param>
/// <param name="LacksSeeds">Whether nothing is left to sow.</param>
public readonly record struct ShownStock(Sprite? Icon, float? Fill = null, bool LacksSeeds = false)
{
    public static ShownStock OfSelectedProduct
    {
        get
        {
            var product = FieldManager.SelectedProduct ?? ConfigManager.Config.Products.Values.First();
            var stock = GameManager.User.Products.GetValueOrDefault(product.Id);
            return Of(product.ProductIcon, stock, product.Id) with { LacksSeeds = stock is not { Amount: not 0 } };
        }
    }

    public static ShownStock Of(Sprite? icon, Item? stock, int storageId)
    {
        if (stock is not { Amount: not 0 })
        {
            return new ShownStock(icon, Fill: 0);
        }

        var storage = ConfigManager.Config.OrderedStorage[storageId].GetValueOrDefault(stock.Level);
        return new ShownStock(icon, storage is null ? 1 : (float)stock.TotalAmount / storage.Capacity);
    }
}
