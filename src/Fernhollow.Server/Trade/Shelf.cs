using Fernhollow.Model.Trade;

namespace Fernhollow.Server.Trade;

/// <summary>What a player holds of one product or herb, with the checks that offers and contracts share.</summary>
internal sealed class Shelf(Player player, MarketItem item)
{
    public bool IsUnlocked => Stored is { Level: > 0 };

    public long Free => Stored?.Amount ?? 0;

    public long Room => Stored is { Level: > 0 } held ? item.Room(player.Config, held) : 0;

    // TODO(dwarves): a herb's entry; Neighbourhood.HandOutAllowance then fills the neighbours' herbs as it does their products.
    private Item? Stored => item.IsHerb ? null : player.User.Products.GetValueOrDefault(item.Id);

    private Item Unlocked => Stored is { Level: > 0 } held ? held : throw new Refusal("product_not_unlocked");

    /// <summary>Sets units aside for a sale and takes the fee, which never comes back.</summary>
    public void PutUp(int amount, int price, int feePercent)
    {
        Refuse.Unless(item.IsIn(player.Config), Errors.UnknownId);
        var (prices, total) = (item.Prices(player.Config), (long)price * amount);
        Refuse.If(price < prices.Min || price > prices.Max, "invalid_price");
        Refuse.If(amount < 1 || total > int.MaxValue, Errors.InvalidAmount);
        Refuse.If(amount > Unlocked.Amount, Errors.NotEnoughProducts);
        player.Wallet.Pay(CurrencyIds.Money, TradeRules.Fee(total, feePercent));
        Unlocked.Amount -= amount;
        Unlocked.Locked += amount;
    }

    /// <summary>Pays for units and stores them.</summary>
    public void Purchase(int amount, int price)
    {
        Refuse.If(amount > item.Room(player.Config, Unlocked), "storage_capacity_exeeded");
        player.Wallet.Pay(CurrencyIds.Money, (long)price * amount);
        Unlocked.Amount += amount;
    }

    /// <summary>Makes reserved units free to use again.</summary>
    public void Release(int amount)
    {
        HandOver(amount);
        Unlocked.Amount += amount;
    }

    /// <summary>Takes reserved units away, since their buyer has them.</summary>
    public void HandOver(int amount) => Unlocked.Locked -= amount;
}
