/*
 * Applies the shelf's rules to the user's products, and keeps drops by drop type and then by
 * product. Taking either kind checks and subtracts the amount that User.Charged returns, not the
 * one asked for.
 */
namespace Fernhollow.Server.Core;

/// <summary>A player's stored products and drops.</summary>
public sealed class Stock(Player player) : Shelf(player, player.User.Products)
{
    /// <summary>The entry of a drop, refusing one that the player has never had.</summary>
    public Drop Drop(int productId, int dropType) => Owner.User.DropInventory.Known(dropType).StoredDrops.Known(productId);

    public override void Take(int id, long amount) => base.Take(id, Owner.User.Charged(amount));

    public void AddDrops(int productId, long amount, int dropType)
    {
        Refuse.If(amount < 0, Errors.InvalidAmount);
        // Called only for its refusal: a product without storage levels must not get as far as the
        // drop inventory.
        Owner.Config.OrderedStorage.Known(productId);
        Owner.User.AddDrops(productId, amount, dropType, Owner.Config);
    }

    public void TakeDrops(int productId, long amount, int dropType)
    {
        var drop = Drop(productId, dropType);
        var price = Owner.User.Charged(amount);
        Require(drop.Amount, price);
        drop.Amount -= price;
    }

    /// <summary>
    /// Each product has storage levels under its own id.
    /// </summary>
    protected override int StorageOf(int id) => Owner.Config.Products.Known(id).Id;
}
