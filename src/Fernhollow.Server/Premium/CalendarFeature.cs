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
        // The store may have been open since before midnight. Nobody pays on a day whose offer they can still have for nothing.
        DateTime[] days = [paidAt.Date, paidAt.Date.AddDays(-1)];
        var sold = days.Where(day => package == CalendarRules.PackageBase + Door(player, day)?.PackageTier)
            .OrderBy(day => Takes(player, day) < Door(player, day)!.FreeAmount).ToList();
        Refuse.If(sold is [], Errors.NotAvailable);
        var door = CountTake(player, sold[0]);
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
        Refuse.If(Takes(player, day) >= door.Limit, "offer_sold_out");
        player.State<CalendarState>().Count(day);
        return door;
    }

    private static DataCalendarDoor? Door(Player player, DateTime day) =>
        player.MayUse(FeatureType.OfferCalendar) ? player.Config.CalendarDoorOn(day) : null;

    private static int Takes(Player player, DateTime day) => player.State<CalendarState>().On(day);
}

/// <summary>How often the player took from the calendar on the last day that they did, and on the day before it.</summary>
public sealed class CalendarState : IPlayerState
{
    public static string Key => "calendar";

    public DateTime Day { get; set; }
    public int Takes { get; set; }
    public int TakesBefore { get; set; }

    public int On(DateTime day) => (Day.Date - day).Days switch { 0 => Takes, 1 => TakesBefore, _ => 0 };

    /// <summary>Counts a take, also one whose receipt arrives after a take of the next day.</summary>
    public void Count(DateTime day)
    {
        if (day > Day.Date)
        {
            (TakesBefore, Takes, Day) = (On(day.AddDays(-1)), 0, day);
        }

        if (day == Day.Date)
        {
            Takes++;
        }
        else if (day == Day.Date.AddDays(-1))
        {
            TakesBefore++;
        }
    }
}
