using Fernhollow.Game.Core;
using Fernhollow.Game.Guild.Bank;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;
using Fernhollow.Model.Guild;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Parts;

/// <summary>A button whose price the guild's bank pays. If that holds too little, it leads to the donation instead.</summary>
public sealed class GuildCurrencyButton : BaseButton
{
    public GuildCurrencyButton() => Compact().AtLeast(280, 120);

    /// <summary>Whether the bank holds a price; if not, the player is told where to fill it.</summary>
    public static bool CanPay(int currencyId, int price)
    {
        if (OwnGuild.InBank(currencyId) >= price)
        {
            return true;
        }

        GameManager.OpenPopup<UINotEnoughMoney>(new SimplePopupData
        {
            HeaderTranslationTag = $"Header_NotEnough_{(CurrenciesEnum)currencyId}",
            DescriptionTranslationTag = $"Description_NotEnough_GuildBank_{(CurrenciesEnum)currencyId}",
            AcceptTranslationTag = "Button_GoTo_GuildBank",
            CloseOnAccept = true,
            PriceCurrency = currencyId,
            AcceptAction = AsMember(() => UIGuildBankDonation.Open(currencyId)),
        });
        return false;
    }

    /// <summary>Shows the price and makes the action the only listener. Right and bank are checked at the click.</summary>
    public void SetButton(Action action, int currencyId, int price, ButtonStyle style = ButtonStyle.Green)
    {
        SetFreeButton(() =>
        {
            if (CanPay(currencyId, price))
            {
                action();
            }
        }, price == 0 ? "PremiumOffer_ForFree".Translate() : CurrencyHelper.GetAmountFormated(price), style);
        (Icon.Sprite, Icon.Active) = (SpriteService.IconOf(currencyId), price > 0);
    }

    public void SetFreeButton(Action action, string text, ButtonStyle style = ButtonStyle.Green, MemberRight right = MemberRight.edit_guild)
    {
        Text = text;
        Icon.Active = false;
        Interactable = true;
        this.SetButton(style, () =>
        {
            if (this.CheckRight(right))
            {
                action();
            }
        });
    }

    /// <summary>Says that there is nothing left to buy.</summary>
    public void SetMaximum()
    {
        Text = "decorationbuy_maxreached".Translate();
        Icon.Active = false;
        Interactable = false;
    }
}
