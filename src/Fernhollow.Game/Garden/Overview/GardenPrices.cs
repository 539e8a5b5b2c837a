using Fernhollow.Game.Ui.Currency;

namespace Fernhollow.Game.Garden.Overview;

/// <summary>The buttons of a garden's two prices; a price that it does not have shows none.</summary>
public sealed class GardenPrices : ButtonRow
{
    public GardenPrices() => this.With(BuyButton, BuyPremiumButton);

    public CurrencyButton BuyButton { get; } = new();

    public CurrencyButton BuyPremiumButton { get; } = new();

    /// <summary>The smaller form, for a row of a list.</summary>
    public GardenPrices Compact()
    {
        BuyButton.Compact();
        BuyPremiumButton.Compact();
        Spacing = Gap.Small;
        Padding = 0;
        return this;
    }

    /// <param name="offer">Null hides both buttons.</param>
    /// <param name="buy">Gets the currency and the amount, if the player can pay it.</param>
    internal void Show(GardenOffer? offer, Action<int, int> buy)
    {
        Active = offer is not null;
        Show(BuyButton, offer?.First, buy);
        Show(BuyPremiumButton, offer?.Second, buy);
    }

    private static void Show(CurrencyButton button, (int, int)? price, Action<int, int> buy)
    {
        button.Active = price is not null;
        if (price is var (currency, amount))
        {
            button.SetButton(() => buy(currency, amount), currency, amount);
        }
    }
}
