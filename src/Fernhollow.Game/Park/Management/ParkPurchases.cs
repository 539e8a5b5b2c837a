using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Model.Core;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Game.Park.Management;

/// <summary>What the park's purchase screens have in common.</summary>
internal static class ParkPurchases
{
    /// <summary>Three balances have to share a portrait dialog's width.</summary>
    private const float NarrowBalance = 296;

    extension(CurrencyInfoPart balances)
    {
        public void AddCoinsAndGems() => balances.AddCurrencies(CurrencyIds.Money, CurrencyIds.Premium);

        /// <summary>All that decorations are sold for.</summary>
        public void AddShopCurrencies()
        {
            balances.AddCurrencies(CurrencyIds.Money, CurrencyIds.RainbowCoins, CurrencyIds.Premium);
            if (!GameSettings.Current.Landscape)
            {
                balances.Spacing = Gap.Tiny;
                balances.FindAll<CurrencyEntry>().ForEach(entry => entry.Wide(NarrowBalance));
            }
        }
    }
}

/// <summary>The buttons for something that has a plain price, a premium price or both.</summary>
public sealed class PriceChoice : ButtonRow
{
    public PriceChoice() => this.With(SoftButton, HardButton);

    public CurrencyButton SoftButton { get; } = new();

    public CurrencyButton HardButton { get; } = new();

    /// <param name="buy">Takes the currency and the price.</param>
    public void Show(ITwoPrices prices, Action<int, int> buy)
    {
        Offer(SoftButton, prices.Currency, prices.CurrencyAmount, ButtonStyle.Blue);
        Offer(HardButton, prices.HardCurrency, prices.HardCurrencyAmount, ButtonStyle.Gold);

        void Offer(CurrencyButton button, int? currency, int? amount, ButtonStyle style)
        {
            button.Active = (currency, amount) is (not null, not null);
            if ((currency, amount) is ({ } id, { } price))
            {
                button.SetButton(() => buy(id, price), id, price, style);
            }
        }
    }
}
