using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Ui.Currency;

/// <summary>A button that sounds its click, whatever becomes of its listeners.</summary>
public class BaseButton(string? key = null, ButtonStyle style = ButtonStyle.Blue) : TextButton(key, style)
{
    protected override void OnClicked() => SoundManager.Instance.PlayNormalSound(SoundName.ButtonRect);
}

/// <summary>A button with a price. It never locks itself: a player who is short is told where to get more.</summary>
public sealed class CurrencyButton : BaseButton
{
    public Icon CurrencyIcon => Icon;
    public Label CurrencyText => Label;

    /// <summary>Shows the price and makes the action the only listener. The action charges; the button only checks, at the click.</summary>
    public void SetButton(Action? buttonAction, int currencyId, long currencyAmount, ButtonStyle buttonStyle = ButtonStyle.Blue)
    {
        Icon.Sprite = ConfigManager.Config.Currencies.GetValueOrDefault(currencyId)?.CurrencySprite;
        Icon.Active = true;
        Text = CurrencyHelper.GetAmountFormated(currencyAmount);
        this.SetButton(buttonStyle, () =>
        {
            // Those who ask for rainbow coins deal with a shortage themselves.
            if (UINotEnoughMoney.CanPay(currencyId, currencyAmount) || currencyId == CurrencyIds.RainbowCoins)
            {
                buttonAction?.Invoke();
            }
        });
    }

    public void SetButton(Action? buttonAction, CurrenciesEnum currency, long currencyAmount, ButtonStyle buttonStyle = ButtonStyle.Blue) =>
        SetButton(buttonAction, (int)currency, currencyAmount, buttonStyle);

    /// <summary>The smaller form, for rows and cards.</summary>
    public new CurrencyButton Compact() => (CurrencyButton)base.Compact();
}
