/*
 * Lets the player pay for one blocker's removal with coins, gems or a video, or clear the whole
 * garden, and shows a protection or a gift instead of the latter where the rule names an offer.
 * OnOpened binds a BlockerRemoval to the clicked field and Fill sets prices and buttons from it. A
 * single removal by currency closes the screen at once; videos, clearing the garden and the gift
 * wait for an answer, which ends in Finish or StopAwaiting. A ticker closes the screen as soon as
 * the removal is no longer needed.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Kinds;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Shop.Entries;
using Fernhollow.Game.Services.Adverts;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Premium.Config;

namespace Fernhollow.Game.Garden.Blockers.Screens;

/// <summary>Offers to remove a blocker for coins, gems or a video, and either to clear the garden or to protect it.</summary>
public sealed partial class UIEventPopUpFree : Screen<EventPopupData>
{
    private const int FreeOfferId = 1;
    private const float RefreshDelay = 0.5f, AfterVideoDelay = 0.5f, GiftDelay = 1;

    private static DataFreePremiumOffers Gift => ConfigManager.Config.FreePremiumOffers[FreeOfferId];

    private static PremiumOffer GiftOffer => SubModule_Premium.Instance.KnownOffer(Gift.OfferId);

    /// <summary>
    /// Set by each opening; reading it before the first one throws.
    /// </summary>
    private BlockerRemoval Removal { get => field ?? throw new InvalidOperationException("No field was clicked."); set; }

    /// <summary>
    /// Due only for a weed whose rule names an offer, at a level that lies within the gift's
    /// limits, both included, and that the offer itself admits. A gift never received counts as 0,
    /// so with a MaxAmount of 1 it is due once.
    /// </summary>
    private bool IsGiftDue => Removal.Blocker == FieldBlockedState.BlockedWeed && Removal.Rule.PremiumOfferId is { Length: > 0 }
        && GameManager.User is var user && user.ReceivedFreeOffers.GetValueOrDefault(Gift.Id) < Gift.MaxAmount
        && user.Level >= Gift.MinLevel && user.Level <= Gift.MaxLevel && GiftOffer.AdmitsLevel(user.Level);

    protected override void Initialize()
    {
        AddCloseButtonSound();
        // The answer comes from the module of whichever garden was shown when the request went
        // out, so the screen listens to all kinds.
        foreach (var kind in TendedKind.All)
        {
            kind.Module.OnRemove += OnRemove;
            kind.Module.OnRemoveFail += _ => StopAwaiting();
        }

        SubModule_Premium.Instance.OnFreeOffer += (_, _, _) => HandleFreeOffer();
        SubModule_Premium.Instance.OnFreeOfferFail += _ => StopAwaiting();
        GameManager.SaveModule.SubModulePlayer.OnCurrencyChange += (_, _) => HandleCurrencyChange();
        _freeOffer.FreeButton.Clicked.Add(FreeRemove);
        Add(new SecondTicker(Tick));
    }

    protected override void OnOpened()
    {
        Removal = new BlockerRemoval(FieldManager.Instance.Fields[Data.FieldId]);
        // Must come before Fill, which shows the protection only while the gift is hidden. The
        // buttons are enabled again because ShowGift may have disabled them in an earlier opening.
        _freeOffer.Active = false;
        _slow.Button.Interactable = true;
        _quick.Button.Interactable = true;
        Fill();
        if (IsGiftDue)
        {
            After(GiftDelay, ShowGift);
        }
    }

    private void Fill()
    {
        var rule = Removal.Rule;
        var row = ConfigManager.Config.RemovalRow(Removal.Blocker, GameManager.User);
        _dialog.Title.Text = rule.EventName;
        _slow.Show($"GardenHelper_{rule.Id}", row.Duration);
        _quick.Show($"GardenHelper_{rule.Id}_all", row.DurationVideo);
        _slow.Button.SetButton(() => Remove(CurrencyIds.Money), CurrencyIds.Money, Removal.PriceIn(CurrencyIds.Money));
        // A video has no currency or price, so icon and text are set by hand. Where the rule
        // forbids videos or adverts are disabled, the quick removal costs gems.
        if (rule.AllowVideo && !GameManager.AdService.AdsDisabled)
        {
            _quick.Button.SetButton(ButtonStyle.Blue, WatchVideo);
            _quick.Button.Icon.Sprite = KitArt.Video;
            _quick.Button.Icon.Active = true;
            _quick.Button.Text = "Video".Translate();
        }
        else
        {
            _quick.Button.SetButton(() => Remove(CurrencyIds.Premium), CurrencyIds.Premium, Removal.PriceIn(CurrencyIds.Premium));
        }

        (_removeAllContent.Active, _protection.Active) = (true, false);
        // An offer takes the place of the row for clearing the garden. Fill also runs after a
        // currency change, so it must not bring the protection back beside a gift that is already
        // shown.
        if (rule.PremiumOfferId is { Length: > 0 } offerId)
        {
            _removeAllContent.Active = false;
            _protection.Active = !_freeOffer.Active;
            var offer = SubModule_Premium.Instance.KnownOffer(offerId);
            _offerEntry.SetEntry(new OfferEntryDataPremiumOffer(offer, 0, ShopStyle.Protection, CheckIfBought: true));
        }

        SetupAllButton();
    }

    private void SetupAllButton()
    {
        var price = EventManager.Instance.GetCompleteRemovePrice();
        _allButton.SetButton(RemoveAll, CurrencyIds.Premium, price, ButtonStyle.Gold);
        _allButton.Interactable = price > 0;
        // With nothing to pay for, the button stays disabled and says so instead of showing a
        // price of 0.
        if (price < 1)
        {
            _allButton.Text = "EventUI_NoBlockerLeft".Translate();
            _allButton.CurrencyIcon.Active = false;
        }
    }

    /// <summary>
    /// The paid removals are disabled, so that the gift is the only thing left to take.
    /// </summary>
    private void ShowGift()
    {
        _slow.Button.Interactable = false;
        _quick.Button.Interactable = false;
        _protection.Active = false;
        _freeOffer.Show(GiftOffer);
    }

    // Running removals get cheaper to finish, and a protection that is used meanwhile takes the blocker away.
    private void Tick()
    {
        if (Removal.IsNeeded)
        {
            SetupAllButton();
        }
        else
        {
            OnClickClose();
        }
    }

    private void HandleCurrencyChange()
    {
        if (ActiveInScene)
        {
            After(RefreshDelay, Refill);
        }

        void Refill()
        {
            // Checked after the delay, as the screen may have begun to close or the blocker may
            // have gone in that half second.
            if (!IsClosing && Removal.IsNeeded)
            {
                Fill();
            }
        }
    }

    private void Remove(int currencyId)
    {
        // Asked again at the click, so that nobody pays for a blocker that is gone or already has
        // a helper. The screen closes either way.
        if (Removal.IsNeeded)
        {
            Removal.Buy(currencyId);
        }

        OnClickClose();
    }

    private void WatchVideo()
    {
        AwaitAnswer(showOverlay: false);
        GameManager.Instance.StartElfSong();

        // The server credits the video to a blocker, so it must have heard of a weed that has only just come up.
        GameManager.SaveModule.SendFieldBulks();
        AdManager.Instance.AdButtonClicked(HandleVideo, StopAwaiting, Data.VideoAdData);
    }

    // The manager runs the steps, since this screen may have been dropped while the video played.
    private void HandleVideo() => EventManager.Instance.StartRoutine(RemoveAfterVideo(Removal));

    /// <summary>
    /// Takes the removal as an argument, because the property may belong to another field by the
    /// time the steps run. They wait until the save module is no longer paused, then check that the
    /// blocker is still there. The removal is queued first and shown half a second later.
    /// </summary>
    private IEnumerator<Wait> RemoveAfterVideo(BlockerRemoval removal)
    {
        yield return Wait.Until(() => !GameManager.SaveModule.PauseStatus);
        if (removal.IsNeeded)
        {
            removal.ReportVideo();
            yield return Wait.Seconds(AfterVideoDelay);
            removal.Start(quick: true);
        }

        Finish();
    }

    private void RemoveAll()
    {
        // Nothing is cleared yet: the module posts the request, and OnRemove or the failure
        // handler ends the waiting.
        AwaitAnswer(showOverlay: false);
        TendedKind.Shown.Module.Remove();
    }

    /// <summary>
    /// The module has already taken the gems when it raises this, so the price is only logged here
    /// before the blocked fields are cleared.
    /// </summary>
    private void OnRemove(int price)
    {
        Finish();
        GameManager.Instance.StartElfSong();
        GameManager.GameStats.LoggingHandler.Log(
            1, price, CurrencyIds.Premium, LogAction.GardenHelper, LogTarget.GardenHelper_Remove_All, $"{Data.FieldBlockedState}");
        FieldManager.ClearAllBlockedFields();
    }

    private void FreeRemove()
    {
        AwaitAnswer(showOverlay: false);
        // The answer arrives through OnFreeOffer or OnFreeOfferFail, both subscribed in
        // Initialize.
        SubModule_Premium.Instance.FreeOffer(Gift.Id, Gift.MaxAmount);
    }

    private void HandleFreeOffer()
    {
        GameManager.GameStats.LoggingHandler.Log(1, 0, 0, LogAction.FreeOffer, LogTarget.Collected, GiftOffer.Name);
        Finish();
    }

    private void Finish()
    {
        StopAwaiting();
        OnClickClose();
    }
}
