using Fernhollow.Model.Trade;
using Fernhollow.Server.Dwarves;

namespace Fernhollow.Server.Trade;

/// <summary>What a player holds of one product or herb, with the checks that offers and contracts share.</summary>
internal sealed class Holding(Player player, MarketItem item)
{
    public bool IsUnlocked => Store.IsUnlocked(item.Id);

    public long Free => Store[item.Id];

    public long Room => Store.Room(item.Id);

    private Shelf Store => item.IsHerb ? player.Herbs : player.Stock;

    /// <summary>Sets units aside for a sale and takes the fee, which never comes back.</summary>
    public void PutUp(int amount, int price, int feePercent)
    {
        Store.Unlocked(item.Id);
        var prices = item.Prices(player.Config);
        var total = (long)price * amount;
        Refuse.If(price < prices.Min || price > prices.Max, "invalid_price");
        Refuse.If(amount < 1 || total > int.MaxValue, Errors.InvalidAmount);
        Store.Reserve(item.Id, amount);
        player.Wallet.Pay(CurrencyIds.Money, TradeRules.Fee(total, feePercent));
    }

    /// <summary>Pays for units and stores them.</summary>
    public void Purchase(int amount, int price)
    {
        Store.Unlocked(item.Id);
        Refuse.If(amount > Room, "storage_capacity_exeeded");
        player.Wallet.Pay(CurrencyIds.Money, (long)price * amount);
        Store.Add(item.Id, amount);
    }

    /// <summary>Makes reserved units free to use again.</summary>
    public void Release(int amount) => Store.Release(item.Id, amount);

    /// <summary>Takes reserved units away, since their buyer has them.</summary>
    public void HandOver(int amount) => Store.TakeReserved(item.Id, amount);
}
