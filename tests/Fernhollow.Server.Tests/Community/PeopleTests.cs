/*
 * Tests friendships, conversations, reports of content and highscores as three players, Ada, Bob
 * and Cleo, meet them. xUnit builds the class anew for each test, so each begins with a fresh
 * server and three strangers. Call expects an answer and Refused the code of a refusal, while
 * Arrange and Read work on a player inside the server, for states that would take many calls to
 * reach. Friendships made by Befriend always have Ada as the asking side, which decides who is
 * User and who is Partner in a row.
 */
using Fernhollow.Model.Community.People;
using Fernhollow.Server.Community.People;
using Fernhollow.Server.Core;
using Newtonsoft.Json.Linq;
using static Fernhollow.Model.Community.People.ApiCalls_Conversation;
using static Fernhollow.Model.Community.People.ApiCalls_Relationship;

namespace Fernhollow.Server.Tests.Community;

public sealed class PeopleTests : IDisposable
{
    /// <summary>
    /// One friend slot is enough to make a second friendship hit the limit. The field is set before
    /// the constructor's body runs, which needs it to create the players.
    /// </summary>
    private readonly TestServer _test = new(data: TestServer.ShippedData.With("community/Tuning", tuning => tuning["MaxFriendsCount"] = 1));
    private readonly ProtocolClient _ada, _bob, _cleo;

    public PeopleTests() => (_ada, _bob, _cleo) = (Person("Ada"), Person("Bob"), Person("Cleo"));

    public void Dispose() => _test.Dispose();

    [Fact]
    public void A_request_needs_a_slot_on_each_side_and_only_its_addressee_answers_it()
    {
        Assert.Equal("invalid_request", _ada.Refused(RelationshipsAdd, new(_ada.Id)));
        // A new player without the Relationships feature can neither be asked nor ask, and each
        // side gets its own refusal.
        Assert.Equal("partner_too_new", _ada.Refused(RelationshipsAdd, new(_test.NewPlayer().Id)));
        Assert.Equal("not_available", _test.NewPlayer().Refused(RelationshipsAdd, new(_ada.Id)));

        _ada.Call(RelationshipsAdd, new(_bob.Id));
        _cleo.Call(RelationshipsAdd, new(_bob.Id));
        Assert.Equal("relationship_exists", _ada.Refused(RelationshipsAdd, new(_bob.Id)));
        // Ada's open request to Bob already fills her only slot. Requests received fill none: Bob
        // has two waiting and a count of 0, as asserted below.
        Assert.Equal("max_friends_reached", _ada.Refused(RelationshipsAdd, new(_cleo.Id)));
        // Ada sent this request, so she cannot accept it herself.
        Assert.Equal("friendrequest_not_found", _ada.Refused(RelationshipsConfirm, new(_bob.Id, "accept")));
        Assert.Equal((1, 0), (_ada.Call(RelationshipsGet).Count, _bob.Call(RelationshipsGet).Count));

        // Asking back is accepting.
        _bob.Call(RelationshipsAdd, new(_ada.Id));
        // Ada now holds Bob's only slot, so Cleo's request, though still open, can no longer be
        // accepted.
        Assert.Equal("max_friends_reached", _bob.Refused(RelationshipsConfirm, new(_cleo.Id, "accept")));
        var friendship = Assert.Single(_ada.Call(RelationshipsGet).Relationships);
        // Accepting keeps the direction of the request: Ada asked, so she stays the User and Bob
        // the Partner.
        Assert.Equal((Relationship.Friend, _ada.Id, "Bob"), (friendship.State, friendship.UserId, friendship.PartnerData.UserName));
        Assert.Equal(1, _ada.Read(player => player.Counted(Deed.Friends)));
    }

    [Fact]
    public void Whoever_was_declined_waits_a_day_whatever_they_do_but_may_be_asked()
    {
        _ada.Call(RelationshipsAdd, new(_bob.Id));
        _bob.Call(RelationshipsConfirm, new(_ada.Id, "decline"));
        // Removing, blocking and unblocking change the relationship in turn, yet none of them may
        // wipe out the memory of the refusal.
        _ada.Call(RelationshipsRemove, new(_bob.Id));
        _ada.Call(RelationshipsBlock, new(_bob.Id));
        _ada.Call(RelationshipsUnblock, new(_bob.Id));
        Assert.Equal("friendrequest_too_soon", _ada.Refused(RelationshipsAdd, new(_bob.Id)));

        // The wait binds only the one who was declined. Bob may ask at once, and Ada's call then
        // accepts his request, so it is not held back either.
        _bob.Call(RelationshipsAdd, new(_ada.Id));
        _ada.Call(RelationshipsAdd, new(_bob.Id));
        _ada.Call(RelationshipsRemove, new(_bob.Id));
        _test.Clock.Advance(TimeSpan.FromDays(1));
        // Once the day is over Ada may ask again; the test passes if this call is not refused.
        _ada.Call(RelationshipsAdd, new(_bob.Id));
    }

