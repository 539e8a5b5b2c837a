using Fernhollow.Model.Garden;

namespace Fernhollow.Server.Garden;

/// <summary>The storage: making room by upgrading it or by throwing stock away.</summary>
internal sealed class StorageFeature : ServerFeature
{
    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Product.UpgradeStorage, Upgrade);
        routes.Map(ApiCalls_Product.DeleteProducts, Discard);
    }

    private static void Upgrade(Player player, ProductUpgradeData request)
    {
        // TODO(attractions): the animals' stocks.
        Refuse.If(request.IsAnimal, Errors.NotAvailable);
        if (request.DropType == 0)
        {
            PayUpgrade(player, request, fromLevel: player.Stock.Unlocked(request.ProductId).Level++);
        }
        else
        {
            PayUpgrade(player, request, fromLevel: player.Stock.Drop(request.ProductId, request.DropType).Level++);
        }
    }

    private static void PayUpgrade(Player player, ProductUpgradeData request, int fromLevel)
    {
        var levels = player.Config.OrderedStorage.Known(request.ProductId);
        Refuse.Unless(levels.ContainsKey(fromLevel + 1), Errors.MaxLevelReached);
        var row = levels[fromLevel];
        Refuse.Unless(request.Currency == row.Currency || request.Currency == row.PremiumCurrency, Errors.InvalidRequest);
        player.Wallet.Pay(request.Currency, request.Currency == row.Currency ? row.UpgradeCost : row.PremiumUpgradeCost);
    }

    private static void Discard(Player player, DeleteProductRequestData request)
    {
        // TODO(attractions): the animals' stocks.
        Refuse.If(request.IsAnimal, Errors.NotAvailable);
        var amount = player.User.DevMode ? 0 : request.Amount;
        if (request.DropType is { } dropType)
        {
            player.Stock.TakeDrops(request.ProductId, amount, dropType);
        }
        else
        {
            player.TakeSparingSeeds(request.ProductId, amount);
        }
    }
}
