namespace Fernhollow.Model.Core;

/// <summary>The ids from 9000 up as plain numbers, which is how wallets, prices and rewards carry them.</summary>
public static class CurrencyIds
{
    /// <summary>Every product id lies below this one.</summary>
    public const int First = Money;

    public const int Money = (int)CurrenciesEnum.Money;
    public const int Premium = (int)CurrenciesEnum.Premium;
    public const int RainbowCoins = (int)CurrenciesEnum.RainbowCoins;
    public const int BillionairCoins = (int)CurrenciesEnum.BillionairCoins;
    public const int DecorationTickets = (int)CurrenciesEnum.DecorationTickets;

    // These are shown like currencies, but no wallet holds them.
    public const int Experience = 9002;
    public const int Garden = 9003;
    public const int GuildPoints = 9009;
    public const int GuildMemberSlots = 9010;
}
