/*
 * Extends the running game with the steps a journey takes around friends, messages and player
 * lists, and a user list with the names in its rows. Friend makes its friendship straight on the
 * server, while the other verbs go through the widgets a player would click. They build on one
 * another: ActOn and PickPlayer look rows up with RowOf, and Write first gets its screen from
 * Chat. The screen a verb works on must already be open; OpenFriends is the one that opens its
 * own.
 */
using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Community.People.Messages;
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Selection;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Server.Community.People;
using Fernhollow.Server.Testing.Protocol;

namespace Fernhollow.Journeys.Community;

/// <summary>What a player does among other people.</summary>
public static class PeopleVerbs
{
    extension(Play game)
    {
        /// <summary>A second player who is a friend on the server; the game learns of it with its next load or poll.</summary>
        public ProtocolClient Friend(string name, params FeatureType[] features)
        {
            var friend = game.OtherPlayer(name, [FeatureType.Relationships, .. features]);
            game.OnServer(player =>
            {
                // The request comes before the answer, because the other player can only accept
                // what has been asked.
                var other = player.Session.Players.Known(friend.Id);
                player.AskFriendship(other);
                other.AnswerFriendship(player, accept: true);
            });
            return friend;
        }

        public UIFriends OpenFriends(int tab = UIFriends.FriendsTab)
        {
            game.Click(MainUI.Instance.CommunityButton);
            var screen = game.Screen<UIFriends>();
            game.ChooseTab(screen.TabSystem, tab);
            return screen;
        }

        public void ChooseTab(ChangeTabSystem tabs, int tab)
        {
            game.Settle();
            // The index is read after settling, and a tab that is already shown gets no click.
            if (tabs.TabIndex != tab)
            {
                game.Click(tabs.GetTabEntry(tab));
                game.Settle();
            }
        }

        public void ChooseEntry(DropDownMenu menu, string key)
        {
            game.Click(menu.ExpandButton);
            // The entry is matched by its whole translated text, so callers pass the translation
            // key and not the words on screen.
            game.Click<DropDownEntry>(entry => entry.Text.Text == key.Translate());
            game.Settle();
        }

        public UserEntry RowOf(string name, UserList list) => game.Find<UserEntry>(row => row.UserName == name, list);

        /// <summary>Unfolds a player's row and clicks one of its buttons.</summary>
        public void ActOn(string name, UserList list, string buttonKey)
        {
            var row = game.RowOf(name, list);
            // A folded row has no sub-buttons. One left open by an earlier call skips the
            // unfolding click and goes straight to its button.
            if (game.FindAll<SubButton>(row) is [])
            {
                game.Click(row.RightButton);
                game.Step(2);
            }

            game.ClickText(buttonKey, row);
        }

        /// <summary>Says yes to the open question and waits for the outcome.</summary>
        public void Agree()
        {
            game.Click(game.Screen<UISimplePopup>().AcceptButton);
            game.WaitUntilClosed<UISimplePopup>();
            game.Settle();
        }

        public void Decline()
        {
            game.Click(game.Screen<UISimplePopup>().DeclineButton);
            game.WaitUntilClosed<UISimplePopup>();
        }

        /// <summary>Clicks a player in the open selection.</summary>
        public void PickPlayer(string name)
        {
            var selection = game.Screen<UIUserSelection>();
            game.Settle();
            game.Click(game.RowOf(name, selection.Users).ExpandButton);
        }

        public UIChat Chat()
        {
            var chat = game.Screen<UIChat>();
            game.Settle();
            game.Step(2);
            return chat;
        }

        public void Write(string text)
        {
            var chat = game.Chat();
            game.Type(chat.Input, text);
            game.Click(chat.SendButton);
            game.Settle();
        }
    }

    extension(UserList list)
    {
        // Names follow the order of the rows and are read afresh on each access.
        public string[] Names => [.. list.Rows.Select(row => row.UserName)];
    }
}
