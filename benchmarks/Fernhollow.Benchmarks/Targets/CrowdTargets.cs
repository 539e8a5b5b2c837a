/*
 * Compares the same searches and rankings on two servers in this process, with 10,000 and with 100
 * players, and yields for each question the ratio of the medians with a limit of 2. Measure builds
 * both crowds, puts the questions to the small one, and then samples each on both. A Crowd owns
 * its server, fills it in one transaction and asks as its first player. The questions end in
 * Crowd.Post, which numbers and signs the request and throws unless the answer is OK.
 */
using System.Net;
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Core;
using Fernhollow.Model.Guild;
using Fernhollow.Model.Trade;
using Fernhollow.Server.Core;
using Fernhollow.Server.Guild;
using Fernhollow.Server.Hosting;
using Fernhollow.Server.Trade.Market;

namespace Fernhollow.Benchmarks.Targets;

/// <summary>Searches and rankings among 10,000 players in 2,000 guilds, against 100 in 20.</summary>
/// <remarks>The asker and their guild stand last, where most places must be counted.</remarks>
internal static class CrowdTargets
{
    /// <summary>
    /// One founder in five players gives 2,000 guilds among 10,000 and 20 among 100.
    /// </summary>
    private const int PlayersToAGuild = 5;
    /// <summary>
    /// Settle records the guilds' scores under this index and AskRanking asks for the same one; if
    /// they differed, the ranking wouldn't find those scores.
    /// </summary>
    private const string Period = "1";

    private static readonly MarketItem s_carrots = MarketItem.Product(1);
    /// <summary>
    /// These rankings are asked for with an index, through a call of their own, and Settle gives
    /// each founded guild a score in them.
    /// </summary>
    private static readonly HighscoreType[] s_periodic = [HighscoreType.Active_GuildContest, HighscoreType.GuildContest_Quarter];

    public static IEnumerable<Result> Measure()
    {
        using Crowd few = new(100), many = new(10_000);
        // Clears what building the crowds left behind, so that less of its collection falls into
        // the timings.
        GC.Collect();
        // The samples are thrown away: this only runs the code of each question before it is
        // measured.
        Sampling.Sample([.. Questions().Select(question => (Action)(() => question.Ask(few)))], TimeSpan.FromSeconds(3));
        foreach (var (what, ask) in Questions())
        {
            // The large crowd comes first, so times[0] is its median and times[1] that of the
            // small one, in the order that the ratio takes them.
            var times = Sampling.Sample([() => ask(many), () => ask(few)], TimeSpan.FromSeconds(1)).Select(Sampling.Median).ToList();
            yield return Result.Ratio($"{what}, in a crowd against among few", times[0], times[1], 2);
        }
    }

    /// <summary>
    /// The questions name no crowd, so the same one can be put to both. Each ranking type appears
    /// twice, for the top and for the asker's own place, and a new type in the enum joins in by
    /// itself.
    /// </summary>
    private static IEnumerable<(string What, Action<Crowd> Ask)> Questions() =>
    [
        ("user search", crowd => crowd.Post(ApiCalls.SearchUser, new("arden", "friend"))),
        ("user search without a phrase", crowd => crowd.Post(ApiCalls.SearchUser, new("", null))),
        ("market search", crowd => crowd.Post(ApiCalls_Market.Search, MarketSearchData.For(s_carrots))),
        ("newest offers", crowd => crowd.Post(ApiCalls_Market.Newest, None.Value)),
        ("guild top list", crowd => crowd.Post(ApiCalls_Guild.GuildTop, None.Value)),
        ("guild search, common word", crowd => crowd.Post(ApiCalls_Guild.GuildSearch, new("garden"))),
        ("guild search, rare word", crowd => crowd.Post(ApiCalls_Guild.GuildSearch, new("thistle"))),
        .. from type in Enum.GetValues<HighscoreType>()
           from top in (bool[])[true, false]
           select ($"ranking {type}, {(top ? "top" : "own place")}", (Action<Crowd>)(crowd => crowd.AskRanking(type, top))),
    ];

    private sealed class Crowd : IDisposable
    {
        /// <summary>
        /// Both crowds get a random source with the same seed, so that they differ in size and not
        /// in their random start.
        /// </summary>
        private readonly GameServer _server = new(new ServerOptions { Neighbours = false, Random = new Random(1) });
        private readonly (string Id, string Passphrase) _asker;
        private int _requestId;

        public Crowd(int players) => _asker = _server.Transact(session =>
        {
            var crowd = Enumerable.Range(0, players).Select(_ => session.Players.Create()).ToList();
            foreach (var (number, (player, _)) in crowd.Index())
            {
                Settle(player, number);
            }

            // Player 0 was given the least of what Settle hands out by number, which is what puts
            // the asker last.
            return (crowd[0].Player.Id, crowd[0].Passphrase);
        });

        public void AskRanking(HighscoreType type, bool top)
        {
            // A ranking by period needs the index in its request; the others go through the plain
            // call.
            if (s_periodic.Contains(type))
            {
                Post(ApiCalls_Highscore.HighscoreIndexed, new(Type: type.WireName(), Top: top, Index: Period));
            }
            else
            {
                Post(ApiCalls_Highscore.Highscore, new(type.WireName(), top));
            }
        }

        public void Post<TRequest, TAnswer>(Call<TRequest, TAnswer> call, TRequest request)
            where TRequest : class
            where TAnswer : class
        {
            // A number of its own, or the request would be answered as a repeat.
            var body = ServerBenchmarks.Body(call, request, _asker, _requestId++);
            var reply = _server.Handle(new Incoming("POST", new Uri($"http://localhost/{call.Path}"), _ => _server.Options.ApiKey, body));
            if (reply.Status != HttpStatusCode.OK)
            {
                throw new InvalidOperationException($"{call.Path} answered {reply.Status}.");
            }
        }

        public void Dispose() => _server.Dispose();

        /// <summary>
        /// Derives the player's standing from the number, so that higher numbers have more
        /// experience and money. Levels run from 18 to 47: player 31 gets level 19, experience 31
        /// and as much money.
        /// </summary>
        private static void Settle(Player player, int number)
        {
            player.Session.Players.Rename(player, $"Gardener{number}");
            (player.User.Level, player.User.Experience) = (18 + number % 30, number);
            player.Wallet.Add(CurrencyIds.Money, number);
            player.Unlock(FeatureType.Market);
            player.Stock.Add(s_carrots.Id, 1);
            player.Offer(s_carrots, 1, s_carrots.Prices(player.Config).Base);
            foreach (var deed in (Deed[])[Deed.Customers, Deed.MonsterPlants, Deed.Honeys, Deed.SnailRaces, Deed.SnailProductions])
            {
                // Counts 0 for the asker and 1 for the rest, so the asker comes behind them while
                // they tie among themselves.
                player.Count(deed, Math.Min(number, 1));
            }

            // Players 0, 5, 10 and so on found a guild, and the others stay without one. Player 10
            // founds guild 2, with the name "Garden Club 2" and the tag G002.
            if (number % PlayersToAGuild == 0)
            {
                var founded = number / PlayersToAGuild;
                var guild = player.Found(new() { Name = founded == 0 ? "Thistledown" : $"Garden Club {founded}", Tag = $"G{founded:000}" });
                // Experience and the scores by period both equal the guild's number, so guild 0,
                // the asker's, has none and stands last.
                guild.AddExperience(founded);
                Array.ForEach(s_periodic, type => guild.AddScore(type, Period, founded));
            }
        }
    }
}
