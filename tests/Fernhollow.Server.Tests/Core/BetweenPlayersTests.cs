/*
 * Tests the shared parts under trading, friendship and rankings: reserved stock, deadlines,
 * ranking tables and the notification inbox. Most tests work directly on server objects inside
 * Arrange or Transact, and use protocol calls only where a request is part of the rule. Each test
 * gets a fresh server, and the deadline test builds a second one to capture the error log.
 */
using Fernhollow.Server.Core;
using Fernhollow.Server.Hosting;

namespace Fernhollow.Server.Tests.Core;

/// <summary>What the features between players are built on.</summary>
public sealed class BetweenPlayersTests : IDisposable
{
    private const int Carrot = 1;

    private readonly TestServer _test = new();
    private readonly ProtocolClient _ada;

    public BetweenPlayersTests() => _ada = _test.NewPlayer();

    public void Dispose() => _test.Dispose();

    [Fact]
    public void Reserved_units_cannot_be_used_and_still_take_up_room() => _ada.Arrange(player =>
    {
        var (stock, held, room) = (player.Stock, player.Stock[Carrot], player.Stock.Room(Carrot));
        stock.Reserve(Carrot, 4);
        // Reserving lowers the usable count but frees no room. From 10 held, reserving 4 shows 6;
        // using 1 of those and releasing 3 then shows 9, with room for one more.
        Assert.Equal((held - 4, room), (stock[Carrot], stock.Room(Carrot)));
        Assert.Throws<Refusal>(() => stock.Take(Carrot, held));

        stock.TakeReserved(Carrot, 1);
        stock.Release(Carrot, 3);
        Assert.Equal((held - 1, room + 1), (stock[Carrot], stock.Room(Carrot)));
        // All four reserved units are accounted for by now, so releasing another must fail rather
        // than create stock.
        Assert.Throws<Refusal>(() => stock.Release(Carrot, 1));
    });

    [Fact]
    public void Deadlines_are_settled_once_and_in_order_whatever_becomes_of_the_request_or_of_another_deadline()
    {
        List<string> log = [];
        using var test = new TestServer(options => options with { LogError = log.Add });
        var ada = test.NewPlayer();
        // The subject is parsed as a number, so "faulty" throws inside the handler.
        test.Server.Routes.MapDeadline("test", (session, deadline) =>
            session.Players.Known(ada.Id).User.Rewards.Add(int.Parse(deadline.Subject)));
        test.Server.Transact(session =>
        {
            // Setting "4" again moves it from 1 minute to 99, beyond the five that pass. With "3"
            // cancelled, the due order is faulty, 2, 1.
            foreach (var (subject, minutes) in new[] { ("1", 3), ("2", 2), ("faulty", 1), ("3", 1), ("4", 1), ("4", 99) })
            {
                session.Deadlines.Set("test", subject, session.Now.AddMinutes(minutes));
            }

            session.Deadlines.Cancel("test", "3");
        });

        test.Clock.Advance(TimeSpan.FromMinutes(5));
        // The signature does not match, so the request is refused, yet the due deadlines must be
        // settled and kept.
        ProtocolClient.Send(test.Server, ApiCalls.Load.Path, ada.Body([], signedText: "other")).AsRefusal();
        Assert.Equal([2, 1], ada.User.Rewards);
        Assert.Equal([2, 1], ada.Call(ApiCalls.Load).Rewards);
        // One entry means that the faulty deadline was dropped after its failure, not tried again
        // by the later request.
        Assert.Single(log);
    }

    [Fact]
    public void A_ranking_gives_the_top_and_a_players_surroundings_and_forgets_the_deleted() => _test.Server.Transact(session =>
    {
        var ranking = session.Ranking("test");
        var players = Enumerable.Range(0, 8).Select(_ => session.Players.Create().Player).ToList();
        // Scores run 0, 0, 1, 1, 2, 2, 3, 3, and the higher tie-break wins within a pair. Without
        // player 6 the order is 7, 5, 4, 3, 2, 1, 0, so player 1 has rank 6 and only one neighbour
        // below.
        players.ForEach(player => ranking.Set(player, players.IndexOf(player) / 2, tieBreak: players.IndexOf(player)));
        session.Ranking("other").Set(players[0], 99);
        session.Players.Delete(players[6]);

        Assert.Equal([(1, 7L), (2, 5L)], ranking.Top(2).Select(row => (row.Rank, row.TieBreak)));
        Assert.Equal([(4, 3L), (5, 2L), (6, 1L), (7, 0L)], ranking.Around(players[1], 2).Select(row => (row.Rank, row.TieBreak)));
    });

    [Fact]
    public void A_flood_crowds_only_itself_out_of_an_inbox_which_keeps_nothing_about_a_deleted_player()
    {
        var (bob, cleo) = (_test.NewPlayer(), _test.NewPlayer());
        _ada.Arrange(player =>
        {
            Befriend(player, cleo);
            player.Notify("market", new MarketBaseNotification("offer", 1));
            foreach (var amount in Enumerable.Range(0, Notifications.MostWaiting))
            {
                player.Notify("gifthouse", new GiftHouseNotification(amount));
            }

            Befriend(player, bob);
        });

        bob.Call(ApiCalls.DeleteUser);

        var inbox = _ada.Read(player => player.Inbox);
        Assert.Equal(cleo.Id, (string?)inbox[0]["PartnerId"]);
        // Three entries more than the limit arrive, and the three oldest gifts give way, not the
        // older entries of other kinds. With a limit of 10, gifts 3 to 9 remain.
        Assert.Equal(Enumerable.Range(3, Notifications.MostWaiting - 3), inbox.Skip(2).Select(entry => (int)entry["Amount"]!));

        // The about argument ties the entry to the other player, so that it goes when that player
        // is deleted.
        static void Befriend(Player player, ProtocolClient other) => player.Notify(
            "relationship", new RelationshipBaseNotification(other.Id, "Friend", 1), about: player.Session.Players.Known(other.Id));
    }
}
