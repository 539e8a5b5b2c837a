using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Currency;

namespace Fernhollow.Game.Premium.Payment;

/// <summary>A price in real money, as a number and as the store writes it.</summary>
public sealed record StorePrice(decimal Amount, string Text)
{
    /// <summary>The price before a discount, written alike; a full discount has none.</summary>
    public string? Before(int discount) => discount < 100
        ? CurrencyHelper.ReplaceText(Text, (Amount * (100m / (100 - discount))).ToString("F2", GameManager.CurrentCulture))
        : null;
}
