using Fernhollow.Game.Core;
using Fernhollow.Game.Premium.Bank;
using Fernhollow.Game.Premium.Shop;

namespace Fernhollow.Game.Ui.Currency;

/// <summary>The ways to the screens that sell currencies.</summary>
public static class CurrencySources
{
    public static void OpenBank() => GameManager.OpenPopup<UIBank>();

    public static void OpenPremiumShop(bool closeOthers) => UIPremiumShop.Open(UIPremiumShop.PaymentTab, closeOthers);
}
