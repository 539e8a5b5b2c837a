/*
 * Follows friendships from request to acceptance, refusal, withdrawal and block, with the player
 * under test working through the screens while the others mostly act by direct calls to the
 * server. What those others do reaches the client through its poll, so the tests wait for one
 * before they look at markers or answers. Results are checked on both sides: in the lists and
 * counts of the client, and in what the server tells the other player. Every test starts from
 * Sociable, and two of them add a lesson or money to it.
 */
using System.Net;
using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Core.Loading;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Journeys.Premium;
using Fernhollow.Journeys.Quests;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Model.Community.People;
using Fernhollow.Server.Community.People;
using Fernhollow.Server.Core;
using static Fernhollow.Model.Community.People.ApiCalls_Relationship;

namespace Fernhollow.Journeys.Community;

public class FriendJourneys
{
    private const FeatureType Friends = FeatureType.Relationships;

    /// <summary>
    /// Looked up again at each use, so a test that restarts the game does not hold on to an earlier
    /// instance.
    /// </summary>
    private static SubModule_Relationship Relationships => SubModule_Relationship.Instance;

    /// <summary>
    /// Covers a friendship's whole life as seen by both players. Bob answers through the server
    /// alone, so the player's client has to learn of it by itself.
    /// </summary>
    [Theory, BothLayouts]
    public void A_request_is_sent_accepted_and_ended_by_a_block(bool landscape)
    {
        using var game = Play.AfterTutorial(Sociable, landscape);
        var bob = game.OtherPlayer("Bob", Friends);
        // A second player whom the search for "bob" must filter out, and whose wide name tries the
        // layout in the snapshots.
        game.OtherPlayer("WWWWWWWWWWWWWWW", Friends);
        var screen = game.OpenFriends();
        game.Snapshot("UIFriends-empty");

        game.Click(screen.DialogOrFriendButton);
        var selection = game.Screen<UIUserSelection>();
        game.Settle();
        game.Snapshot(nameof(UIUserSelection));
        game.Type(selection.SearchInput, "bob");
        game.Click(selection.SearchButton);
        game.PickPlayer("Bob");
        Assert.Equal(["Bob"], selection.Users.Names);
        game.Agree();
        game.WaitUntilClosed<UIUserSelection>();
        // A request that is not yet answered already takes one of the 30 slots.
        game.AssertShows("1 / 30", screen);
        game.AssertShows("Friends_Asked".Translate(), screen);
        game.Snapshot("UIFriends-asked");
        game.ChooseTab(screen.TabSystem, UIFriends.PendingTab);
        game.ChooseEntry(screen.DropDownMenu, "Button_FriendsPendingSend");
        Assert.Equal(["Bob"], screen.Users.Names);
        game.CloseDialog(screen);

        // Bob must have been told exactly once; a second notification would fail here as well.
        Assert.Equal(Relationship.NewRequest, Assert.Single(bob.Poll<RelationshipBaseNotification>("relationship")).Name);
        bob.Call(RelationshipsConfirm, new(game.User.Id, "accept"));
        // The acceptance happened outside the client, so the marker can only be expected after a
        // poll.
        game.WaitForPoll();
        Assert.True(MainUI.Instance.CommunityNotificationMarker.Active);
        game.Friend("WWWWWWWWWWWWWWM");
        game.OpenFriends();
        Assert.False(MainUI.Instance.CommunityNotificationMarker.Active);
        // The variable still holds the screen from the first opening, which serves again here;
        // only after the restart below must it be fetched anew.
        game.Click(game.RowOf("Bob", screen.Users).ExpandButton);
        game.Step(2);
        game.Snapshot(nameof(UIFriends));

        game.Restart();
        screen = game.OpenFriends(UIFriends.MessengerTab);
        game.ActOn("Bob", screen.Users, "Button_BlockUser");
        game.Agree();
        Assert.DoesNotContain("Bob", screen.Users.Names);
        // Bob and the second friend made two; the block frees Bob's slot, so one remains.
        game.AssertShows("1 / 30", screen);
        // The block has to hold on the server too, whatever the client of the blocked player
        // shows.
        Assert.Equal("user_blocked", bob.Refused(ApiCalls_Conversation.ConversationSend, new([new(game.User.Id, "Why?", "Ada", [])])));
        game.ChooseTab(screen.TabSystem, UIFriends.PendingTab);
        game.ChooseEntry(screen.DropDownMenu, "Button_FriendsBlocked");
        game.ActOn("Bob", screen.Users, "Button_UnblockUser");
        game.Agree();
        game.AssertShows("Friends_NoneBlocked".Translate());
        // With the block lifted, the same player who was refused above can ask for friendship
        // again.
        bob.Call(RelationshipsAdd, new(game.User.Id));
    }

