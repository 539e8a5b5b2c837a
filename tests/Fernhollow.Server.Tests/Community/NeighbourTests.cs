/*
 * Covers the neighbours, six players run by the server, and the undoing of a refused action. Each
 * test starts a server of its own and reaches the neighbours through the calls any player has.
 * Polling for conversations gives them their turn: a test acts, polls through Messages, then looks
 * at what they did. Since answers and friend slots depend on time, tests move the server's clock
 * instead of waiting.
 */
using Fernhollow.Model.Community.People;
using Fernhollow.Server.Community.People;
using static Fernhollow.Model.Community.People.ApiCalls_Relationship;

namespace Fernhollow.Server.Tests.Community;

public sealed class NeighbourTests
{
    [Theory]
    [InlineData(true, 6)]
    [InlineData(false, 0)]
    public void They_move_in_once_unless_turned_off_and_nobody_can_take_their_names(bool enabled, int expected)
    {
        using var test = new TestServer(options => options with { Neighbours = enabled });
        var ada = test.NewPlayer("Ada");
        Messages(ada);
        Messages(test.NewPlayer());

        // Two players have polled by now, so neighbours moving in at each poll would be found more
        // than six times.
        Assert.Equal(expected, ada.Call(ApiCalls.SearchUser, new("-Bot", null)).Users.Count);
        Assert.Equal("invalid_characters", ada.Refused(ApiCalls_Player.UpdateUserName, new("Ada-Bot")));
        if (enabled)
        {
            // An underscore is an allowed character, so this name passes the check that stopped
            // Ada-Bot and is refused only because it counts as the same name as a neighbour's.
            Assert.Equal("name_already_taken", ada.Refused(ApiCalls_Player.UpdateUserName, new("Mabel_Bot")));
        }
    }

    [Fact]
    public void Whoever_has_a_neighbours_name_is_still_a_person()
    {
        using var test = new TestServer(options => options with { Neighbours = true });
        // The person takes the name before the first poll, and so before any neighbour could claim
        // it.
        var ada = test.NewPlayer("Mabel_Bot");
        var before = ada.User.Money[CurrencyIds.Money];

        Messages(ada);
        Messages(ada);

        Assert.Equal(before, ada.User.Money[CurrencyIds.Money]);
        // One person and six neighbours make 7. The second poll must not add to them.
        Assert.Equal(7, test.Server.Transact(session => session.Database.Number("SELECT count(*) FROM players")));
    }

    [Fact]
    public void A_neighbour_who_cannot_move_in_keeps_nobody_from_playing()
    {
        using var test = new TestServer(options => options with { Neighbours = true });
        var ada = test.NewPlayer("Ada");
        Messages(ada);

        // The first neighbour is made anew, and finds the old ones in a guild.
        test.Server.Transact(session => session.Database.Execute("UPDATE players SET name_key = 'LOST' WHERE name_key LIKE 'MABE%'"));

        // The poll has to be answered even though moving in fails during it, and nothing half done
        // may show up as a message.
        Assert.Empty(Messages(ada));
    }

    [Fact]
    public void One_asks_for_friendship_once_and_they_answer_at_most_hourly()
    {
        using var test = new TestServer(options => options with { Neighbours = true });
        var ada = test.NewPlayer("Ada", FeatureType.Relationships);
        var mabel = Assert.Single(Messages(ada), message => message.Message == Relationship.NewRequest).SenderId!;
        ada.Call(RelationshipsConfirm, new(mabel, "decline"));
        // The declined request is not repeated at the next poll.
        Assert.Empty(Messages(ada));

        Write("Hello");
        Assert.Contains("computer", Assert.Single(Messages(ada)).Message, StringComparison.Ordinal);
        // This second text comes within the hour, so the next poll brings nothing. It stays
        // unanswered until the clock has moved, and the later answer no longer says that a
        // computer is writing.
        Write("Really?");
        Assert.Empty(Messages(ada));
        test.Clock.Advance(TimeSpan.FromHours(1));
        Assert.DoesNotContain("computer", Assert.Single(Messages(ada)).Message, StringComparison.Ordinal);

        // With the hour over, the limit on answers cannot explain the silence that follows; only
        // the block can. The text is written first, so that an answer is due when Ada blocks.
        test.Clock.Advance(TimeSpan.FromHours(1));
        Write("Goodbye");
        ada.Call(RelationshipsBlock, new(mabel));
        Assert.Empty(Messages(ada));

        void Write(string text) => ada.Call(ApiCalls_Conversation.ConversationSend, new([new(mabel, text, "", [])]));
    }

    [Fact]
    public void Full_friend_slots_are_free_again_the_next_day()
    {
        // With one slot for each player, Poppy accepts Ada and has to decline Bob. A day later she
        // accepts Bob as well while Ada stays her friend, so a neighbour's slots limit the
        // friendships of a day and not their total.
        using var test = new TestServer(
            options => options with { Neighbours = true },
            TestServer.ShippedData.With("community/Tuning", tuning => tuning["MaxFriendsCount"] = 1));
        var ada = test.NewPlayer("Ada", FeatureType.Relationships);
        var bob = test.NewPlayer("Bob", FeatureType.Relationships);
        Messages(ada);
        var id = Assert.Single(ada.Call(ApiCalls.SearchUser, new("Poppy-Bot", "friend")).Users).Id;
        ada.Call(RelationshipsAdd, new(id));
        bob.Call(RelationshipsAdd, new(id));
        Messages(ada);
        Messages(bob);
        Assert.Equal(("friend", "declined"), (StateOf(ada), StateOf(bob)));

        test.Clock.Advance(TimeSpan.FromDays(1));
        bob.Call(RelationshipsAdd, new(id));
        Messages(bob);
        Assert.Equal(("friend", "friend"), (StateOf(ada), StateOf(bob)));

        // The neighbour may stand on either side of the row, depending on who asked. Single also
        // fails if asking again left a second row behind.
        string StateOf(ProtocolClient person) =>
            person.Call(RelationshipsGet).Relationships.Single(row => row.UserId == id || row.PartnerId == id).State;
    }

    [Fact]
    public void A_refused_attempt_undoes_only_itself()
    {
        using var test = new TestServer();
        var ada = test.NewPlayer("Ada");
        var bob = test.NewPlayer("Bob");
        var coins = ada.User.Money[CurrencyIds.Money];

        ada.Arrange(player =>
        {
            player.Wallet.Add(CurrencyIds.Money, 1);
            // No wallet can pay long.MaxValue, so the attempt fails at its last step and must take
            // back the 10 coins and the message before it. The coin added earlier stays, and the
            // session can still be used for the 100 after it: 1 + 100 = 101.
            Assert.False(player.Session.Players.Attempt(() =>
            {
                player.Wallet.Add(CurrencyIds.Money, 10);
                player.SendMessage(player.Session.Players.Known(bob.Id), "Undone");
                player.Wallet.Pay(CurrencyIds.Money, long.MaxValue);
            }));
            Assert.True(player.Session.Players.Attempt(() => player.Wallet.Add(CurrencyIds.Money, 100)));
        });

        Assert.Equal(coins + 101, ada.User.Money[CurrencyIds.Money]);
        Assert.Empty(Messages(bob));
    }

    /// <summary>
    /// Leaves out messages with other attachments, so that the tests count only plain texts and
    /// friend requests. A message comes with one poll only, which is why a second call shows just
    /// what is new.
    /// </summary>
    private static List<ConversationBaseNotification> Messages(ProtocolClient person) =>
        person.Poll<ConversationBaseNotification>("conversation")
            .FindAll(message => message.Attachments is null or { Relationship: not null });
}