    [Fact]
    public void News_of_a_request_or_a_friendship_that_has_ended_meanwhile_is_not_delivered()
    {
        _cleo.Call(RelationshipsAdd, new(_bob.Id));
        Befriend();
        _bob.Call(RelationshipsRemove, new(_ada.Id));

        // Ada would have heard that Bob accepted, and Bob that Ada asked, but that friendship is
        // over before either polls. Only Cleo's request, still open, is left to tell.
        Assert.Empty(_ada.Poll<RelationshipBaseNotification>("relationship"));
        Assert.Equal(_cleo.Id, Assert.Single(_bob.Poll<RelationshipBaseNotification>("relationship")).PartnerId);
    }

    [Fact]
    public void A_block_is_seen_and_lifted_only_by_its_owner()
    {
        Befriend();
        _ada.Call(RelationshipsBlock, new(_bob.Id));
        Assert.Empty(_bob.Call(RelationshipsGet).Relationships);
        // Bob tries each way of changing the relationship. The calls are answered but leave Ada's
        // block in place, as the refusals below and her own list show.
        _bob.Call(RelationshipsRemove, new(_ada.Id));
        _bob.Call(RelationshipsBlock, new(_ada.Id));
        _bob.Call(RelationshipsUnblock, new(_ada.Id));

        Assert.Equal("user_blocked", _bob.Refused(RelationshipsAdd, new(_ada.Id)));
        Assert.Equal("user_blocked", _bob.Refused(ConversationSend, To(_ada, "Hello")));
        // The empty search text matches everyone, yet Bob finds neither himself nor Ada, who has
        // blocked him.
        Assert.Equal(["Cleo"], _bob.Call(ApiCalls.SearchUser, new("", null)).Users.Select(user => user.UserData.UserName));
        Assert.Equal(Relationship.Blocked, Assert.Single(_ada.Call(RelationshipsGet).Relationships).State);
    }

    [Fact]
    public void Collecting_returns_with_the_day_but_not_with_a_new_friendship_and_earnings_are_paid_once()
    {
        Befriend();
        // Ada has collected at Bob's and visited all, and Bob has 3 coins waiting that he has not
        // been paid yet.
        _ada.Arrange(player =>
        {
            var host = player.Session.Players.Known(_bob.Id);
            player.MarkCollectedAt(host);
            player.MarkVisitedAll();
            host.HoldVisitEarnings(CurrencyIds.RainbowCoins, 3);
        });
        // Ending and renewing the friendship must not let Ada collect twice on one day, nor lose
        // what Bob earned.
        _ada.Call(RelationshipsRemove, new(_bob.Id));
        Befriend();

        // Reading the list is what pays the held coins. The first call reports and pays 3, the
        // second finds nothing left.
        var first = _bob.Call(RelationshipsGet);
        var second = _bob.Call(RelationshipsGet);
        Assert.Equal((3, null), (first.EarnedCurrencies?[CurrencyIds.RainbowCoins], second.EarnedCurrencies));
        Assert.Equal(3, _bob.User.Money[CurrencyIds.RainbowCoins]);
        // Ada is the User of the row, so her collecting is used up while Bob, the Partner, still
        // has his.
        Assert.True(first.Relationships is [{ UserCanCollect: false, PartnerCanCollect: true, LastVisited: not null }]);
        Assert.False(_ada.Call(RelationshipsGet).VisitAllReady);

        // Fourteen hours are less than a full day, so collecting comes back with the new day and
        // not 24 hours after the visit.
        _test.Clock.Advance(TimeSpan.FromHours(14));
        Assert.True(_ada.Call(RelationshipsGet) is { VisitAllReady: true, Relationships: [{ UserCanCollect: true, LastVisited: null }] });
    }

    /// <summary>
    /// The first two texts hold backslash sequences as typed characters, which the server has to
    /// turn into what they stand for. The second shows a line break becoming a space and the ends
    /// being trimmed. The third looks like a date, which a JSON reader may convert and write back
    /// in another form; it must stay as sent.
    /// </summary>
    [Theory]
    [InlineData("""a \"b\" <\/c> \\ \u00e9""", """a "b" </c> \ é""")]
    [InlineData(@" two\nlines ", "two lines")]
    [InlineData("2026-05-04T10:00:00+02:00", "2026-05-04T10:00:00+02:00")]
    public void A_text_is_unescaped_once(string sent, string stored)
    {
        _ada.Call(ConversationSend, To(_bob, sent));

        Assert.Equal(stored, Assert.Single(_bob.Call(ConversationLoad, new(_ada.Id)).Messages).Text);
    }

