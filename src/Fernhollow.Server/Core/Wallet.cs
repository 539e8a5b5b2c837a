namespace Fernhollow.Server.Core;

/// <summary>A player's currencies, which never fall below zero.</summary>
public sealed class Wallet(Player player)
{
    public long this[int currency] => player.User.Money.GetValueOrDefault(currency);

    public void Add(int currency, long amount)
    {
        Check(currency, amount);
        player.User.AddCurrency(currency, amount);
        player.Session.Features.Tell(feature => feature.OnEarned(player, currency, amount));
    }

    /// <summary>Takes the price, refusing the request if the player cannot afford it.</summary>
    public void Pay(int currency, long price)
    {
        Check(currency, price);
        Refuse.If(this[currency] < price, Errors.NotEnoughMoney);
        player.User.AddCurrency(currency, -price);
        player.Session.Features.Tell(feature => feature.OnSpent(player, currency, price));
    }

    private void Check(int currency, long amount)
    {
        player.Config.Currencies.Known(currency);
        Refuse.If(amount < 0, Errors.InvalidAmount);
    }
}