    /// <summary>
    /// Three requests meet in one return to the game: the player's own to Dora, by then seven days
    /// old, and two that arrived meanwhile. Bob is accepted from the chat and Cleo declined from
    /// the list, so both ways of answering are used.
    /// </summary>
    [Theory, BothLayouts]
    public void Requests_that_came_in_an_absence_are_answered_and_an_old_own_one_is_withdrawn(bool landscape)
    {
        using var game = Play.AfterTutorial(Sociable, landscape);
        var bob = game.OtherPlayer("Bob", Friends);
        var cleo = game.OtherPlayer("Cleo", Friends);
        var dora = game.OtherPlayer("Dora", Friends);
        var ada = game.User.Id;
        game.OnServer(player => player.AskFriendship(player.Session.Players.Known(dora.Id)));
        game.Quit();
        game.Clock.Advance(TimeSpan.FromDays(7));
        // Bob and Cleo ask only after the clock has moved; asked before, their requests would be
        // as old as the one to Dora that is to be withdrawn.
        bob.Call(RelationshipsAdd, new(ada));
        cleo.Call(RelationshipsAdd, new(ada));
        game.Start();
        game.WaitForPoll();
        Assert.Empty(dora.Call(RelationshipsGet).Relationships);

        var screen = game.OpenFriends();
        Assert.True(screen.TabSystem.GetTabEntry(UIFriends.PendingTab).NotificationGameObject?.Active);
        Assert.Equal("2", screen.TabSystem.GetTabEntry(UIFriends.MessengerTab).NotificationGameObject?.Label.Text);
        game.ChooseTab(screen.TabSystem, UIFriends.PendingTab);
        game.Click(game.RowOf("Cleo", screen.Users).ExpandButton);
        game.Step(2);
        game.Snapshot("UIFriends-requests");
        game.ActOn("Cleo", screen.Users, "Button_DeclineFriend");
        game.Agree();

        game.ActOn("Bob", screen.Users, "Button_ToMessage");
        // The request appears in the chat as a message, and its attachment button is what accepts
        // it.
        var request = Assert.Single(game.Chat().Messages.Rows);
        game.Click(request.AttachmentButton);
        game.Agree();
        Assert.False(request.AttachmentButton.Active);
        Assert.Equal(Relationship.Friend, Assert.Single(bob.Call(RelationshipsGet).Relationships).State);
        Assert.Equal(Relationship.Declined, Assert.Single(cleo.Call(RelationshipsGet).Relationships).State);
        // Only Bob counts: Cleo was declined and the request to Dora is gone.
        Assert.Equal(1, Relationships.ActualCount);
    }