    [Fact]
    public void Bad_messages_are_refused()
    {
        Assert.Equal("message_too_long", _ada.Refused(ConversationSend, To(_bob, new string('a', Conversation.MostCharacters + 1))));
        // The text is a space and an escaped tab, so it is blank only after unescaping; the check
        // for emptiness has to come later.
        Assert.Equal("message_empty", _ada.Refused(ConversationSend, To(_bob, @" \t")));
        // A bare quotation mark would end the JSON string that the text is unescaped as.
        Assert.Equal("invalid_request", _ada.Refused(ConversationSend, To(_bob, "a\" \"b")));
        // A player cannot attach coins to a message.
        Assert.Equal("invalid_request", _ada.Refused(ConversationSend, new([new(_bob.Id, "a", "", [new() { ["Gifthouse_coins"] = 5 }])])));
        Assert.Equal("user_not_found", _ada.Refused(ConversationSend, new([new(Conversation.System, "a", "", [])])));
        // None of the refused messages may have been stored.
        Assert.Empty(_bob.Call(ConversationInboxComplete).Conversations);
    }

    [Fact]
    public void Nobody_can_bury_a_player_in_messages_or_reports()
    {
        // Twenty unread messages from one sender are accepted and the next is refused. The limit
        // holds for each pair: Cleo can still write, and Ada can again once Bob has read hers.
        for (var line = 0; line < 20; line++)
        {
            _ada.Call(ConversationSend, To(_bob, "Hello?"));
        }

        Assert.Equal("messages_unread", _ada.Refused(ConversationSend, To(_bob, "Hello?")));
        _cleo.Call(ConversationSend, To(_bob, "Hello!"));
        _bob.Call(ConversationRead, new(_ada.Id));
        _ada.Call(ConversationSend, To(_bob, "Hello?"));

        for (var request = 0; request < 3; request++)
        {
            _cleo.Call(RelationshipsAdd, new(_bob.Id));
            _cleo.Call(RelationshipsRemove, new(_bob.Id));
        }

        // The newest message comes first. Three requests, each withdrawn, leave a single message
        // and not three.
        Assert.Equal([Relationship.NewRequest, "Hello!"], _bob.Call(ConversationLoad, new(_cleo.Id)).Messages.Select(message => message.Text));

        // Ada has sent 21 messages by now, but no more than 20 reports may be stored. A report
        // beyond that is answered like the others and not refused.
        foreach (var message in _bob.Call(ConversationLoad, new(_ada.Id)).Messages)
        {
            _bob.Call(ApiCalls.ReportContent, new("conversation", message.Id, "DE"));
        }

        Assert.Equal(20L, _ada.Read(player => player.Session.Database.Number("SELECT count(*) FROM content_reports")));
    }

    [Fact, Untold]
    public void A_crowd_of_strangers_hides_no_friend_from_the_inbox_or_the_news()
    {
        Befriend();
        _ada.Call(ConversationSend, To(_bob, "Tea at four?"));
        _bob.Arrange(bob =>
        {
            // More strangers write than messages may wait, all of them after Ada. If only the
            // newest were kept, her older message would drop out of both the inbox and the news.
            for (var stranger = 0; stranger < Notifications.MostWaiting + 20; stranger++)
            {
                bob.Session.Players.Create().Player.SendMessage(bob, "Buy my weeds!");
            }
        });

        Assert.Contains(_bob.Call(ConversationInboxComplete).Conversations, conversation => conversation.UserId == _ada.Id);
        Assert.Contains(_bob.Poll<ConversationBaseNotification>("conversation"), news => news.Message == "Tea at four?");
    }

