/*
 * Checks a price against the user's balance and, when it falls short, opens this popup as a side
 * effect of the check. OpenPopup builds texts, button and action from the currency alone, and
 * OnOpened reads the currency back from that data to draw its icon.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Ui.Currency;

/// <summary>Tells the player that a currency is short, and leads to where it can be had.</summary>
public sealed class UINotEnoughMoney : UISimplePopup
{
    private readonly Icon _currencyIcon = new(IconSize.Large);

    public UINotEnoughMoney() => Illustration.Add(new Spotlight(380) { _currencyIcon });

    /// <summary>Whether the player holds a price; if not, this screen opens.</summary>
    public static bool CanPay(int currencyId, long price)
    {
        if (GameManager.User.HasCurrency(currencyId, price))
        {
            return true;
        }

        // While the popup is up, a further refusal leaves it as it is, even for another currency.
        if (!GameManager.PopUpModule.IsPopupActive<UINotEnoughMoney>())
        {
            OpenPopup((CurrenciesEnum)currencyId);
        }

        return false;
    }

    /// <summary>
    /// The enum member's name becomes part of the translation keys, so Premium looks up
    /// Header_NotEnough_Premium, and renaming a member breaks its texts.
    /// </summary>
    public static void OpenPopup(CurrenciesEnum currency) => GameManager.OpenPopup<UINotEnoughMoney>(new SimplePopupData
    {
        HeaderTranslationTag = $"Header_NotEnough_{currency}",
        DescriptionTranslationTag = $"Description_NotEnough_{currency}",
        AcceptTranslationTag = $"Button_GoTo_{currency}",
        CloseOnAccept = true,
        PriceCurrency = (int)currency,
        AcceptAction = currency switch
        {
            CurrenciesEnum.Money or CurrenciesEnum.BillionairCoins => CurrencySources.OpenBank,
            CurrenciesEnum.Premium => () => CurrencySources.OpenPremiumShop(closeOthers: false),
            _ => null,
        },
    });

    protected override void OnOpened()
    {
        base.OnOpened();
        _currencyIcon.Sprite = SpriteService.IconOf(Data.PriceCurrency);
    }
}
