/*
 * Runs the line of waiting customers in each garden, kept in CustomerBook. Nothing happens in the
 * background: Overview works out from the stored times who has arrived since the last look.
 * Complete, Dismiss and Request change the line and then answer with a fresh Overview. LineOf
 * fetches a garden's line or fills a new one, so each change to a line goes through it first,
 * apart from the cleaning in Repair. Orders makes up what customers want, takes the goods and
 * books the pay.
 */
using Fernhollow.Model.Premium;
using Fernhollow.Model.Services;
using Fernhollow.Model.Trade;
using Fernhollow.Server.Attractions.Animals;
using Fernhollow.Server.Garden;
using Fernhollow.Server.Quests;

namespace Fernhollow.Server.Trade;

/// <summary>The customers of the gardens: they come one after another until five are waiting, and stay until they are dealt with.</summary>
internal sealed class CustomerFeature : ServerFeature, IOwner
{
    public const string Gone = "customer_gone", Full = "customers_full";

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Customer.CustomerOverview, (player, request) => Overview(player, request.GardenId));
        routes.Map(ApiCalls_Customer.CustomerComplete, Complete);
        routes.Map(ApiCalls_Customer.CustomerDismiss, Dismiss);
        routes.Map(ApiCalls_Customer.CustomerRequest, Request);
        routes.MapVideo(VideoAdType.requestCustomer, CallInByVideo);
    }

    /// <summary>
    /// Bought time is added to what is left: 60 minutes bought with 20 remaining give 80, while an
    /// expired end counts from now.
    /// </summary>
    public void Claim(Owners owners) => owners.Upgrade(AccountUpgrades.NoCustomerCooldown, (player, minutes) =>
    {
        var state = player.State<CustomerBook>();
        state.NoCooldownUntil = (state.NoCooldownUntil > player.Now ? state.NoCooldownUntil : player.Now).AddMinutes(minutes);
    });

    /// <summary>
    /// Drops customers whose order names a product missing from the configuration. The balloon
    /// falls back to its starting entry, whose time has long passed, so the next major customer can
    /// land at the next look.
    /// </summary>
    public override void Repair(Player player)
    {
        var book = player.State<CustomerBook>();
        book.Gardens.KeepKnown(player.Config.Garden);
        book.Gardens.Values.ToList().ForEach(line => line.Waiting.RemoveAll(WantsUnknown));
        book.Balloon = book.Balloon.Customer is { } major && WantsUnknown(major) ? new(null, default) : book.Balloon;

        bool WantsUnknown(Customer customer) => !customer.RequiredProducts.Keys.All(player.Config.Products.ContainsKey);
    }

    // A refusal would reload the game, so a garden that is not the player's simply has nobody.
    private static OverviewData Overview(Player player, int gardenId)
    {
        var noCooldownUntil = player.State<CustomerBook>().NoCooldownUntil;
        var pause = CustomerTuning.Of(player).PauseAt(player.User.Level);
        if (!player.Gardens.Owned.ContainsKey(gardenId))
        {
            return new([], pause, noCooldownUntil);
        }

        var line = LineOf(player, gardenId);
        // No stored time means the line is new or was full at the last look, so a whole pause
        // starts now.
        var next = line.NextArrival ?? player.Now.AddSeconds(pause);
        // Catches up on missed arrivals. With a pause of 300 seconds, an arrival due 700 seconds
        // ago and one customer waiting, three join, and the next is due in 200 seconds. Bought
        // time ignores the due times and fills each free place at once.
        for (; HasRoom() && (next <= player.Now || player.Now < noCooldownUntil); next = next.AddSeconds(pause))
        {
            line.Waiting.Add(new Orders(player).ForGarden(gardenId, CustomerType.Normal, line.Waiting));
        }

        // A full garden forgets its time, so arrivals do not pile up behind the line.
        line.NextArrival = HasRoom() ? next : null;
        return new([.. line.Waiting], HasRoom() ? (int)Math.Ceiling((next - player.Now).TotalSeconds) : 0, noCooldownUntil);

        bool HasRoom() => line.Waiting.Count < CustomerRules.MaxCustomers;
    }

    private static OverviewData Complete(Player player, CustomerRequestData request)
    {
        // The customer leaves the line before the closing Overview, which then finds the place
        // free and can start the next pause.
        var customer = Release(player, request);
        var orders = new Orders(player);
        orders.TakeGoods(customer);
        player.User.CountSale();
        player.User.EntityStatistics.Customer++;
        player.CountCustomerForQuests();
        orders.Book(customer.PayIn(player.Config, player.Config.Garden[request.GardenId].Biome, player.Now));
        return Overview(player, request.GardenId);
    }

    private static OverviewData Dismiss(Player player, CustomerRequestData request)
    {
        Release(player, request);
        return Overview(player, request.GardenId);
    }

    private static OverviewData Request(Player player, RequestCustomerRequestData request)
    {
        // The customer is called in before the payment, so a full garden refuses before the price
        // is taken.
        CallIn(player, request.GardenId, CustomerType.Premium, CustomerRules.MaxCustomers);
        player.Wallet.Pay(player.Config.RequestPremiumCurrency, player.Config.RequestPremiumPrice);
        return Overview(player, request.GardenId);
    }

    private static void CallInByVideo(Player player, VideoParameter video)
    {
        var book = player.State<CustomerBook>();
        // The counter belongs to one day and starts again at zero with the first video of another.
        if (book.VideoDay != player.Today)
        {
            book.VideoDay = player.Today;
            book.Videos = 0;
        }

        book.Videos++;
        // The count already includes this video, so with a limit of 5 the sixth is refused.
        Refuse.If(book.Videos > CustomerTuning.Of(player).VideoCustomersPerDay, "no_more_video_customers");

        // The last place may be taken while the video runs; its customer then waits out of sight.
        const int Places = CustomerRules.MaxCustomers + 1;
        if (video.GardenId == VideoParameter.Enclosures)
        {
            AnimalCustomerFeature.CallIn(player, Places);
        }
        else
        {
            // A missing garden id becomes 0 and is looked up like any other.
            CallIn(player, video.GardenId.GetValueOrDefault(), CustomerType.Video, Places);
        }
    }

    /// <summary>
    /// The caller decides how many places count. With five regular places a video customer may be
    /// the sixth; when one of the six leaves, the garden is still full and no pause begins.
    /// </summary>
    private static void CallIn(Player player, int gardenId, CustomerType type, int places)
    {
        var line = LineOf(player, gardenId);
        Refuse.If(line.Waiting.Count >= places, Full);
        line.Waiting.Add(new Orders(player).ForGarden(gardenId, type, line.Waiting));
    }

    private static Customer Release(Player player, CustomerRequestData request)
    {
        var waiting = LineOf(player, request.GardenId).Waiting;
        // A customer who was already served or sent away is no longer in the line, so a repeated
        // request ends here.
        var customer = waiting.Find(customer => customer.CustomerId == request.CustomerId) ?? throw new Refusal(Gone);
        waiting.Remove(customer);
        return customer;
    }

    private static CustomerLine LineOf(Player player, int gardenId)
    {
        var lines = player.State<CustomerBook>().Gardens;
        if (lines.TryGetValue(player.Garden(gardenId).Id, out var line))
        {
            return line;
        }

        var orders = new Orders(player);
        // The tutorial's order goes to the player's very first line, as long as nobody has been
        // served. It counts towards the starting customers: with three of them, two more are made
        // up below.
        line = new CustomerLine { Waiting = lines.Count == 0 && player.User.CustomersServed == 0 ? [orders.First()] : [] };
        while (line.Waiting.Count < CustomerTuning.Of(player).StartingCustomers)
        {
            line.Waiting.Add(orders.ForGarden(gardenId, CustomerType.Normal, line.Waiting));
        }

        return lines[gardenId] = line;
    }
}
