/*
 * Plays the messenger between the game's player and others who write to the server through a
 * protocol client, without a screen of their own. Send delivers such a message, and the game sees
 * it after WaitForPoll, so the two come in that order before anything is checked. The tests follow
 * what a message leaves behind: rows in the chat, the unread count, the marker on the main screen,
 * and goods that come with the post. Restarts in between show which of this the server has kept.
 */
using System.Globalization;
using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Community.People.Messages;
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Trade;
using Fernhollow.Server.Community.People;
using Fernhollow.Server.Testing.Protocol;
using static Fernhollow.Model.Community.People.ApiCalls_Conversation;

namespace Fernhollow.Journeys.Community;

public class ChatJourneys
{
    /// <summary>
    /// Fifteen of the broadest letters put the layout of names to the test.
    /// </summary>
    private const string WidestName = "WWWWWWWWWWWWWWW";
    /// <summary>
    /// Tags that would change the size or insert a picture if the chat treated a player's text as
    /// markup; they must come through as plain characters.
    /// </summary>
    private const string Markup = "<size=200>\"Big\"</size> <sprite name=\"9000\">";

    [Theory, BothLayouts]
    public void A_chat_runs_both_ways_and_stays_deleted_until_the_next_message(bool landscape)
    {
        using var game = Play.AfterTutorial(FriendJourneys.Sociable, landscape);
        var bob = game.OtherPlayer("Bob");
        var screen = game.OpenFriends(UIFriends.MessengerTab);
        game.Click(screen.DialogOrFriendButton);
        game.ChooseTab(game.Screen<UIUserSelection>().TabSystem, 1);
        game.PickPlayer("Bob");
        game.Network.Refuse(ConversationSend.Path, "messages_unread");
        game.Write(Markup);
        game.DismissError();
        game.Network.Restore();
        Assert.Empty(game.Chat().Messages.Rows);
        // Nothing is typed again, so the refused text must still be in the field for this click to
        // send it.
        game.Click(game.Chat().SendButton);
        game.Settle();
        // Single also proves that the refused attempt did not reach Bob.
        Assert.Equal(Markup, Assert.Single(bob.Poll<ConversationBaseNotification>("conversation")).Message);

        Send(game, bob, "Thank you! " + string.Concat(Enumerable.Repeat("The radishes are coming along nicely. ", 4)));
        // Eighty letters without a space offer no place to break the line, unlike the sentences
        // before.
        Send(game, bob, new string('W', 80));
        game.WaitForPoll();
        var chat = game.Chat();
        Assert.Equal([true, false, false], chat.Messages.Rows.Select(row => row.IsOwn));
        Assert.Equal((Markup, false), (chat.Messages.Rows[0].MessageText.Text, chat.Messages.Rows[0].MessageText.RichText));
        // The report button is missing here; the next test shows it for a German locale.
        Assert.False(chat.Messages.Rows[1].ReportButton.Active);
        game.Snapshot(nameof(UIChat));
        game.CloseDialog(chat);
        // The messages came while the chat was open, so they count as read.
        Assert.False(game.RowOf("Bob", screen.Users).Unread.Active);

        game.ActOn("Bob", screen.Users, "Button_DeleteConversation");
        game.Restart();
        screen = game.OpenFriends(UIFriends.MessengerTab);
        // The deletion is kept by the server, as the list is still empty after a restart.
        Assert.Empty(screen.Users.Names);
        Send(game, bob, "Still there?");
        game.WaitForPoll();
        // The next message brings the conversation back, and only that one counts as unread.
        Assert.Equal("1", game.RowOf("Bob", screen.Users).Unread.Label.Text);
        game.Snapshot("UIFriends-messages");

        game.Restart();
        Assert.True(MainUI.Instance.CommunityNotificationMarker.Active);
        screen = game.OpenFriends(UIFriends.MessengerTab);
        game.ActOn("Bob", screen.Users, "Button_DeleteConversation");
        game.CloseDialog(screen);
        game.Restart();
        // Deleting an unread conversation must take its marker along, also for the next start.
        Assert.False(MainUI.Instance.CommunityNotificationMarker.Active);

        // What is read as it comes is no news.
        MessengerManager.Instance.OpenChat(new Person(bob.Id, "Bob", User.DefaultAvatar));
        // Waits for the chat to be open before Bob writes, for only then is the message read on
        // arrival.
        game.Chat();
        Send(game, bob, "Good morning!");
        game.WaitForPoll();
        game.AssertShows("Good morning!", game.Chat());
        Assert.False(MainUI.Instance.CommunityNotificationMarker.Active);
    }

