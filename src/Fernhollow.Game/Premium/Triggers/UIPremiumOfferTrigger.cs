/*
 * Fills the sale screen for a trigger that has fired, either with a shop offer or with a currency
 * exchange of the bank. The base class runs the countdown and tracks the purchase; a shop offer is
 * sold through it, while an exchange is started here and answered through the account's events.
 * Closing without a purchase marks the shop in the main UI if the offer is listed there.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend.SubModules;
using Fernhollow.Game.Premium.Bank;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Premium.Config;

namespace Fernhollow.Game.Premium.Triggers;

/// <summary>The trigger that has fired.</summary>
public sealed record PremiumOfferTriggerPopupData(DataPremiumOfferTrigger TriggerData) : IPopupData;

/// <summary>Holds out a triggered offer of the shop or the bank.</summary>
public sealed class UIPremiumOfferTrigger() : OfferSaleScreen<PremiumOfferTriggerPopupData>("Marlow", ButtonStyle.Gold)
{
    private const int RefusalTextSize = 60;

    private static SubModule_Player Account => GameManager.SaveModule.SubModulePlayer;
    private static FernConfigData Config => ConfigManager.Config;

    protected override void Initialize()
    {
        // The base wires the close button and the ticker that closes the screen when time is up.
        base.Initialize();
        Account.OnCurrencyExchange += OnCurrencyExchange;
        Account.OnCurrencyExchangeFail += OnCurrencyExchangeFail;
    }

    protected override void Fill()
    {
        // The shop offer goes first; the exchange is tried only when no offer is found, and with
        // neither the screen closes at once.
        if (SubModule_Premium.Instance.GetOffer(Data.TriggerData.OfferId) is { } offer)
        {
            Say($"PremiumOffer_{offer.Name}");
            Bubble.Show(offer);
            SetShopOffer(offer, Data.TriggerData.EndDate);
        }
        else if (Data.TriggerData.CurrencyExchangeId is { } id && Config.CurrencyExchange.TryGetValue(id, out var exchange))
        {
            SetBankOffer(exchange);
        }
        else
        {
            OnClickClose();
        }
    }

    // Whoever follows the mark must find the offer there.
    protected override void OnClosing()
    {
        if (!Bought && SubModule_Premium.Instance.GetOffer(Data.TriggerData.OfferId) is { } offer && UIPremiumShop.Lists(offer))
        {
            MainUI.Instance.PremiumNormalNotificationMarker.Show();
        }
    }

    private void Say(string key) => (Bubble.Header.Text, Bubble.Speech.Text) = (key.Translate(), $"{key}_SpeechBubble".Translate());

    private void SetBankOffer(DataCurrencyExchange row)
    {
        Say($"BankOffer{row.Id}");
        // Clearing first matters because the amounts below are appended and would otherwise pile
        // up with each opening.
        Bubble.Clear(row.IconSprite);
        Bubble.Amounts.Active = true;
        var amount = Prices.WithExchangeBonus(row.TargetAmount, row.Bonus);
        Bubble.Amounts.Add(new IconAmount()).Show(row.TargetCurrency, CurrencyHelper.GetAmountFormated(amount));
        if (row.Bonus is { } bonus)
        {
            // The amount without the bonus is shown as the old price, and a bonus of 20 gives the
            // badge "+20%".
            Bubble.Amounts.Add(new OldPrice()).Show(CurrencyHelper.GetAmountFormated(row.TargetAmount));
            Bubble.ShowDiscount($"+{bonus}%", null);
        }

        Bubble.Button.SetButton(BuyBank, row.SourceCurrency, row.Price, ButtonStyle.Gold);
        CountDownTo(PremiumShopManager.Instance.BankOfferEnd(row.Id));

        void BuyBank()
        {
            // Waiting begins before the exchange is sent, because EndPurchase ignores an answer
            // that arrives while nothing is awaited.
            AwaitPurchase();
            row.Exchange();
        }
    }

    private void OnCurrencyExchange(int exchangeId)
    {
        // The event may also report an exchange that this screen did not start; EndPurchase then
        // returns false and nothing is logged here.
        if (EndPurchase(bought: true))
        {
            Config.CurrencyExchange[exchangeId].LogExchange();
        }
    }

    private void OnCurrencyExchangeFail(string message)
    {
        if (EndPurchase(bought: false))
        {
            // After a refusal the screen stays open for another try, unless its time has run out,
            // in which case the next tick closes it.
            FlyingTextService.Instance.SpawnFlyingText(message.Translate(), Bubble.Button, RefusalTextSize);
        }
    }
}
