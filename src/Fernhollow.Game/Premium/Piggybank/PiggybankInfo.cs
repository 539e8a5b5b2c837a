/*
 * Shows progress of either the piggy bank or one contest, with _contest deciding which; null means
 * the piggy bank. AddCoins slides the bar in and sends icons flying to it, and their arrival
 * bounces the picture and refreshes the fill. UpdateBar reads the current totals from the
 * managers, so callers must book coins or points themselves. A click leads to the screen that
 * belongs to what is shown.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Community.Donations;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Park.Contests;
using Fernhollow.Game.Park.World;
using Fernhollow.Game.Premium.Inventory;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core;
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Game.Premium.Piggybank;

/// <summary>The bar that slides in while coins drop into the piggy bank or points into a contest, and leads there.</summary>
public sealed class PiggybankInfo : Toast
{
    private const float Travel = 360, BounceSeconds = 0.2f, BounceScale = 0.7f;
    /// <summary>
    /// Lower bounds, in percent of the highest cashback, for the high and the full pot.
    /// </summary>
    private const int HighPercent = 66, FullPercent = 99;

    /// <summary>
    /// Set by the constructor, so the bar built last is the one that Instance returns.
    /// </summary>
    private static PiggybankInfo? s_instance;

    private readonly Icon _piggy = new(IconSize.Medium);
    private readonly ProgressBar _fill = new ProgressBar(52) { Shade = Palette.Blue }.Wide(200);
    private DataParkContest? _contest;

    public PiggybankInfo() : base(Travel)
    {
        s_instance = this;
        Plate = Ui.Kit.Plate.CardPremium;
        this.With(_piggy, _fill).At(Anchor.TopRight, -Gap.Small, GameSettings.Current.Landscape ? -860 : -380);
    }

    public static PiggybankInfo Instance => s_instance ?? throw new InvalidOperationException("The scene has no piggy bank bar.");

    public override void Initialize()
    {
        base.Initialize();
        UpdateBar();
    }

    /// <param name="contest">The contest whose points or cashback these are; null for the piggy bank's coins.</param>
    public void AddCoins(Vector2 startPosition, long amount, DataParkContest? contest = null)
    {
        // Only a change of target redraws the bar at once. Otherwise it keeps the old fill while
        // the icons fly, and the gain appears when they arrive, although the piggy bank's coins
        // are already booked by then.
        if (Change(ref _contest, contest))
        {
            UpdateBar();
        }

        // Points are also won in a friend's park, which covers the garden's display.
        SlideIn(contest is null ? null : ParkStage.DisplayOrder);
        RebuildLayout();
        var coin = contest?.IconSprite ?? SpriteService.IconOf(CurrencyIds.Premium);
        SpawnFlyingIconsService.Instance.SpawnProducts(amount, coin, startPosition, _piggy.WorldCenter - Shift, OnPiggybankReached);
    }

    /// <summary>
    /// The cast to float keeps the share from being an integer division: 30 of 120 coins fill 0.25
    /// and not 0. A cashback contest gets the value 0, as its pot picture shows the progress and
    /// its bar is hidden.
    /// </summary>
    public void UpdateBar()
    {
        var (bank, config) = (PiggybankManager.Instance, ConfigManager.Config);
        (_piggy.Sprite, _fill.Value) = _contest switch
        {
            null => (Art.Get("IconAtlas/Feature_Piggybank"), (float)bank.Coins / bank.MaxCoins),
            { ContestType: ParkContestType.cashback } => (CashbackPot(SubModule_Contest.Instance.Cashbacks.Of(_contest.Id)), 0),
            _ => (_contest.Emblem, (float)ContestManager.ProgressIn(_contest).Points / config.GetMaxContestPoints(_contest.Id)),
        };
        _fill.Active = _contest?.ContestType is not ParkContestType.cashback;
        _fill.Shade = _contest is null ? Palette.Blue : Palette.Gold;
    }

    // A purchase that scores is followed by a message, which must not hide the points.
    protected override bool GivesWayTo(IPopup popup) => _contest is null || popup is not (UISimplePopup or UIBoughtSelection);

    /// <summary>
    /// Contest points lead to the contest overview, or to the donation screen while the contests
    /// feature is locked. The piggy bank opens only once payment is initialized, the same condition
    /// as at its door in the town, and not if its screen is already open; otherwise the click does
    /// nothing.
    /// </summary>
    protected override void OnClicked()
    {
        if (_contest is not null && FeatureManager.IsUnlocked(FeatureType.ParkContests))
        {
            GameManager.OpenPopup<UIContestOverview>(closeOthers: true);
        }
        else if (_contest is not null)
        {
            GameManager.OpenPopup<UIDonation>(new DonationPopupData { Feature = FeatureType.ParkContests }, closeOthers: true);
        }
        else if (PaymentManager.Instance.Initialized && !GameManager.PopUpModule.IsPopupActive<UIPiggybank>())
        {
            GameManager.OpenPopup<UIPiggybank>();
        }
    }

    /// <summary>
    /// Picks the pot by percentage: with a maximum of 500, 250 coins are 50 percent and look low,
    /// 330 are 66 and look high, 495 are 99 and look full. Math.Max prevents a division by zero
    /// when the configured maximum is 0.
    /// </summary>
    private static Sprite? CashbackPot(CashbackData cashback) =>
        (cashback.TotalCoins * 100 / Math.Max(1, ConfigManager.Config.GetMaxCashbackPoints())) switch
        {
            >= FullPercent => Art.Get("ContestNotificationAtlas/cashback_full"),
            >= HighPercent => Art.Get("ContestNotificationAtlas/cashback_high"),
            _ => Art.Get("ContestNotificationAtlas/cashback_low"),
        };

    private void OnPiggybankReached()
    {
        // The picture shrinks to 0.7 and grows back to 1, with 0.2 seconds for each half. The
        // second half has to wait in Then, or both would scale the picture at once.
        _piggy.ScaleTo(BounceScale, BounceSeconds, Ease.InQuart).Then(() => _piggy.ScaleTo(1, BounceSeconds, Ease.OutQuart));
        UpdateBar();
    }
}
