using Fernhollow.Model.Premium;
using Fernhollow.Model.Premium.Config;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Premium;

/// <summary>Gives and sells the offer behind today's door, counting the takes of each UTC day.</summary>
internal sealed class CalendarFeature : ServerFeature
{
    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_OfferCalendar.Overview, player =>
            new OfferCalendarOverviewResponseData(
                Door(player, player.Today) is not null, Takes(player, player.Today), CalendarRules.PackageBase));
        routes.Map(ApiCalls_OfferCalendar.Free, TakeForFree);
        routes.Map(ApiCalls_OfferCalendar.WebGLBuy, TakeForGems);
        routes.MapPackages((_, name) => name.StartsWith(CalendarRules.PackageBase, StringComparison.Ordinal), TakeForMoney);
    }

    private static string TakeForMoney(Player player, string package, DateTime paidAt)
    {
        var door = CountTake(player, Waits.DayOf(paidAt));
        Refuse.Unless(package == CalendarRules.PackageBase + door.PackageTier, Errors.NotAvailable);
        player.Offers.BookPaid(door.OfferId);
        return door.OfferId;
    }

    private static PremiumBuyResponse TakeForFree(Player player)
    {
        var door = CountTake(player);
        Refuse.If(Takes(player, player.Today) > door.FreeAmount, Errors.AlreadyRewarded);
        return new(player.Offers.Give(door.OfferId));
    }

    private static PremiumBuyResponse TakeForGems(Player player)
    {
        var door = CountTake(player);
        Refuse.Unless(door.WebGLPrice > 0, Errors.NotAvailable);
        player.Wallet.Pay(CurrencyIds.Premium, door.WebGLPrice);
        return new(player.Offers.Give(door.OfferId));
    }

    private static DataCalendarDoor CountTake(Player player) => CountTake(player, player.Today);

    private static DataCalendarDoor CountTake(Player player, DateTime day)
    {
        var door = Door(player, day) ?? throw new Refusal(Errors.NotAvailable);
        var (state, takes) = (player.State<CalendarState>(), Takes(player, day));
        Refuse.If(takes >= door.Limit, "offer_sold_out");

        // A receipt may arrive late, when today's takes are being counted already.
        if (state.Day != player.Today)
        {
            (state.Takes, state.Day) = (takes + 1, day);
        }
        else if (state.Day == day)
        {
            state.Takes++;
        }

        return door;
    }

    private static DataCalendarDoor? Door(Player player, DateTime day) =>
        player.MayUse(FeatureType.OfferCalendar) ? player.Config.CalendarDoorOn(day) : null;

    private static int Takes(Player player, DateTime day)
    {
        var state = player.State<CalendarState>();
        return state.Day == day ? state.Takes : 0;
    }
}

/// <summary>The last day on which the player took from the calendar, and how often.</summary>
public sealed class CalendarState : IPlayerState
{
    public static string Key => "calendar";

    public DateTime Day { get; set; }
    public int Takes { get; set; }
}
