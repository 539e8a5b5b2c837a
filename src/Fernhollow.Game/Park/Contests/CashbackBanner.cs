using Fernhollow.Model.Park;

namespace Fernhollow.Game.Park.Contests;

/// <summary>Leads from the shop to a cashback contest, while it runs and until its payout has gone.</summary>
public sealed class CashbackBanner : CardButton
{
    public CashbackBanner() : base(Axis.Horizontal)
    {
        Plate = Ui.Kit.Plate.CardSpecial;
        this.With(
            new Icon(IconSize.Medium, Art.Get("ContestNotificationAtlas/icon_event_cashback")),
            new Label(TextStyle.Strong, "cashback_banner").Left().Grow(),
            new Icon(IconSize.Small, KitArt.Right));
    }

    public static bool IsDue => ContestManager.HasContestLevel && ContestManager.GetShownContest()?.ContestType is ParkContestType.cashback;
}