    [Fact]
    public void A_long_chat_shows_its_end_once_and_a_German_desktop_may_report_it()
    {
        using var game = Play.AfterTutorial(FriendJourneys.Sociable);
        game.Platform.Locale = CultureInfo.GetCultureInfo("de-DE");
        var bob = game.Friend("Bob");
        for (var number = 1; number <= 60; number++)
        {
            game.Step();
            bob.Arrange(friend => friend.SendMessage(friend.Session.Players.Known(game.User.Id), $"Line {number}"));
        }

        game.ActOn("Bob", game.OpenFriends().Users, "Button_ToMessage");
        game.Chat();
        // One more poll with the chat open: messages fetched twice would show up in the rows
        // below.
        game.WaitForPoll();
        Assert.False(UIFriends.Shown!.TabSystem.GetTabEntry(UIFriends.MessengerTab).NotificationGameObject!.Active);
        var rows = game.Chat().Messages.Rows;
        // Of the 60 lines the last 50 are shown, 11 to 60 in order and each once.
        Assert.Equal(Enumerable.Range(11, 50).Select(number => $"Line {number}"), rows.Select(row => row.MessageText.Text));
        // All 60 count as read, also the ten that are not shown.
        Assert.Equal(0, SubModule_Conversation.Instance.GetUnreadMessagesCount());
        Assert.True(game.CanClick(rows[^1].ReportButton));

        game.Click(rows[^1].ReportButton);
        game.Agree();
        Assert.EndsWith(Pages.Report, Assert.Single(game.Platform.OpenedUrls).AbsoluteUri, StringComparison.Ordinal);
        // The last row's button was clicked, so the report on the server must carry the text of
        // that message.
        Assert.Equal("Line 60", game.OnServer(player => player.Session.Database.Text("SELECT text FROM content_reports")));

        // Whoever writes last stands first, also a stranger.
        Send(game, game.OtherPlayer("Cleo"), "Do you sell radishes?");
        game.WaitForPoll();
        game.CloseDialog(game.Chat());
        game.ChooseTab(UIFriends.Shown.TabSystem, UIFriends.MessengerTab);
        Assert.Equal(["Cleo", "Bob"], UIFriends.Shown.Users.Names);
    }

    [Theory, BothLayouts]
    public void Attachments_are_told_and_the_goods_of_the_post_are_booked_once(bool landscape)
    {
        using var game = Play.AfterTutorial(FriendJourneys.Sociable, landscape);
        var bob = game.OtherPlayer(WidestName);
        var coins = game.Coins;
        game.Wait(2);
        game.OnServer(player =>
        {
            var other = player.Session.Players.Known(bob.Id);
            // Ten pieces at a price of 4 make the 40 that the chat has to name.
            var contract = new ConversationAttachments { Contract = new("c", Item: 1, Amount: 10, CurrencyIds.Money, Price: 4) };
            player.SendMessage(other, ConversationContractAttachment.New, contract);
            other.SendMessage(player, ConversationContractAttachment.Accepted, contract);
            other.SendMessage(player, ConversationContractAttachment.Revoked, contract);
            // A gift without any text, which the chat must be able to show as well.
            other.SendMessage(player, "", new() { Gifthouse_coins = 1 });
            player.ReceiveSystemMessage(
                ConversationMarketAttachment.Sold,
                new() { Market = new("o", MarketItemType.Product, 1, 3, MarketPriceType.Currency, 5, CurrencyIds.Money, "Bob") });
            // These 25 coins are the only goods that the player's balance is checked for at the
            // end.
            player.ReceiveSystemMessage("For you.", new() { Currencies = new() { [CurrencyIds.Money] = 25 } });
        });
        game.WaitForPoll();
        var screen = game.OpenFriends(UIFriends.MessengerTab);
        game.Click(game.RowOf(WidestName, screen.Users).ExpandButton);
        game.AssertShows("You earn 40", game.Chat());
        game.Snapshot("UIChat-attachments");
        game.CloseDialog(game.Chat());

        // While reading is refused, the post stays unread on the server and is met as new on the
        // second look.
        game.Network.Refuse(ConversationRead.Path, "not_available");
        for (var look = 0; look < 2; look++)
        {
            game.Click(game.RowOf(Conversation.System, screen.Users).ExpandButton);
            game.DismissError();
            game.AssertShows("Bob bought 3", game.Chat());
            // The system's post cannot be answered.
            Assert.False(game.CanClick(game.Chat().SendButton));
            game.Snapshot("UIChat-post");
            game.CloseDialog(game.Chat());
        }

        // Opened twice, the post has paid once.
        Assert.Equal(coins + 25, game.Coins);
    }

    [Fact]
    public void Post_that_is_deleted_unread_still_brings_its_goods()
    {
        using var game = Play.AfterTutorial(FriendJourneys.Sociable);
        var coins = game.Coins;
        game.Wait(2);
        game.OnServer(player => player.ReceiveSystemMessage("For you.", new() { Currencies = new() { [CurrencyIds.Money] = 25 } }));
        game.WaitForPoll();

        // Deletes the post from the list without opening it, so its goods cannot depend on the
        // chat being shown.
        game.ActOn(Conversation.System, game.OpenFriends(UIFriends.MessengerTab).Users, "Button_DeleteConversation");
        game.Settle();

        Assert.Equal((coins + 25, 0), (game.Coins, SubModule_Conversation.Instance.GetUnreadMessagesCount()));
    }

    /// <summary>
    /// Writes to the game's player in the name of another. The game does not learn of it until its
    /// next poll, so callers follow up with WaitForPoll.
    /// </summary>
    private static void Send(Play game, ProtocolClient from, string text)
    {
        game.Step();
        from.Call(ConversationSend, new([new(game.User.Id, text, Play.PlayerName, [])]));
    }
}
