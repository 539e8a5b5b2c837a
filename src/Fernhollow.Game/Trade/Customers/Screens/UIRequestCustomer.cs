/*
 * Brings the next customer sooner for currency or for a video, while a routine shows the remaining
 * time once a second. Either button first puts the screen into the awaiting state; success then
 * logs the request and closes, and failure calls Unlock so that the player can try again. The
 * countdown closes the screen by itself once the customer places are full and no answer is
 * awaited.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Services.Adverts;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Services;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Customers.Screens;

/// <summary>Calls the next customer early, for a price or for a video.</summary>
public sealed partial class UIRequestCustomer : Screen
{
    private Routine? _clock;

    protected override bool AllowsInputOnClose => false;

    private static int Currency => ConfigManager.Config.RequestPremiumCurrency;
    private static int Price => ConfigManager.Config.RequestPremiumPrice;

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _videoButton.Clicked.Add(StartVideo);
        // RequestCustomer asks whichever backend is current at the click, so the answers of each
        // one are subscribed to beforehand.
        foreach (var backend in CustomerManager.Backends)
        {
            backend.OnRequestCustomer += OnRequestCustomer;
            backend.OnRequestCustomerFail += _ => Unlock();
        }
    }

    protected override void OnOpened()
    {
        _premiumButton.SetButton(RequestCustomer, Currency, Price, ButtonStyle.Gold);
        Unlock();
        // A countdown left from an earlier opening would run beside the new one and double the
        // ticking sound.
        _clock?.Stop();
        _clock = StartRoutine(ShowCustomerTime());
    }

    private static void LogRequest(CustomerType type, int price, int currency) =>
        GameManager.GameStats.LoggingHandler.Log(1, price, currency, LogAction.Customer_Request, $"{type}");

    private IEnumerator<Wait> ShowCustomerTime()
    {
        _timerHeader.Text = "Customer_Timer".Translate();

        // While an answer is awaited the screen cannot close, and the last place may be taken meanwhile.
        while (!CustomerManager.Instance.IsFull || IsAwaiting)
        {
            SoundManager.Instance.PlayNormalSound(SoundName.Timer);
            // With 0.4 seconds left the count is 0 + 1, so 1 is shown. At 0 or less the label
            // keeps its last text until an answer sets a new arrival time.
            if (SubModule_Customer.Instance.SecondsToNextCustomer is > 0 and var seconds)
            {
                _timer.Text = TimeHelper.GetTimeString(TimeType.HMS, seconds);
            }

            yield return Wait.Seconds(1);
        }

        _timerHeader.Text = "Customer_Full".Translate();
        _timer.Text = "";
        OnClickClose();
    }

    /// <summary>
    /// Serves as the reset on opening and as the way back after a failed request or video, and
    /// looks up each time whether adverts are disabled.
    /// </summary>
    private void Unlock()
    {
        StopAwaiting();
        _videoOffer.Active = !GameManager.AdService.AdsDisabled;
    }

    private void RequestCustomer()
    {
        SoundManager.Instance.PlayNormalSound(SoundName.ButtonPay);
        AwaitAnswer(showOverlay: false);
        CustomerManager.Backend.RequestCustomer();
    }

    private void OnRequestCustomer()
    {
        LogRequest(CustomerType.Premium, Price, Currency);
        // Taken only on the success event, so a request that fails removes nothing.
        GameManager.SaveModule.SubModulePlayer.RemoveCurrency(Currency, Price);
        CloseOnAnswer();
    }

    private void StartVideo()
    {
        AwaitAnswer(showOverlay: false);
        AdManager.Instance.AdButtonClicked(OnAdSuccess, Unlock, new VideoAdData(VideoAdType.requestCustomer));
    }

    private void OnAdSuccess()
    {
        LogRequest(CustomerType.Video, price: 0, currency: 0);
        // The video path sends no customer request, so OnRequestCustomer does not charge for it;
        // it asks for the overview to update the list, and closes without waiting for that answer.
        CustomerManager.Backend.GetCustomerOverview();
        CloseOnAnswer();
    }
}