    [Fact, Untold]
    public void However_many_accounts_report_the_reports_of_the_others_are_kept()
    {
        // 52 accounts with 20 reports each make 1040, and Bob's makes 1041, while 1000 are kept.
        const int Accounts = 52, ReportsOfEach = 20;
        _ada.Call(ConversationSend, To(_bob, "An insult"));
        Report(_bob, _ada);
        for (var account = 0; account < Accounts; account++)
        {
            var liar = _test.NewPlayer();
            liar.Arrange(player => Enumerable.Range(0, ReportsOfEach).ToList()
                .ForEach(line => player.Session.Players.Known(_cleo.Id).SendMessage(player, $"Line {line}")));
            Report(liar, _cleo);
        }

        var (all, real) = _ada.Read(player => (Count(player, "1"), Count(player, "text = 'An insult'")));
        // Bob's report is the oldest, so dropping the oldest first would have lost it. The surplus
        // has to come from those who report a lot.
        Assert.Equal((1000L, 1L), (all, real));

        // The condition goes into the SQL as it stands; "1" is true for each row and so counts
        // them all.
        static long? Count(Player player, string condition) =>
            player.Session.Database.Number($"SELECT count(*) FROM content_reports WHERE {condition}");

        static void Report(ProtocolClient reader, ProtocolClient author) => reader.Call(ConversationLoad, new(author.Id)).Messages
            .ForEach(message => reader.Call(ApiCalls.ReportContent, new("conversation", message.Id, "DE")));
    }

    [Fact]
    public void Only_its_reader_sees_or_reports_a_message_and_the_report_outlasts_it()
    {
        _ada.Call(ConversationSend, To(_bob, "Weeds to you!"));
        var summary = Assert.Single(_bob.Call(ConversationInboxComplete).Conversations);
        var report = new ReportContentRequestData("conversation", summary.LastMessageId!, "DE");
        Assert.Equal((1, "Ada"), (summary.UnreadCount, summary.UserData.UserName));
        // Cleo, who has no part in the conversation, and Ada, who wrote the message, get the same
        // refusal as for a message that does not exist.
        Assert.Empty(_cleo.Call(ConversationLoad, new(_ada.Id)).Messages);
        Assert.Equal("message_not_found", _cleo.Refused(ApiCalls.ReportContent, report));
        Assert.Equal("message_not_found", _ada.Refused(ApiCalls.ReportContent, report));

        _bob.Call(ConversationRead, new(_ada.Id));
        Assert.Equal(0, _bob.Call(ConversationInboxComplete).Conversations[0].UnreadCount);
        _bob.Call(ApiCalls.ReportContent, report);
        // Deleting Bob also removes the conversation from Ada's inbox. The report keeps a copy of
        // the text and so survives the message.
        _bob.Call(ApiCalls.DeleteUser);

        Assert.Empty(_ada.Call(ConversationInboxComplete).Conversations);
        Assert.Equal("Weeds to you!", _ada.Read(player => player.Session.Database.Text("SELECT text FROM content_reports")));
    }

    [Fact]
    public void Every_measure_is_answered_and_players_are_ranked_by_their_books()
    {
        // Level 9 would lead the list, but a player without a name is left out of it.
        _test.NewPlayer().Arrange(nameless => nameless.User.Level = 9);
        _bob.Arrange(player => (player.User.Level, player.User.Experience) = (3, 5));
        _cleo.Arrange(player => (player.User.Level, player.User.Experience) = (3, 8));
        _ada.Arrange(player => player.Count(Deed.Honeys, 4));

        // The answer is read as plain JSON to pin the names of its fields too. Bob and Cleo share
        // level 3, so their experience of 5 and 8 decides.
        var answer = JObject.Parse(ProtocolClient.Send(
            _test.Server, "api/highscore", _ada.Body(ApiCalls_Highscore.Highscore, new("experience", false))).Text);
        Assert.Equal(
            ["1 Cleo 3 8", "2 Bob 3 5", "3 Ada 1 0"],
            answer["Highscores"]!.Select(row =>
                $"{row["Rank"]} {row["UserData"]!["UserName"]} {row["Values"]!["score1"]} {row["Values"]!["score2"]}"));
        Assert.Equal(1, _ada.Call(ApiCalls_Highscore.Highscore, new("honeys", true)).OwnPosition);
        // Asks for each member of the enum, so that one added without a ranking of its own fails
        // here.
        Assert.All(Enum.GetValues<HighscoreType>(), type => _ada.Call(ApiCalls_Highscore.Highscore, new(type.WireName(), true)));
        Assert.Equal("unknown_id", _ada.Refused(ApiCalls_Highscore.Highscore, new("weeds", true)));
    }

    private static ConversationSendDatas To(ProtocolClient partner, string text) => new([new(partner.Id, text, "", [])]);

    /// <summary>
    /// Both features are unlocked from the start; without Relationships a player would be refused
    /// as too new.
    /// </summary>
    private ProtocolClient Person(string name) => _test.NewPlayer(name, FeatureType.Relationships, FeatureType.Highscores);

    /// <summary>
    /// Both need a free slot, and Ada must not be waiting out a refusal from Bob.
    /// </summary>
    private void Befriend()
    {
        _ada.Call(RelationshipsAdd, new(_bob.Id));
        _bob.Call(RelationshipsConfirm, new(_ada.Id, "accept"));
    }
}
