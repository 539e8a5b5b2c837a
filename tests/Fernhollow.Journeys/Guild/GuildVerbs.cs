using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Guild.Home;
using Fernhollow.Game.Guild.Quests;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Journeys.Quests;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Model.Guild;
using Fernhollow.Server.Core;
using Fernhollow.Server.Guild;
using Fernhollow.Server.Testing.Protocol;
using Screen = Fernhollow.Game.Ui.Screens.Screen;

namespace Fernhollow.Journeys.Guild;

/// <summary>Arranging guilds, and moving about in one.</summary>
internal static class GuildVerbs
{
    private const int GuildLevel = 18;

    extension(Player player)
    {
        public void ReachGuildHall()
        {
            player.StandAt(GuildLevel);
            player.KnowAllLessons();
        }

        public StoredGuild FoundGuild(string name = "Rose Club", ApplicationType mode = ApplicationType.on) =>
            player.Found(new() { Name = name, Tag = "ROSE", Description = "We grow \"roses\" and <b>radishes</b>.", Application = mode });
    }

    extension(Play game)
    {
        /// <summary>A second player who has joined the player's guild, which the game hears of with its next poll.</summary>
        public ProtocolClient GuildMate(string name)
        {
            var mate = game.OtherPlayer(name, FeatureType.Guild);
            game.OnServer(player => player.MemberOf(null).Admit(player.Session.Players.Known(mate.Id)));
            return mate;
        }

        /// <summary>Goes from the overview, opening it if need be, to the screen behind one of its tiles.</summary>
        public T EnterRoom<T>(string tile) where T : Screen
        {
            game.Click(tile, game.IsOpen<UIGuildOverview>()
                ? game.Screen<UIGuildOverview>()
                : game.Visit<UIGuildOverview>(FeatureType.Guild));
            var room = game.Screen<T>();
            game.Settle();
            return room;
        }

        /// <summary>Gives to a goal of the quest that is shown, and waits for the answer.</summary>
        public UIGuildQuestDonation GiveToQuest(int productId, long amount)
        {
            game.Click(game.Find<ProductButtonGuildQuest>(goal => goal.ProductId == productId));
            var donation = game.Screen<UIGuildQuestDonation>();
            game.Type(game.Find<TextInput>(within: donation), $"{amount}");
            game.Click("Donation_DonateButton", donation);
            game.Settle();
            return donation;
        }

        public void LeaveRoom<T>() where T : Screen
        {
            game.Click("Close", game.Screen<T>());
            game.WaitUntilClosed<T>();
        }

        /// <summary>Unfolds a player's row and clicks one of its buttons.</summary>
        public void Choose(string button, string name, Node within)
        {
            var row = game.Find<UserEntry>(entry => entry.UserName == name, within);
            game.Click(row.ExpandButton);
            game.ClickText(button, row);
        }

        public void Confirm(string button)
        {
            game.ClickText(button, game.Screen<UISimplePopup>());
            game.WaitUntilClosed<UISimplePopup>();
            game.Settle();
        }
    }
}
