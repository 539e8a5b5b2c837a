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
            new OfferCalendarOverviewResponseData(Door(player) is not null, Takes(player), CalendarRules.PackageBase));
        routes.Map(ApiCalls_OfferCalendar.Free, TakeForFree);
        routes.Map(ApiCalls_OfferCalendar.WebGLBuy, TakeForGems);
        routes.MapPackages((_, name) => name.StartsWith(CalendarRules.PackageBase, StringComparison.Ordinal), TakeForMoney);
    }

    private static void TakeForMoney(Player player, string package)
    {
        var door = CountTake(player);
        Refuse.Unless(package == CalendarRules.PackageBase + door.PackageTier, Errors.NotAvailable);
        player.Offers.BookPaid(door.OfferId);
    }

    private static PremiumBuyResponse TakeForFree(Player player)
    {
        var door = CountTake(player);
        Refuse.If(Takes(player) > door.FreeAmount, Errors.AlreadyRewarded);
        return new(player.Offers.Give(door.OfferId));
    }

    private static PremiumBuyResponse TakeForGems(Player player)
    {
        var door = CountTake(player);
        Refuse.Unless(door.WebGLPrice > 0, Errors.NotAvailable);
        player.Wallet.Pay(CurrencyIds.Premium, door.WebGLPrice);
        return new(player.Offers.Give(door.OfferId));
    }

    private static DataCalendarDoor CountTake(Player player)
    {
        var door = Door(player) ?? throw new Refusal(Errors.NotAvailable);
        var state = player.State<CalendarState>();
        Refuse.If(Takes(player) >= door.Limit, "offer_sold_out");
        (state.Takes, state.Day) = (Takes(player) + 1, player.Today);
        return door;
    }

    private static DataCalendarDoor? Door(Player player) =>
        player.MayUse(FeatureType.OfferCalendar) ? player.Config.CalendarDoorOn(player.Today) : null;

    private static int Takes(Player player)
    {
        var state = player.State<CalendarState>();
        return state.Day == player.Today ? state.Takes : 0;
    }
}

/// <summary>The last day on which the player took from the calendar, and how often.</summary>
public sealed class CalendarState : IPlayerState
{
    public static string Key => "calendar";

    public DateTime Day { get; set; }
    public int Takes { get; set; }
}
