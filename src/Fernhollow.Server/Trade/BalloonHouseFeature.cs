/*
 * Alternates one large customer per player between a stay and an absence, both held in the Balloon
 * entry of CustomerBook. Cooldown has two meanings: with a customer it is the end of the stay,
 * without one the earliest next landing. No timer runs; every call first goes through Stored,
 * which ends an overdue stay, and then Land or TakeOff replaces the entry where needed.
 */
using Fernhollow.Model.Trade;

namespace Fernhollow.Server.Trade;

/// <summary>The major customer, who lands with a large order, stays for some hours and is then away for some more.</summary>
internal sealed class BalloonHouseFeature : ServerFeature
{
    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Customer.MajorCustomerOverview, Overview);
        routes.Map(ApiCalls_Customer.MajorCustomerComplete, Complete);
        routes.Map(ApiCalls_Customer.MajorCustomerDismiss, Dismiss);
        routes.Map(ApiCalls_Customer.MajorCustomerRequest, Request);
    }

    private static MajorCustomerResponseData Overview(Player player)
    {
        var balloon = Stored(player);
        // A new player's entry has nobody and the default time, so the first look brings a
        // customer at once.
        return balloon.Cooldown <= player.Now ? Land(player) : balloon;
    }

    private static MajorCustomerResponseData Complete(Player player)
    {
        var customer = Stored(player).Customer ?? throw new Refusal(CustomerFeature.Gone);
        var orders = new Orders(player);
        orders.TakeGoods(customer);
        orders.Book(customer.Pay());
        player.Count(Deed.BalloonCustomers);
        return TakeOff(player, player.Now);
    }

    private static MajorCustomerResponseData Dismiss(Player player)
    {
        Refuse.If(Stored(player).Customer is null, CustomerFeature.Gone);
        return TakeOff(player, player.Now);
    }

    private static MajorCustomerResponseData Request(Player player)
    {
        // Going through Overview lands a customer who is already due, so the skip price is asked
        // only while the absence still runs.
        Refuse.If(Overview(player).Customer is not null, Errors.NotAvailable);
        player.Wallet.Pay(CurrencyIds.Premium, player.Config.BalloonHouseCooldownSkipPrice);
        return Land(player);
    }

    /// <summary>What the player was last told, less a customer whose time is up.</summary>
    private static MajorCustomerResponseData Stored(Player player)
    {
        player.Require(FeatureType.BalloonHouse);
        var balloon = player.State<CustomerBook>().Balloon;
        // The absence counts from the planned departure, not from this call: if the stay ended 10
        // hours ago and the absence lasts 8, the next landing is already 2 hours overdue.
        return balloon.Customer is not null && balloon.Cooldown <= player.Now ? TakeOff(player, balloon.Cooldown) : balloon;
    }

    private static MajorCustomerResponseData Land(Player player) => player.State<CustomerBook>().Balloon =
        new(new Orders(player).Major(), player.Now.AddHours(CustomerTuning.Of(player).BalloonStayHours));

    private static MajorCustomerResponseData TakeOff(Player player, DateTime time) =>
        player.State<CustomerBook>().Balloon = new(null, time.AddHours(CustomerTuning.Of(player).BalloonAwayHours));
}
