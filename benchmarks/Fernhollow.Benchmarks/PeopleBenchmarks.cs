/*
 * Times searches for users and offers, and rankings, against a server in the same process that
 * holds 100 or 10,000 players. Start creates the crowd in one transaction, gives each player a
 * name, a level, some experience and one offer on the market, and keeps the first player's
 * credentials. The benchmarks go through Post, which signs and numbers the request as that player,
 * calls the server directly and throws unless the answer is OK.
 */
using System.Diagnostics.CodeAnalysis;
using System.Net;
using BenchmarkDotNet.Attributes;
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Core;
using Fernhollow.Model.Trade;
using Fernhollow.Server.Core;
using Fernhollow.Server.Hosting;
using Fernhollow.Server.Trade.Market;

namespace Fernhollow.Benchmarks;

/// <summary>The searches and rankings, which among 10,000 players may cost at most twice what they cost among 100.</summary>
/// <remarks>All rankings of players are one query. The asker stands last, where most places must be counted.</remarks>
[SuppressMessage("Design", "CA1001", Justification = "The global clean-up disposes it.")]
public class PeopleBenchmarks
{
    private static readonly MarketItem s_carrots = MarketItem.Product(1);

    private GameServer _server = null!;
    private (string Id, string Passphrase) _asker;
    private int _requestId;

    [Params(100, 10_000)]
    public int Players { get; set; }

    [GlobalSetup]
    public void Start()
    {
        // The fixed seed gives the server the same random source in each run and for both crowd
        // sizes.
        _server = new GameServer(new ServerOptions { Neighbours = false, Random = new Random(1) });
        _asker = _server.Transact(session =>
        {
            // The list creates the players once; a lazy sequence would create new ones each time
            // it was walked.
            var crowd = Enumerable.Range(0, Players).Select(_ => session.Players.Create()).ToList();
            foreach (var (number, (player, _)) in crowd.Index())
            {
                // Each name contains "arden", the phrase of the friend search. The next line gives
                // levels from 17 to 46 and uses the number as experience, so player 0 has none and
                // player 31 has level 18 and experience 31.
                session.Players.Rename(player, $"Gardener{number}");
                (player.User.Level, player.User.Experience) = (17 + number % 30, number);
                player.Unlock(FeatureType.Market);
                // The piece goes into the stock first, so that the player owns what the next line
                // offers.
                player.Stock.Add(s_carrots.Id, 1);
                player.Offer(s_carrots, 1, s_carrots.Prices(player.Config).Base);
            }

            // Player 0 has the least experience, which puts the asker behind the rest of the crowd
            // in the ranking by experience.
            return (crowd[0].Player.Id, crowd[0].Passphrase);
        });
    }

    [GlobalCleanup]
    public void Stop() => _server.Dispose();

    [Benchmark]
    public void SearchForAFriend() => Post(ApiCalls.SearchUser, new("arden", "friend"));

    [Benchmark]
    public void SearchWithoutAPhrase() => Post(ApiCalls.SearchUser, new("", null));

    [Benchmark]
    public void SearchTheMarket() => Post(ApiCalls_Market.Search, MarketSearchData.For(s_carrots));

    [Benchmark]
    public void NewestOffers() => Post(ApiCalls_Market.Newest, None.Value);

    [Benchmark]
    public void TopOfARanking() => Post(ApiCalls_Highscore.Highscore, new(HighscoreType.Experience.WireName(), Top: true));

    [Benchmark]
    public void RankingAroundThePlayer() => Post(ApiCalls_Highscore.Highscore, new(HighscoreType.Experience.WireName(), Top: false));

    private void Post<TRequest, TAnswer>(Call<TRequest, TAnswer> call, TRequest request)
        where TRequest : class
        where TAnswer : class
    {
        // A number of its own, or the request would be answered as a repeat.
        var body = ServerBenchmarks.Body(call, request, _asker, _requestId++);
        // Whatever header is looked up, the answer is the API key, as no real HTTP request stands
        // behind this call.
        var reply = _server.Handle(new Incoming("POST", new Uri($"http://localhost/{call.Path}"), _ => _server.Options.ApiKey, body));
        if (reply.Status != HttpStatusCode.OK)
        {
            throw new InvalidOperationException($"{call.Path} answered {reply.Status}.");
        }
    }
}
