/*
 * Checks that coins and goods are conserved when trade is cut short by kills. Each Trader picks a
 * request, sends it and enters the answer in a book of its own; a request left without an answer
 * is kept and sent again to the next server, which works on the same folder. After the last kill
 * the test opens the folder itself, has each trader finish its open request and collect what it is
 * owed, and compares the books with the stored ones. The sums over all traders must then equal
 * what they began with, fees included.
 */
using System.Net;
using Fernhollow.Model.Trade;
using Fernhollow.Server.Tests.Hosting;
using static Fernhollow.Server.Tests.Trade.Traders;

namespace Fernhollow.Server.Tests.Trade;

/// <summary>Players trade at random and at once, race for the same offers and repeat requests, while the server is killed.</summary>
public sealed class ConservationTests(ITestOutputHelper output) : IDisposable
{
    /// <summary>
    /// The upper bound is exclusive for Random.Next, so a run gets 200 to 399 calls.
    /// </summary>
    private const int FewestCallsBetweenKills = 200, MostCallsBetweenKills = 400;
    private static readonly string[] Names = ["Ada", "Bob", "Cleo", "Dora", "Emil"];

    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("fernhollow-trade-");

    public void Dispose() => _folder.Delete(recursive: true);

    // Each trader's choices are seeded; how their calls interleave is up to the machine, and what is asserted holds however they do.
    [Fact]
    public async Task Nothing_is_made_or_lost_in_trade()
    {
        var (chance, traders) = (new Random(1), CreateTraders());
        for (var kill = 0; kill < DoomedServer.Kills; kill++)
        {
            var calls = chance.Next(FewestCallsBetweenKills, MostCallsBetweenKills);
            await DoomedServer.Run(_folder, calls, server => traders.Select(trader => trader.Trade(server)));
        }

        using var store = OpenStore();
        // All open requests are finished before anyone settles: a late purchase by one trader
        // still changes what another has earned, and a Settle before it would miss that.
        traders.ForEach(trader => trader.SendAgain(store));
        traders.ForEach(trader => trader.Settle(store));
        foreach (var trader in traders)
        {
            var stored = new ProtocolClient(store.Server, trader.Id, "").Book;
            Assert.Equal((trader.Coins, trader.Free, trader.Reserved), stored);
            Assert.Equal(trader.OnOffer, stored.Reserved);
        }

        // A fee leaves the trade for good, so it is added back. Payments between traders cancel
        // out once the sellers have collected them.
        Assert.Equal(Names.Length * Coins, traders.Sum(trader => trader.Coins + trader.Fees));
        Assert.Equal(Names.Length * Units, traders.Sum(trader => trader.Free + trader.Reserved));

        var events = traders.SelectMany(trader => trader.Events).CountBy(name => name).ToDictionary();
        output.WriteLine(string.Join(", ", events));
        // The six named events must each have happened, or the sums would prove little. Others,
        // such as declined or a refusal, may occur too.
        Assert.Subset(events.Keys.ToHashSet(), new HashSet<string> { "bought", "outrun", "withdrawn", "accepted", "revoked", "repeated" });
    }

    private TestServer OpenStore() => new(options => options with { DataFolder = _folder.FullName });

    /// <summary>
    /// The store is closed again before the first run, so the players live on only in the folder.
    /// Each trader gets the other four as friends and its own seed, from 0 to 4.
    /// </summary>
    private List<Trader> CreateTraders()
    {
        using var store = OpenStore();
        List<ProtocolClient> clients = [];
        Array.ForEach(Names, name => clients.Add(store.NewTrader(name, clients)));
        return [.. clients.Select((client, seed) => new Trader(client, clients.FindAll(other => other != client), new Random(seed)))];
    }

    /// <summary>
    /// The body is built once and kept, so a repeat sends the very same bytes. Book is to be run
    /// for one answer only, however often the request was sent.
    /// </summary>
    private sealed record Request(string Path, byte[] Body, Action<Answer> Book);

    /// <summary>Keeps a book from the answers alone, as the game does.</summary>
    private sealed class Trader(ProtocolClient client, List<ProtocolClient> friends, Random chance)
    {
        private const int MostUnits = 8, OneRepeatIn = 8;

        private List<MarketOffer> _seen = [], _own = [];
        private List<Contract> _contracts = [];
        /// <summary>
        /// The request whose answer has not been booked. It outlives a kill, and Trade returns only
        /// while it is set, which SendAgain relies on.
        /// </summary>
        private Request? _unanswered;

        public string Id => client.Id;
        public long Coins { get; private set; } = Traders.Coins;
        public long Free { get; private set; } = Units;
        public long Reserved { get; private set; }
        public long Fees { get; private set; }
        public List<string> Events { get; } = [];

        /// <summary>
        /// What the lists say is still bound, to be held against Reserved. The contracts include
        /// those received from others, whose units are reserved by their senders, so only the
        /// trader's own count. It is right only just after both lists were fetched.
        /// </summary>
        public long OnOffer => _own.Sum(offer => offer.ItemAmount) + _contracts.Where(sent => sent.UserId == Id).Sum(sent => sent.Amount);

        public async Task Trade(DoomedServer server)
        {
            // A new request is chosen only when none is open. The loop ends when the server gives
            // no answer, and the request then waits for the next server.
            while ((_unanswered ??= Choose()) is var request && await server.TrySend(request.Path, request.Body) is { } answer)
            {
                // One answer in eight is dropped without being booked, and the same request goes
                // out again. If the server carried it out twice, the stored amounts would part
                // from the book.
                if (chance.Next(OneRepeatIn) == 0)
                {
                    // As if the answer had been lost.
                    Events.Add("repeated");
                    continue;
                }

                request.Book(answer);
                _unanswered = null;
            }
        }

