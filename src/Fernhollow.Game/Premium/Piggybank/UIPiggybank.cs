/*
 * Refills the piggy bank screen from PiggybankManager, which holds the coins, the level and the
 * timers. RefreshWindow recomputes the whole display; it runs on opening, once a second, when the
 * coins change and when the pending state changes. A click on the buy button sets _paymentPending
 * and hands over to the bank. The bank's bought or not-bought event, or a failure reported by the
 * server module, clears it again through EndPending.
 */
using System.Globalization;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Premium.Payment.Screens;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Piggybank;

/// <summary>Shows how full the piggy bank is and which box it is on, and opens the box.</summary>
public sealed partial class UIPiggybank : Screen
{
    /// <summary>Until the box has paid out. The server's word that it is paid for can come well before.</summary>
    private bool _paymentPending;

    private static PiggybankManager Bank => PiggybankManager.Instance;
    private static FernConfigData Config => ConfigManager.Config;

    protected override void Initialize()
    {
        AddCloseButtonSound();
        var server = SubModule_Piggybank.Instance;
        _buyButton.Clicked.Add(BuyPiggybank);
        Bank.OnPGCoinsChange += _ => RefreshWindow();
        Bank.OnPiggybankBought += OnOfferBought;
        Bank.OnBoxNotBought += EndPending;
        server.OnFreeBoxFail += _ => EndPending();
        server.OnBoxPreparedFail += _ => EndPending();
        Add(new SecondTicker(OnOpened));
    }

    // Also once a second, since a cooldown that ends before the player's eyes starts the bonus.
    protected override void OnOpened()
    {
        // Comes before the refresh, so that a bonus that starts now is shown at once.
        Bank.TryToStartOffer();
        RefreshWindow();
    }

    private static void Tell(string headerKey, string text) => UIInfoPopup.Tell(headerKey.Translate(), text);

    private void RefreshWindow()
    {
        var isFree = Bank.CurrentLevelData.Free;
        // Stays empty for a paid box as long as the store has no price for the package.
        var price = isFree
            ? "Piggybank_OpenFreeBox".Translate()
            : PaymentManager.Instance.GetStorePrice(Config.PiggybankPaymentPackageName)?.Text ?? "";
        (_buyButton.Icon.Sprite, _buyButton.Icon.Active) = (KitArt.Clock, Bank.PiggybankLockedTimer is not null);
        // While the bank is locked, the time left takes the place of the price.
        _buyButton.Text = Bank.PiggybankLockedTimer is { } end ? TimeHelper.GetTimeString(TimeType.OnlyThree, end) : price;
        // One coin is enough to open the bank; it need not be full.
        _buyButton.Interactable = Bank is { PiggybankLockedTimer: null, Coins: > 0 } && !_paymentPending;
        // The cast comes before the division. Divided as integers, 250 of 1000 coins would give 0
        // instead of 0.25.
        _fill.Value = (float)Bank.Coins / Bank.MaxCoins;
        _fill.Label.Text = $"{Bank.Coins}/{Bank.MaxCoins}";
        _full.Active = Bank.IsFull && !_paymentPending;
        // Two choices make up the key, for example piggybank_infotext_paid_collectmore.
        _info.Text = $"piggybank_infotext_{(isFree ? "free" : "paid")}_{(Bank.IsFull ? "full" : "collectmore")}".Translate()
            .Replace("{money}", price).Replace("{coins}", $"{Bank.Coins}");
        ShowGroup(Bank.Level);
        // The subtraction binds tighter than ??, so without an offer timer the result is null and
        // becomes zero, which hides the bonus row.
        ShowBonus(Bank.PiggybankOfferTimer - FernDateTime.UtcNow ?? TimeSpan.Zero);
    }

    private void ShowGroup(int level)
    {
        // Levels count from 1, hence the - 1. With 5 boxes in a group, level 7 gives group 1 and
        // opened 1: the second group, with one checkmark.
        var (group, opened) = Math.DivRem(level - 1, PiggybankRules.BoxesInGroup);
        foreach (var (index, checkmark) in _checkmarks.Index())
        {
            checkmark.Active = index < opened;
        }

        // Looks for a configured level beyond the end of the current group. With 5 boxes in a
        // group, level 7 is compared against 10; if no row lies above that, the maximum text is
        // shown.
        _group.Text = Config.PiggybankLevels.Values.Any(row => row.Level > (group + 1) * PiggybankRules.BoxesInGroup)
            ? "Piggybank_Level".Translate().Replace("{level}", $"{(level / PiggybankRules.BoxesInGroup) + 1}")
            : "Piggybank_Max".Translate();
    }

    private void ShowBonus(TimeSpan left)
    {
        _timePart.Active = left > TimeSpan.Zero;
        _bonus.Text = "Piggybank_Offer".Translate().Replace("{percentage}", $"{Bank.CurrentLevelData.DiscountBonus}");
        _timer.Text = left.ToString(@"hh\:mm\:ss", CultureInfo.InvariantCulture);
    }

    private void BuyPiggybank()
    {
        // Set before BuyOffer, so that the button is locked during the call and an event raised
        // within it can still clear the flag.
        _paymentPending = true;
        RefreshWindow();
        Bank.BuyOffer();
    }

    private void EndPending()
    {
        _paymentPending = false;
        RefreshWindow();
    }

    private void OnOfferBought(int coins)
    {
        // The screen unlocks at once, while the success message waits until UIPayment is no longer
        // active.
        EndPending();

        // Hosted by the bank, since the player may have closed this screen before the answer came.
        Bank.After(Wait.Until(() => !GameManager.PopUpModule.IsPopupActive<UIPayment>()), () =>
            Tell("piggybank_buysuccessful_header", "piggybank_buysuccessful_description".Translate().Replace("{amount}", $"{coins}")));
    }
}
