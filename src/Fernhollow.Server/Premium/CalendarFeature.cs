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
                Door(player, player.Now) is not null, Takes(player, player.Now), CalendarRules.PackageBase));
        routes.Map(ApiCalls_OfferCalendar.Free, TakeForFree);
        routes.Map(ApiCalls_OfferCalendar.WebGLBuy, TakeForGems);
        routes.MapPackages((_, name) => name.StartsWith(CalendarRules.PackageBase, StringComparison.Ordinal), TakeForMoney);
    }

    private static string TakeForMoney(Player player, string package, DateTime paidAt)
    {
        var door = CountTake(player, paidAt);
        Refuse.Unless(package == CalendarRules.PackageBase + door.PackageTier, Errors.NotAvailable);
        player.Offers.BookPaid(door.OfferId);
        return door.OfferId;
    }

    private static PremiumBuyResponse TakeForFree(Player player)
    {
        var door = CountTake(player);
        Refuse.If(Takes(player, player.Now) > door.FreeAmount, Errors.AlreadyRewarded);
        return new(player.Offers.Give(door.OfferId));
    }

    private static PremiumBuyResponse TakeForGems(Player player)
    {
        var door = CountTake(player);
        Refuse.Unless(door.WebGLPrice > 0, Errors.NotAvailable);
        player.Wallet.Pay(CurrencyIds.Premium, door.WebGLPrice);
        return new(player.Offers.Give(door.OfferId));
    }

    private static DataCalendarDoor CountTake(Player player) => CountTake(player, player.Now);

    private static DataCalendarDoor CountTake(Player player, DateTime time)
    {
        var door = Door(player, time) ?? throw new Refusal(Errors.NotAvailable);
        var state = player.State<CalendarState>();
        Refuse.If(Takes(player, time) >= door.Limit, "offer_sold_out");

        // A receipt may arrive when a later day is being counted already.
        if (time.Date >= state.Day)
        {
            (state.Takes, state.Day) = (Takes(player, time) + 1, time.Date);
        }

        return door;
    }

    private static DataCalendarDoor? Door(Player player, DateTime time) =>
        player.MayUse(FeatureType.OfferCalendar) ? player.Config.CalendarDoorOn(time) : null;

    private static int Takes(Player player, DateTime time)
    {
        var state = player.State<CalendarState>();
        return state.Day == time.Date ? state.Takes : 0;
    }
}

/// <summary>The last day on which the player took from the calendar, and how often.</summary>
public sealed class CalendarState : IPlayerState
{
    public static string Key => "calendar";

    public DateTime Day { get; set; }
    public int Takes { get; set; }
}