    /// <summary>
    /// Goes through the ways to fail in turn: the player declines the prompt, the server refuses
    /// because of a block, and the server answers without success, once to a request and once to a
    /// confirmation. The same selection screen is used for the first three, which shows that it
    /// stays usable.
    /// </summary>
    [Fact]
    public void A_cancelled_refused_or_unsuccessful_request_counts_for_nothing_and_leaves_the_screen_usable()
    {
        using var game = Play.AfterTutorial(Sociable);
        var bob = game.OtherPlayer("Bob", Friends);
        var cleo = game.OtherPlayer("Cleo", Friends);
        var screen = game.OpenFriends();
        game.Click(screen.DialogOrFriendButton);
        game.Settle();

        // As when a friend's visit is told, or a day begins.
        screen.RefreshFriends();
        Assert.Empty(game.FindAll<PleaseWaitOverlay>());
        game.PickPlayer("Bob");
        game.Click(game.Screen<UISimplePopup>().DeclineButton);
        game.WaitUntilClosed<UISimplePopup>();

        bob.Call(RelationshipsBlock, new(game.User.Id));
        game.PickPlayer("Bob");
        game.Agree();
        game.AssertShows("user_blocked".Translate());
        game.DismissError();

        // The status is OK and only the body reports the failure, so a client that looked at the
        // status alone would count Cleo as a friend.
        game.Network.Answer(RelationshipsAdd.Path, HttpStatusCode.OK, Unsuccessful(game));
        game.PickPlayer("Cleo");
        game.Agree();
        Assert.Equal(0, Relationships.ActualCount);
        game.CloseDialog(game.Screen<UIUserSelection>());

        // This request is real and waits on the server; only the answer to its confirmation is
        // replaced.
        cleo.Call(RelationshipsAdd, new(game.User.Id));
        game.Network.Answer(RelationshipsConfirm.Path, HttpStatusCode.OK, Unsuccessful(game));
        game.ChooseTab(screen.TabSystem, UIFriends.PendingTab);
        game.ActOn("Cleo", screen.Users, "Button_ConfirmFriend");
        game.Click(game.Screen<UISimplePopup>().AcceptButton);
        game.AssertShows("Description_FriendRequest_Failed".Translate());
        Assert.Equal((0, 0), (Relationships.ActualCount, Relationships.GetFriendCount()));
    }

    /// <summary>
    /// With the limit tuned down to 1, a single friend fills the slots. The button then opens the
    /// shop instead of the lesson that is still to come, and the purchase adds five: 1 + 5 = 6, in
    /// the client and on the server.
    /// </summary>
    [Fact]
    public void Full_slots_lead_past_the_lesson_to_the_shop_which_sells_more()
    {
        using var game = Play.AfterTutorial(
            player =>
            {
                Sociable(player);
                player.Wallet.Add(CurrencyIds.Premium, 100);
                player.KnowAllLessons(but: [TutorialStep.Friends]);
            },
            data: data => data.With("community/Tuning", tuning => tuning["MaxFriendsCount"] = 1));
        game.Friend("Bob");
        game.Restart();
        game.Click(game.OpenFriends().DialogOrFriendButton);
        game.Click(game.Find<CurrencyButton>(within: game.Entry("FriendSlots")));
        game.Settle();

        Assert.Equal((6, 6), (Relationships.MaxRelationships, game.OnServer(player => player.FriendSlots)));
    }

    /// <summary>
    /// The neighbour acts on her own, so each of her reactions needs a poll to arrive: first the
    /// acceptance, then the reply to the message.
    /// </summary>
    [Fact]
    public void Alone_the_lesson_leads_to_a_neighbour_who_accepts_and_answers()
    {
        using var game = Play.AfterTutorial(
            player =>
            {
                Sociable(player);
                player.KnowAllLessons(but: [TutorialStep.Friends]);
            },
            neighbours: true);
        game.WaitForPoll();
        Assert.True(MainUI.Instance.CommunityNotificationMarker.Active);
        game.Click(MainUI.Instance.CommunityButton);
        game.HearDialog("Tutorial_Friends_10_01");
        game.FollowFinger();
        game.HearDialog("Tutorial_Friends_10_02");
        game.Snapshot("UIUserSelection-neighbours");
        game.PickPlayer("Poppy-Bot");
        game.Agree();
        game.WaitForPoll();

        var screen = game.Screen<UIFriends>();
        game.ActOn("Poppy-Bot", screen.Users, "Button_ToMessage");
        game.Write("Hello Poppy!");
        game.WaitForPoll();
        game.AssertShows("run by the computer", game.Chat());
        Assert.Contains(TutorialStep.Friends, game.SavedLessons);
    }

    /// <summary>
    /// The common start of all tests here; those that need more call it first within their own
    /// arrangement.
    /// </summary>
    internal static void Sociable(Player player) => player.StandAt(11);

    /// <summary>
    /// Builds a well-formed answer that fails only by its Success flag, since Maintenance is false
    /// as well. The times come from the game's clock, which tests can move, and not from the
    /// system's.
    /// </summary>
    private static string Unsuccessful(Play game)
    {
        var now = game.Clock.GetUtcNow().UtcDateTime;
        return Wire.Write(new BaseResponse(Success: false, Maintenance: false, now, now));
    }
}
