/*
 * Routes storage requests to whichever part of the player's stock they concern. Upgrade leaves
 * ordinary products to Stock, while animal products and drops raise their own Level and share
 * PayUpgrade, which checks and charges. Discard likewise picks one of three places to take from.
 */
using Fernhollow.Model.Garden;
using Fernhollow.Server.Attractions.Animals;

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
        if (request.IsAnimal)
        {
            var storageId = player.Config.Animals.Known(request.ProductId).StorageToUse;
            // Level++ hands over the level held before the upgrade, so going from 3 to 4 is
            // charged by row 3.
            PayUpgrade(player, storageId, request.Currency, player.Farm.Inventory.Known(request.ProductId).Level++);
        }
        else if (request.DropType == 0)
        {
            player.Stock.Upgrade(request.ProductId, request.Currency);
        }
        else
        {
            PayUpgrade(player, request.ProductId, request.Currency, player.Stock.Drop(request.ProductId, request.DropType).Level++);
        }
    }

    /// <summary>
    /// Each row holds the cost of leaving its level, so without a row for fromLevel + 1 the upgrade
    /// is refused. The currency must be one of the row's two, and decides which cost applies.
    /// </summary>
    internal static void PayUpgrade(Player player, int storageId, int currency, int fromLevel)
    {
        var levels = player.Config.OrderedStorage.Known(storageId);
        Refuse.Unless(levels.ContainsKey(fromLevel + 1), Errors.MaxLevelReached);
        var row = levels[fromLevel];
        Refuse.Unless(currency == row.Currency || currency == row.PremiumCurrency, Errors.InvalidRequest);
        player.Wallet.Pay(currency, currency == row.Currency ? row.UpgradeCost : row.PremiumUpgradeCost);
    }

    private static void Discard(Player player, DeleteProductRequestData request)
    {
        if (request.DropType is { } dropType)
        {
            player.Stock.TakeDrops(request.ProductId, request.Amount, dropType);
        }
        else if (request.IsAnimal)
        {
            player.TakeAnimalProducts(request.ProductId, request.Amount);
        }
        else
        {
            player.TakeSparingSeeds(request.ProductId, request.Amount);
        }
    }
}
