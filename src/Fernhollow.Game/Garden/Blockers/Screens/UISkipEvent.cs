/*
 * Lets the player finish one field's removal at once, at a price worked out from the time left.
 * The ticker keeps time and price current and closes the dialog when the removal ends by itself. A
 * click sends the request and waits; the garden module's answer ends the wait, and success also
 * logs the purchase and closes.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Kinds;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Garden.Blockers.Screens;

/// <summary>Sells the rest of a running removal's time for gems.</summary>
public sealed partial class UISkipEvent : Screen<SkipEventPopupData>
{
    protected override void Initialize()
    {
        AddCloseButtonSound();
        foreach (var kind in TendedKind.All)
        {
            kind.Module.OnComplete += HandleComplete;
            // A failed purchase only ends the wait; the dialog stays open for another try.
            kind.Module.OnCompleteFail += _ => StopAwaiting();
        }

        Add(new SecondTicker(RefreshTimerAndPrice));
    }

    protected override void OnOpened()
    {
        _helper.Sprite = SpriteService.GetSprite(SpriteAtlasName.GardenHelperAtlas, $"GardenHelper_{Data.EventId:D}");
        RefreshTimerAndPrice();
    }

    private void RefreshTimerAndPrice()
    {
        // Checked before pricing, so no price is asked for a removal that is already over.
        if (Data.EndTime <= FernDateTime.UtcNow)
        {
            OnClickClose();
            return;
        }

        _timer.Text = TimeHelper.GetTimeString(TimeType.DHMS, Data.EndTime);
        var price = PaymentManager.GetTimeBasedPrice(FeatureType.RemoveBlockers, Data.EndTime);
        _buyButton.SetButton(Complete, CurrencyIds.Premium, price, ButtonStyle.Gold);
    }

    private void Complete()
    {
        AwaitAnswer();
        TendedKind.Shown.Module.Complete(Data.FieldId);
    }

    private void HandleComplete(int fieldId, int price)
    {
        // The modules report completions by field, so another field's answer must not close this
        // dialog.
        if (fieldId == Data.FieldId)
        {
            GameManager.GameStats.LoggingHandler.Log(
                1, price, CurrencyIds.Premium, LogAction.GardenHelper, LogTarget.GardenHelper_Skip, $"{Data.EventId:D}");
            StopAwaiting();
            OnClickClose();
        }
    }
}
