/*
 * Shows the gift that follows the last day collected and lets the player take it. OnOpened builds
 * the row of days and sets the buttons by whether today's gift is gone. Collect asks the server
 * and is answered through OnDailyLoginCollect, while the video path comes back through AdSuccess.
 * Both end in ShowCollected, which marks the day and offers the close button after a short delay.
 * The record in Data is not changed by collecting, so Gift still means the same day afterwards.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Services.Adverts;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Services;

namespace Fernhollow.Game.Premium.DailyLogin;

/// <summary>The cycle of gifts by day, from 1, and the last one collected.</summary>
public sealed record DailyLoginPopupData(Dictionary<int, PremiumOffer> PremiumOffers, int LastDayCollected, DateTime LastCollected)
    : IPopupData;

/// <summary>Hands over the daily gift, as it is or doubled by a video. It cannot be closed before that.</summary>
public sealed partial class UIDailyLogin : Screen<DailyLoginPopupData>
{
    /// <summary>
    /// EdgeShare is the part of the scroll range at either end within which the arrow towards that
    /// end is switched off.
    /// </summary>
    private const float CloseDelay = 0.75f, EdgeShare = 0.1f;
    private const int FlyingTextSize = 100;

    private DailyLoginEntry? _today;

    /// <summary>
    /// Needs an offer under the key after the last day collected. With 3 collected it reads key 4.
    /// </summary>
    private PremiumOffer Gift => Data.PremiumOffers[Data.LastDayCollected + 1];

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _closeButton.Sounds(SoundName.ButtonClose).Clicked.Add(OnClickClose);
        _collectButton.Clicked.Add(Collect);
        _videoButton.Clicked.Add(OnVideoButtonClick);
        _leftButton.Clicked.Add(_days.ScrollToStart);
        _rightButton.Clicked.Add(_days.ScrollToEnd);
        _days.Scrolled.Add(_ => HandleScrollview());
        SubModule_Premium.Instance.OnDailyLoginCollect += _ => ShowCollected(multiplier: 1, LogTarget.DailyLoginBonusNormal);
        SubModule_Premium.Instance.OnDailyLoginCollectFail += _ => HandleCollectFail();
    }

    protected override void OnOpened()
    {
        // The day number comes from the position in Values and not from the key, so the dictionary
        // has to yield its days in order.
        var entries = Data.PremiumOffers.Values
            .Select((offer, index) => new DailyLoginEntry(offer, index + 1, Data.LastDayCollected)).ToArray();
        _days.Content.DestroyChildren();
        _days.Content.With(entries);
        // Entries count from 0 and days from 1, so index 3 is day 4, the same day as Gift.
        _today = entries[Data.LastDayCollected];

        SetActualDayInformation(Data.LastDayCollected, Gift.Products[0]);

        // LastCollected is compared with midnight UTC, so it must carry no time of day. If today's
        // gift is taken, the next one is shown but cannot be collected.
        var isTaken = Data.LastCollected == FernDateTime.UtcNow.Date;
        _collectButton.Active = true;
        _collectButton.Interactable = !isTaken;
        _closeButton.Active = isTaken;
        _collected.Active = false;
        _dialog.CloseButton.Active = false;
        _videoButton.Active = !isTaken && !GameManager.AdService.AdsDisabled;
        // Centring and arrows depend on the size of the entries just added, so they wait for the
        // end of the frame.
        After(Wait.EndOfFrame, () =>
        {
            _days.CenterOn(_today);
            HandleScrollview();
        });
    }

    private void SetActualDayInformation(int dayIndex, PremiumProduct product)
    {
        _dayHeader.Text = DailyLoginEntry.DayText(dayIndex + 1);
        _dayAmount.Text = DailyLoginEntry.AmountText(product);
        _productIcon.Sprite = product.IconSprite;
        _productName.Text = $"PremiumOffer_{product.Name}".Translate();
    }

    private void HandleScrollview()
    {
        // With a range of 1000 the left arrow works above 100 and the right one below 900. A range
        // of 0 makes both transparent, as there is nothing to scroll.
        _leftButton.Interactable = _days.Offset > EdgeShare * _days.Range;
        _rightButton.Interactable = _days.Offset < (1 - EdgeShare) * _days.Range;
        _leftButton.Alpha = _rightButton.Alpha = _days.Range > 0 ? 1 : 0;
    }

    private void Collect()
    {
        AwaitAnswer(showOverlay: false);
        SubModule_Premium.Instance.CollectDailyLogin();
    }

    private void HandleCollectFail()
    {
        StopAwaiting();
        // Gives the player a way out, since the close button below appears only when a gift has
        // been taken.
        _dialog.CloseButton.Active = true;
    }

    private void OnVideoButtonClick()
    {
        AwaitAnswer(showOverlay: false);
        // The second callback just ends the wait and leaves the gift uncollected, with the buttons
        // as they were.
        AdManager.Instance.AdButtonClicked(AdSuccess, StopAwaiting, new VideoAdData(VideoAdType.dailyLoginBonus));
    }

    // The server has booked the doubled gift when it heard of the video.
    private void AdSuccess()
    {
        // This path gets no collect answer, so the rewards are added here and ShowCollected is
        // called directly.
        PaymentManager.Instance.AddPremiumOfferRewards(Gift, multiplier: 2);
        PremiumShopManager.Instance.WaitForTutorialStart();
        ShowCollected(multiplier: 2, LogTarget.DailyLoginBonusVideo);
    }

    private void ShowCollected(int multiplier, LogTarget logTarget)
    {
        // The collect event can arrive while the screen is not on show, and there is nothing to
        // update then.
        if (!ActiveInScene)
        {
            return;
        }

        var product = Gift.Products[0];
        GameManager.GameStats.LoggingHandler.Log(1, 0, 0, LogAction.DailyLogin, logTarget, product.Entries[0]);
        _collectButton.Active = false;
        _videoButton.Active = false;
        _collected.Active = true;
        (_closeButton.Active, _closeButton.Interactable) = (true, false);
        StopAwaiting();
        // The copy made by "with" serves the text alone. The product keeps its amount, so the
        // multiplication below starts from the same number: 50 doubled gives 100 in both places.
        _dayAmount.Text = DailyLoginEntry.AmountText(product with { Amount = product.Amount * multiplier });
        _today?.Collect();
        After(CloseDelay, () =>
        {
            _closeButton.Interactable = true;
            FlyingTextService.Instance.SpawnFlyingText(
                CurrencyHelper.GetAmountFormated(product.Amount * multiplier), _productIcon, FlyingTextSize, _productIcon.Sprite);
        });
    }
}
