/*
 * Shows five weeks of the season beside today's offer and starts its takes. The state lives in
 * OfferCalendarManager, and SetCalender reads it again at each opening, refresh and take. The buy
 * button asks the manager for a free take or a purchase; the result comes back through
 * OnCalendarBuy, where DisplayReward plays the chest and redraws.
 */
using Fernhollow.Foundation.Dates;
using Fernhollow.Game.Core;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.OfferCalendar;

/// <summary>Shows the running season of the offer calendar and hands over today's offer, first for free and then for money.</summary>
public sealed partial class UIOfferCalender : Screen
{
    private const int Weeks = 5;
    private const float NoticeScale = 0.85f;

    private static OfferCalendarManager Calendar => OfferCalendarManager.Instance;
    /// <summary>
    /// Free takes come first and count towards the limit: with a FreeAmount of 1 and a Limit of 3,
    /// one take is free and two are paid.
    /// </summary>
    private static bool IsFree => Calendar.UsedAmount < Calendar.FreeAmount;

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _buyButton.Clicked.Add(BuyOffer);
        _infoButton.Clicked.Add(() => GameManager.OpenPopup<UIInfoText>(new InfoTextPopupData { TranslationKey = "info_calendar" }));
        Calendar.OnCalendarBuy += DisplayReward;
        Calendar.OnOfferRefresh += SetCalender;
    }

    protected override void OnOpened()
    {
        _chest.Active = _chestDimmer.Active = false;
        SetCalender();
    }

    private static void BuyOffer()
    {
        if (Calendar.ActiveOffer is not { } offer)
        {
            return;
        }

        if (IsFree)
        {
            Calendar.GetForFree(offer);
        }
        else
        {
            Calendar.Purchase();
        }
    }

    private void SetCalender()
    {
        // The manager's events can arrive while the screen is closed, when it must not show the
        // notice or close itself; OnOpened catches up.
        if (!ActiveInScene)
        {
            return;
        }

        if (Calendar is not { ActiveOffer: { } offer, ActiveCalendar: { } season })
        {
            FlyingTextService.Instance.SpawnFlyingTextCongratulations("No offer for this day!", NoticeScale);
            OnClickClose();
            return;
        }

        _weeks.DestroyChildren();
        for (var week = 0; week < Weeks; week++)
        {
            // Each row is the whole week around its date: a season from Wednesday the 3rd starts
            // its first row on Monday the 1st.
            var dates = WeekUtility.GetWeekdays(season.Start.AddDays(week * Week.Length), DayOfWeek.Monday);
            _weeks.Add(new OfferCalendarWeek(season)).SetWeekOfferBoxes(dates);
        }

        SetOffer(offer);
    }

    private void SetOffer(PremiumOffer offer)
    {
        var isBooster = offer.ShopStyle is ShopStyle.Booster;
        if (isBooster)
        {
            _firstItem.SetToBooster(offer);
        }
        else
        {
            _firstItem.SetToPremiumProduct(offer.Products[0], 0, 1);
        }

        // A booster fills the first tile as a whole, so its products get no tiles of their own.
        _plus.Active = _secondItem.Active = !isBooster && offer.Products.Length > 1;
        if (_secondItem.Active)
        {
            _secondItem.SetToPremiumProduct(offer.Products[1], 0, 1);
        }

        _offerName.Text = offer.TranslatedName;
        // A Limit of 3 with 1 used reads 2; a count above the limit reads 0.
        _available.Text = "offercalendar_remaining".Translate().Replace("{amount}", $"{Math.Max(0, Calendar.Limit - Calendar.UsedAmount)}");
        _buyButton.Text = IsFree ? "free".Translate() : PaymentManager.Instance.GetStorePrice(Calendar.PackageBase)?.Text ?? "";
        _buyButton.Interactable = Calendar.UsedAmount < Calendar.Limit;
    }

    private void DisplayReward(List<RewardData>? rewards)
    {
        // Null leaves nothing for the chest, yet the redraw below still has to show the new count.
        if (rewards is not null && ActiveInScene)
        {
            _chestDimmer.Active = true;
            _chest.ResetChest(rewards, () => _chestDimmer.Active = false);
        }

        SetCalender();
    }
}