        public void SendAgain(TestServer store) => Send(store, _unanswered!);

        public void Settle(TestServer store)
        {
            Send(store, ListOffers());
            Send(store, ListContracts());
        }

        private static void Send(TestServer store, Request request) =>
            request.Book(ProtocolClient.Send(store.Server, request.Path, request.Body));

        private Request Choose()
        {
            // Gives 1 to 7 units at a price up to 3 above or below the usual one.
            var (amount, price) = (chance.Next(1, MostUnits), Price + chance.Next(-3, 4));
            var config = TestServer.ShippedData.Config;
            // Of twelve draws, two offer goods, three buy, one withdraws an offer, two end a
            // contract and two fetch lists. The rest look at the newest offers, as does a draw
            // whose list is still empty. The lists may be out of date, which is what makes traders
            // race: asking for 5 units when 3 are left books 3 and counts as outrun.
            return chance.Next(12) switch
            {
                0 => Prepare(
                    ApiCalls_Market.Add,
                    MarketAddData.Of(MarketItem.Product(Tomato), amount, price),
                    _ => Reserve(amount, price, config.MarketFee)),
                1 => Prepare(
                    ApiCalls_Contract.AddContract,
                    new(friends[chance.Next(friends.Count)].Id, amount, price, Tomato),
                    _ => Reserve(amount, price, config.ContractFee)),
                2 or 3 or 4 when _seen is [var offer, ..] => Prepare(
                    ApiCalls_Market.Buy,
                    new(offer.Id, amount),
                    answer => Pay(answer.AmountBought, offer.PriceAmount, answer.AmountBought < amount ? "outrun" : "bought")),
                5 when _own is [var offer, ..] =>
                    Prepare(ApiCalls_Market.Revoke, new(offer.Id), answer => Release(answer.ReturnedAmount, "withdrawn")),
                6 or 7 when _contracts.Count > 0 => End(_contracts[chance.Next(_contracts.Count)]),
                8 => ListOffers(),
                9 => ListContracts(),
                _ => Prepare(ApiCalls_Market.Newest, None.Value, list => _seen = list.Entries),
            };
        }

        /// <summary>
        /// The sender takes the contract back and regains the units. A receiver declines one in
        /// three, which changes nothing in the receiver's book: the units belong to the sender, who
        /// gets them back with ListContracts.
        /// </summary>
        private Request End(Contract contract) =>
            contract.UserId == Id ? Prepare(ApiCalls_Contract.RevokeContract, new(contract.Id), _ => Release(contract.Amount, "revoked"))
            : chance.Next(3) == 0 ? Prepare(ApiCalls_Contract.ConfirmContract, new("decline", contract.Id), _ => Events.Add("declined"))
            : Prepare(ApiCalls_Contract.ConfirmContract, new("accept", contract.Id), _ => Pay(contract.Amount, contract.Price, "accepted"));

        /// <summary>
        /// The answer brings what was earned and sold since the last collection, so it is added and
        /// not set. Three units sold at 10 add 30 coins and take 3 from Reserved; booking the same
        /// answer twice would count them twice.
        /// </summary>
        private Request ListOffers() => Prepare(ApiCalls_Market.Get, None.Value, list =>
        {
            _own = list.Entries;
            Coins += list.Earnings.Values.Sum(earned => earned.Values.Sum());
            Reserved -= list.ItemsToUnlock.Values.Sum(sold => sold.Values.Sum());
        });

        private Request ListContracts() => Prepare(ApiCalls_Contract.GetContracts, None.Value, list =>
        {
            _contracts = list.Contracts;
            Coins += list.EarnedCurrencies.Values.Sum();
            Reserved -= list.ProductsToUnlock.Values.Sum();
            // Units that come back unsold were still reserved, so they move to Free. The event is
            // noted even when there are none.
            Release(list.ProductsToReturn.Values.Sum(), "listed");
        });

        /// <summary>
        /// Goods move from Free to Reserved and the fee from Coins to Fees, so both sums stay the
        /// same. The fee is due on offering, for the whole amount, whether or not anything is sold.
        /// </summary>
        private void Reserve(int amount, int price, int feePercent)
        {
            var fee = TradeRules.Fee(amount * price, feePercent);
            (Coins, Fees, Free, Reserved) = (Coins - fee, Fees + fee, Free - amount, Reserved + amount);
        }

        private void Release(int amount, string what)
        {
            (Free, Reserved) = (Free + amount, Reserved - amount);
            Events.Add(what);
        }

        /// <summary>
        /// Only the buyer's side is booked here. The seller's coins follow when the seller next
        /// fetches a list, so the sums over all traders need not agree before Settle.
        /// </summary>
        private void Pay(int amount, int price, string what)
        {
            (Coins, Free) = (Coins - (amount * price), Free + amount);
            Events.Add(what);
        }

        /// <summary>
        /// A refusal leaves the book as it is and is only noted by its name. That is the usual end
        /// of a lost race, such as accepting a contract that was just revoked.
        /// </summary>
        private Request Prepare<TRequest, TAnswer>(Call<TRequest, TAnswer> call, TRequest request, Action<TAnswer> book)
            where TRequest : class
            where TAnswer : class => new(call.Path, client.Body(call, request), answer =>
            {
                if (answer.Status == HttpStatusCode.OK)
                {
                    book(answer.As<TAnswer>());
                }
                else
                {
                    Events.Add(answer.AsRefusal());
                }
            });
    }
}
