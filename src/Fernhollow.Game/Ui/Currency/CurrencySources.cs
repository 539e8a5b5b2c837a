using Fernhollow.Game.Core;

namespace Fernhollow.Game.Ui.Currency;

/// <summary>The ways to the screens that sell currencies.</summary>
public static class CurrencySources
{
    // TODO(payment): GameManager.OpenPopup<UIBank>().
    public static void OpenBank() => GameManager.ShowNotOpenYet();

    // TODO(premium): with TabSystemPopupData { TabIndex = 3 }, refill an open UIPremiumShop (OnOpen), or else open one with closeOthers.
    public static void OpenPremiumShop(bool closeOthers) => GameManager.ShowNotOpenYet();
}
