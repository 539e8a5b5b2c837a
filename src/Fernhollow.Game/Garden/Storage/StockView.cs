using Fernhollow.Game.Core;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Garden.Storage;

/// <summary>A stock of any kind as the screens need it: its picture, what is held, and the table of its storage levels.</summary>
internal sealed record StockView(Picture Picture, Item Held, int StorageId)
{
    /// <summary>0 while the stock is locked.</summary>
    public int Capacity => Row(Held.Level)?.Capacity ?? 0;

    private static FernConfigData Config => ConfigManager.Config;

    public static StockView OfProduct(int id, int? dropType = null)
    {
        var icon = Config.Products[id].ProductIcon;
        if (dropType is not { } type)
        {
            return new(new(icon), GameManager.User.Products[id], id);
        }

        var drop = GameManager.User.DropInventory[type].StoredDrops[id];
        return new(new(Config.GetDropTypeById(type)?.IconSprite, DropOf: icon), new Item { Amount = drop.Amount, Level = drop.Level }, id);
    }

    public DataStorage? Row(int level) => Config.OrderedStorage.GetValueOrDefault(StorageId)?.GetValueOrDefault(level);
}
