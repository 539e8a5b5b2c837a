/*
 * Runs the balloon house popup, which shows the customer's order if the balloon has landed and
 * otherwise the cooldown with an offer to end it for premium currency. The buttons make their
 * calls through Send, which puts the screen into its awaiting state, and the events of
 * SubModule_Customer bring the answers. A sale or dismissal closes the popup, a purchase lands the
 * balloon and shows the next order, and a failure just ends the waiting. The balloon takes off
 * once the popup has closed, and then only if SeeOff closed it.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Game.Trade.Customers.Screens;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Balloon;

/// <summary>Whether the balloon stands at its house, and the town whose balloon it is.</summary>
public sealed record MajorCustomerPopUpData(bool IsLanded, UICity CityUI) : IPopupData;

/// <summary>The balloon house: the major customer's order or, while the balloon is away, the wait for the next.</summary>
public sealed partial class UIMajorCustomer : Screen<MajorCustomerPopUpData>
{
    /// <summary>
    /// The customer on display, or null while the wait is shown. TakeOff compares it with the
    /// module's current customer.
    /// </summary>
    private Customer? _customer;
    /// <summary>
    /// Set by SeeOff and read by TakeOff after closing; OnOpened clears it so that an earlier visit
    /// cannot start the balloon.
    /// </summary>
    private bool _isStarting;

    private static SubModule_Customer House => SubModule_Customer.Instance;

    protected override void Initialize()
    {
        AddCloseButtonSound();
        Add(new SecondTicker(RefreshTimer));
        SellButton.Clicked.Add(Complete);
        SkipButton.Clicked.Add(() => Send(House.MajorCustomerDismiss));
        House.OnMajorCustomerComplete += customer =>
        {
            // The gains come first because their text is placed at the reward row of the popup
            // that SeeOff then closes.
            ShowGains(customer?.Pay());
            SeeOff();
        };
        House.OnMajorCustomerDismiss += SeeOff;
        House.OnMajorCustomerRequest += _ => HandleBuy();
        House.OnMajorCustomerOverview += Welcome;
        House.OnMajorCustomerCompleteFail += _ => StopAwaiting();
        House.OnMajorCustomerDismissFail += _ => StopAwaiting();
        House.OnMajorCustomerRequestFail += _ => StopAwaiting();
        SubModule_Product.Instance.OnProductsChanged += (_, _) => RefreshProducts();
        PaymentManager.Instance.OnPremiumPlantBought += RefreshProducts;
        EventClosed += _ => TakeOff();
    }

    protected override void OnOpened()
    {
        _isStarting = false;
        var price = ConfigManager.Config.BalloonHouseCooldownSkipPrice;
        BuyButton.SetButton(() => Send(House.MajorCustomerRequest), CurrencyIds.Premium, price, ButtonStyle.Gold);
        // If the balloon has not landed, the wait is shown even when the module already holds a
        // customer.
        Show(Data.IsLanded ? House.MajorCustomer : null);
        RefreshTimer();
    }

    private void Show(Customer? customer)
    {
        _customer = customer;
        _activeView.Active = customer is not null;
        _inactiveView.Active = customer is null;
        ShowCooldown();
        if (customer is not null)
        {
            CustomerRewardEntry.Fill(_rewards, customer, customer.Pay());
            RefreshProducts();
        }
    }

    private void RefreshProducts()
    {
        // Stock can change while the popup is hidden, awaiting an answer or showing the wait; the
        // product rows and the sell button are then left as they are.
        if (ActiveInScene && !IsAwaiting && _customer is not null)
        {
            CustomerProductEntry.Fill(_products, _customer);
            SellButton.Interactable = _customer.CanBeServed;
        }
    }

    private void ShowCooldown() =>
        _timeLeft.Text = _timeToWait.Text = TimeHelper.GetTimeString(TimeType.DHMS, House.MajorCustomerCooldown);

    private void RefreshTimer()
    {
        // With a call under way, a cooldown that runs out must not close the popup before the
        // answer arrives.
        if (IsAwaiting || IsClosing)
        {
            return;
        }

        ShowCooldown();
        House.RefreshMajorCustomer();
        // The cooldown is a moment in UTC, not a duration. Once it has passed, an order on display
        // has expired and the popup closes; the wait stays open until an overview arrives and
        // Welcome changes the view.
        if (_customer is not null && House.MajorCustomerCooldown < FernDateTime.UtcNow)
        {
            SeeOff();
        }
    }

    private void Complete()
    {
        GardenManager.Instance.RefreshGardenData();
        Send(House.MajorCustomerComplete);
    }

    private void Send(Action call)
    {
        // Awaiting begins before the call, since a failure reported at once would otherwise reach
        // StopAwaiting too early and leave the screen waiting.
        AwaitAnswer();
        call();
    }

    private void HandleBuy()
    {
        StopAwaiting();
        // Data.IsLanded keeps the value from opening, so Welcome goes by the module's customer
        // instead.
        Data.CityUI.LandBalloon();
        Welcome();
    }

    private void Welcome()
    {
        if (ActiveInScene && !IsClosing)
        {
            Show(House.MajorCustomer);
        }
    }

    // The town shows no purse.
    private void ShowGains(CustomerPay? pay)
    {
        if (pay is not null)
        {
            // Experience is added as if it were a currency, so that it shares the line format with
            // money and seeds. Entries of zero are dropped: 120 of one currency, 15 experience and
            // 0 seeds give two lines.
            var gains = pay.Currencies.Append(new(CurrencyIds.Experience, pay.Xp)).Concat(pay.Seeds).Where(gain => gain.Value > 0);
            var lines = gains.Select(gain => $"+ {CurrencyHelper.GetAmountFormated(gain.Value)} {CurrencyHelper.SpriteTag(gain.Key)}");
            FlyingTextService.Instance.SpawnFlyingText(string.Join("<br>", lines), _rewards);
            SoundManager.Instance.PlayNormalSound(SoundName.ButtonPay);
        }
    }

    private void SeeOff()
    {
        // The flag must be set before closing, because the closed event runs TakeOff, which reads
        // it.
        _isStarting = true;
        CloseOnAnswer();
    }

    /// <summary>
    /// A popup that the player closes by hand leaves _isStarting false, so the balloon stays where
    /// it is.
    /// </summary>
    private void TakeOff()
    {
        // After a long absence the next customer may be there already.
        if (_isStarting && (House.MajorCustomer is null || House.MajorCustomer == _customer))
        {
            Data.CityUI.StartBalloon();
        }
    }
}
