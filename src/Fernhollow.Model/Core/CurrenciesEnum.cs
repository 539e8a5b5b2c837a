namespace Fernhollow.Model.Core;

/// <summary>The currencies, by their ids.</summary>
public enum CurrenciesEnum
{
    Money = 9000,
    Premium = 9001,
    RainbowCoins = 9006,
    BillionairCoins = 9007,
    DecorationTickets = 9008,
}
