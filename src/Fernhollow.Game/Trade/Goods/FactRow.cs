using Fernhollow.Game.Ui.Currency;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Trade.Goods;

/// <summary>A caption on the left and its value on the right.</summary>
public class FactRow : Row
{
    public FactRow(string captionKey, Node value) =>
        this.With(new Label(TextStyle.Body, captionKey).Left().Grow(), value).Stretch();
}

/// <summary>An amount of coins on paper.</summary>
public sealed class CoinAmount() : IconAmount(CurrencyIds.Money, TextStyle.Heading, IconSize.Tiny)
{
    public void Show(long coins, bool isLacking = false)
    {
        Label.Text = CurrencyHelper.GetAmountFormated(coins);
        Label.MarkLacking(isLacking);
    }
}
