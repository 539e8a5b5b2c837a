/*
 * Keeps the line of customers at the enclosures, stored in the player's Farm as a list and the
 * time LastCustomer. No timer runs: Overview works out at each call who has arrived meanwhile, and
 * the other calls start with it, so they act on an up-to-date line. CallIn and Release then change
 * the list inside the response and store it nowhere else, so that must be the farm's own list and
 * not a copy.
 */
using Fernhollow.Model.Attractions.Animals;
using Fernhollow.Model.Trade;
using Fernhollow.Server.Trade;

namespace Fernhollow.Server.Attractions.Animals;

/// <summary>The customers for animal products: one comes after each pause, until five are waiting.</summary>
internal sealed class AnimalCustomerFeature : ServerFeature
{
    private const int FirstCustomers = 2, MostUnits = 3, MostKinds = 2, HighestTipPercent = 25, FullPay = 100;

    public static AnimalsCustomerOverviewResponse Overview(Player player)
    {
        var farm = player.Farm;
        var pause = TimeSpan.FromSeconds(player.Config.BaseCooldown);
        Refuse.If(farm.Enclosures.Count == 0, Errors.NotAvailable);
        // A farm without a recorded time is set two pauses back, so the loop runs twice and two
        // customers wait at the first visit.
        var last = farm.LastCustomer ?? player.Now - (FirstCustomers * pause);
        // The time advances by whole pauses, so a started one is not lost: after two and a half,
        // two customers come and half a pause still counts.
        for (; HasRoom(farm) && last + pause <= player.Now; last += pause)
        {
            farm.Customers.Add(NewCustomer(player));
        }

        // The pause begins when a place is free.
        farm.LastCustomer = HasRoom(farm) ? last : player.Now;
        return new(farm.Customers, farm.LastCustomer);
    }

    /// <summary>Brings a customer before the pause is over, refusing if so many are waiting already.</summary>
    public static AnimalsCustomerOverviewResponse CallIn(Player player, int places, int payPercent = FullPay)
    {
        var line = Overview(player);
        // Checked after Overview, so customers who were due take their places before the one
        // called in.
        Refuse.If(line.Customers.Count >= places, CustomerFeature.Full);
        line.Customers.Add(NewCustomer(player, payPercent));
        return line;
    }

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Animals.CustomerOverview, Overview);
        routes.Map(ApiCalls_Animals.CustomerComplete, (player, request) => Release(player, request, customer => Sell(player, customer)));
        routes.Map(ApiCalls_Animals.CustomerDismiss, (player, request) => Release(player, request, _ => { }));
        routes.Map(ApiCalls_Animals.CustomerRequest, Request);
    }

    private static bool HasRoom(Farm farm) => farm.Customers.Count < CustomerRules.MaxCustomers;

    private static AnimalsCustomerData NewCustomer(Player player, int payPercent = FullPay)
    {
        // Shuffles the enclosures' ids, takes one or two and sorts them again. Overview has
        // refused a farm without enclosures, so there is at least one to take.
        var needs = player.Farm.Enclosures.Keys.OrderBy(_ => player.Random.Next()).Take(player.Roll(1, MostKinds)).Order()
            .ToDictionary(id => id, _ => player.Roll(1, MostUnits));
        var price = needs.Sum(need => need.Value * player.Config.Animals[need.Key].ProductPrice);
        var experience = needs.Sum(need => need.Value * player.Config.Animals[need.Key].TimeValue);
        // Whole-number division drops fractions, here and again in Paid: a price of 30 with a tip
        // of 25 percent gives 37, and at half pay 18.
        var coins = price * (100 + player.Roll(0, HighestTipPercent)) / 100;
        return new(player.Session.NewId(), needs, new(new() { [CurrencyIds.Money] = Paid(coins) }, Paid(experience)));

        int Paid(long amount) => (int)(amount * payPercent / FullPay);
    }

    private static AnimalsCustomerOverviewResponse Release(
        Player player, AnimalsCustomerCompleteDismissRequestData request, Action<AnimalsCustomerData> deal)
    {
        var line = Overview(player);
        var customer = line.Customers.Find(each => each.Id == request.CustomerId) ?? throw new Refusal(CustomerFeature.Gone);
        // The deal comes before the removal, so a sale that is refused leaves the customer in the
        // line.
        deal(customer);
        line.Customers.Remove(customer);
        return line;
    }

    private static void Sell(Player player, AnimalsCustomerData customer)
    {
        foreach (var (animalId, amount) in customer.Needs)
        {
            player.TakeAnimalProducts(animalId, amount);
        }

        new Orders(player).Book(customer.ToCustomer().PayIn(player.Config, biomeId: null, player.Now));
    }

    private static AnimalsCustomerOverviewResponse Request(Player player)
    {
        // A full line is refused here, before anything is paid.
        var line = CallIn(player, CustomerRules.MaxCustomers, CustomerTuning.Of(player).PremiumPayPercent);
        player.Wallet.Pay(player.Config.RequestPremiumCurrency, player.Config.RequestPremiumPrice);
        return line;
    }
}
