/*
 * Lists the exchanges open to the player and carries them out. Refresh sorts the config rows into
 * the billionaire offer, plain offers and special offers. A click reaches Exchange, which locks
 * the counter and hands the row to the player module; the result returns through one of two
 * events, and both unlock the counter. A success in the open bank is also logged, redrawn and
 * confirmed by a popup.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend.SubModules;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Bank;

/// <summary>The bank, which exchanges one currency for another at fixed rates.</summary>
public sealed partial class UIBank : Screen
{
    private const int RefusalTextSize = 60;
    /// <summary>
    /// Pads the coin count to at least five digits, so 42 reads 00042.
    /// </summary>
    private const string CounterDigits = "D5";

    private static FernConfigData Config => ConfigManager.Config;
    private static User User => GameManager.User;
    private static SubModule_Player Account => GameManager.SaveModule.SubModulePlayer;

    public void Refresh()
    {
        _offers.DestroyChildren();
        _specialOffers.DestroyChildren();
        // Both are hidden first and come back only if a row for them turns up below.
        _specialOffers.Active = _billionaireOffer.Active = false;
        foreach (var row in Config.CurrencyExchange.Values.Where(IsListed))
        {
            if (row is { TargetCurrency: CurrencyIds.BillionairCoins, TargetAmount: 1 })
            {
                SetBillionaireOffer(row);
            }
            else if (!Config.PremiumOfferTrigger.Values.Any(trigger => trigger.CurrencyExchangeId == row.Id))
            {
                // Only rows that no offer trigger refers to land here.
                var entry = _offers.Add(new ExchangeEntry(row, () => Exchange(row)));
                (entry.Growth, entry.FixedWidth) = Landscape ? (1, 0) : (0, (float?)null);
            }
            else if (EndOfSpecialOffer(row) is { } end)
            {
                // Without an end the offer is not open, and its row is left out altogether rather
                // than listed as a plain one. Refresh is passed as the expiry action, so the entry
                // goes when its time is up.
                _specialOffers.With(new ExchangeEntry_Special(row, end, () => Exchange(row), Refresh)).Active = true;
            }
        }
    }

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _balances.AddCurrencies(CurrencyIds.Money, CurrencyIds.Premium);
        Account.OnCurrencyExchange += OnCurrencyExchange;
        Account.OnCurrencyExchangeFail += OnCurrencyExchangeFail;
    }

    protected override void OnOpened() => Refresh();

    /// <summary>
    /// MinLevel is included and MaxLevel is not: with 10 and 20, players of level 10 to 19 see the
    /// row.
    /// </summary>
    private static bool IsListed(DataCurrencyExchange row) => !(row.HideInBank || User.Level < row.MinLevel || User.Level >= row.MaxLevel);

    // It runs for a day from its first showing, and only while the quest of its trigger is a current one.
    private static DateTime? EndOfSpecialOffer(DataCurrencyExchange row) =>
        Config.IsExchangeOpen(row.Id, SubModule_Quest.Instance.ActualQuestLines.Values) ? PremiumShopManager.Instance.BankOfferEnd(row.Id) : null;

    private void SetBillionaireOffer(DataCurrencyExchange row)
    {
        _billionaireButton.SetButton(() => Exchange(row), row.SourceCurrency, row.Price, ButtonStyle.Gold);
        // This is worked out on each Refresh, so a purchase that leaves too little for the next
        // one disables the button.
        _billionaireButton.Interactable = User.HasCurrency(row.SourceCurrency, row.Price);
        _billionaireCoins.Text =
            User.Money.GetValueOrDefault(CurrencyIds.BillionairCoins).ToString(CounterDigits, GameManager.CurrentCulture);
        _billionaireOffer.Active = true;
    }

    private void Exchange(DataCurrencyExchange row)
    {
        // Locks before the call, so that a second click cannot start another exchange, and so that
        // an answer arriving during the call is not overridden by a late lock.
        _counter.Interactable = false;
        row.Exchange();
    }

    // Other screens exchange too, and then say so themselves.
    private void OnCurrencyExchange(int exchangeId)
    {
        // Unlocks before the check, because the answer may come after the bank was closed, and it
        // must not open locked next time.
        _counter.Interactable = true;
        if (!ActiveInScene)
        {
            return;
        }

        // The event carries only the id, so the row is looked up again for the log.
        Config.CurrencyExchange[exchangeId].LogExchange();
        Refresh();
        GameManager.OpenPopup<UISimplePopup>(new SimplePopupData
        {
            HeaderTranslationTag = "Bank_Header_Success",
            DescriptionTranslationTag = "Bank_Description_Success",
            AcceptTranslationTag = "Okay",
        });
    }

    private void OnCurrencyExchangeFail(string message)
    {
        // A refusal changes no balance, so the offers are not rebuilt; the message, a translation
        // key, just floats over the screen.
        _counter.Interactable = true;
        if (ActiveInScene)
        {
            FlyingTextService.Instance.SpawnFlyingText(message.Translate(), this, RefusalTextSize);
        }
    }
}
