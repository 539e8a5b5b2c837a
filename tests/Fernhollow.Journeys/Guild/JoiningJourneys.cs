/*
 * Covers the ways into a guild and out of it: founding, joining an open one, applying, being
 * invited, leaving, being removed and disbanding. The player acts through the screens; the other
 * side is either the computer's neighbours, whose answers come with a poll, or Bob, who calls the
 * server directly. That is why the journeys wait for a poll before they look for what others did.
 * The last one leaves all the steps to the scripted player.
 */
using Fernhollow.Game.Community.People.Highscores;
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Guild;
using Fernhollow.Game.Guild.Home;
using Fernhollow.Game.Guild.Joining;
using Fernhollow.Game.Guild.Management;
using Fernhollow.Game.Guild.Members;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Guild.Talk;
using Fernhollow.Journeys.Playthrough;
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Guild;
using Fernhollow.Server.Guild;

namespace Fernhollow.Journeys.Guild;

/// <summary>
/// The output takes the diary of the scripted player, so that a failed run can be read step by
/// step.
/// </summary>
public class JoiningJourneys(ITestOutputHelper output)
{
    [Theory, BothLayouts]
    public void A_lone_player_founds_a_guild_fills_it_with_neighbours_and_disbands_it(bool landscape)
    {
        // Quotes, a backslash and markup must come back unchanged after the restart and be shown
        // as plain text.
        const string Description = "We say \"hello\" \\ and <b>dig</b>.";
        using var game = Play.AfterTutorial(player => player.ReachGuildHall(), landscape, neighbours: true);
        game.WaitForPoll();
        var hall = game.Visit<UIGuildless>(FeatureType.Guild);
        game.AssertShows("Kettle-Bots", hall);
        game.Snapshot(nameof(UIGuildless));
        game.ClickText("Create_Button_Guild_Guildless", hall);

        var form = game.Screen<UIGuildCreation>();
        game.Type(game.Find<TextInput>("Input_GuildName", form), "Rose Club");
        // The tag is tidied on its way: "ab-1" is shown as "AB1" later, in capitals and without
        // the hyphen.
        game.Type(game.Find<TextInput>("Input_GuildTag", form), "ab-1");
        // The description is still empty, so the form is refused. It stays open with the name and
        // tag kept, and only the description and logo are added before the second try.
        game.ClickText("Button_CreateGuild", form);
        game.AssertShows("some_inputs_empty".Translate());
        game.DismissError();
        game.Type(game.Find<TextInput>("Input_GuildDescription", form), Description);
        game.ClickText("Button_ChangeGuildLogo", form);
        // Both parts are changed so that the logo differs from a new GuildLogoData, against which
        // it is checked after the restart.
        game.Click("Slot 2", game.Find<GuildLogoCreationEntry>("Main", game.Screen<UIGuildLogoCreation>()));
        game.Click("Slot 1", game.Find<GuildLogoCreationEntry>("Border"));
        game.Snapshot(nameof(UIGuildLogoCreation));
        game.ClickText("Button_Save");
        game.WaitUntilClosed<UIGuildLogoCreation>();
        game.Snapshot(nameof(UIGuildCreation));
        game.ClickText("Button_CreateGuild", form);
        game.Screen<UIGuildOverview>();

        // After a restart the overview can show only what the server has kept, not what the form
        // left in the game's memory.
        game.Restart();
        game.WaitForPoll();
        var overview = game.Visit<UIGuildOverview>(FeatureType.Guild);
        Assert.Superset(new HashSet<string> { "Rose Club", "AB1", Description, "1/10" }, game.ShownTexts(overview).ToHashSet());
        Assert.NotEqual(new GuildLogoData(), game.Find<GuildLogo>(within: overview).Shown);
        game.Snapshot(nameof(UIGuildOverview));

        var requests = game.EnterRoom<UIGuildGuildApplications>("Guild_Applications");
        game.Snapshot(nameof(UIGuildGuildApplications));
        Assert.True(game.Shows("Poppy-Bot", requests));
        game.LeaveRoom<UIGuildGuildApplications>();

        var members = game.EnterRoom<UIGuildMember>("Guild_Member_Management");
        game.ClickText("Guild_Add_NewMember", members);
        game.AssertShows("Guild_Request_Received".Translate(), game.Screen<UIGuildSearchUser>());
        // Poppy-Bot has applied and is accepted here, while Wilbur-Bot has not and is invited. His
        // answer takes a poll, so the three members are counted only after it.
        game.Choose("Guild_Guild_Application_Confirm", "Poppy-Bot", game.Screen<UIGuildSearchUser>());
        game.Confirm("popup_guild_guild_application_accept_accept");
        game.Choose("Guild_Guild_Application_Send", "Wilbur-Bot", game.Screen<UIGuildSearchUser>());
        game.Confirm("popup_guild_guild_application_send_accept");
        game.AssertShows("Guild_Request_Waiting".Translate());
        game.Snapshot(nameof(UIGuildSearchUser));
        game.LeaveRoom<UIGuildSearchUser>();
        game.WaitForPoll();
        Assert.Equal([Play.PlayerName, "Poppy-Bot", "Wilbur-Bot"], game.FindAll<UserEntry>(members).Select(row => row.UserName));
        Assert.Empty(SubModule_Guild.Instance.GuildApplications);
        game.LeaveRoom<UIGuildMember>();

        // For the leader this tile asks about deleting the guild; a plain member, as in the next
        // journey, is asked about leaving it.
        game.Click("Guild_Leave", overview);
        game.Confirm("Button_DeleteGuildPopUp");
        game.WaitUntilClosed<UIGuildOverview>();
        game.Visit<UIGuildless>(FeatureType.Guild);
    }

    [Theory, BothLayouts]
    public void A_player_finds_an_open_guild_talks_leaves_and_is_taken_in_by_another(bool landscape)
    {
        using var game = Play.AfterTutorial(player => player.ReachGuildHall(), landscape, neighbours: true);
        game.WaitForPoll();
        game.ClickText("Find_Button_Guild_Guildless", game.Visit<UIGuildless>(FeatureType.Guild));
        var search = game.Screen<UISearchGuild>();
        game.AssertShows("Thistle-Bots", search);
        // Part of a name is enough, and its place in the name does not matter: "ettle" finds
        // Kettle-Bots and leaves out Thistle-Bots, so exactly one card remains.
        game.Type(game.Find<TextInput>(within: search), "ettle");
        game.Click("Search", search);
        game.Settle();
        game.Snapshot(nameof(UISearchGuild));
        game.Click(Assert.Single(game.FindAll<GuildButton>(search)).Card);
        game.Screen<UIGuildApplication>();
        game.Snapshot(nameof(UIGuildApplication));
        // This guild is open and takes the player in at once. Thistle-Bots, further down, has
        // another button and only takes an application.
        game.ClickText("Button_JoinGuild_Open");

        var overview = game.Screen<UIGuildOverview>();
        game.WaitUntilClosed<UISearchGuild>();
        // A plain member may be offered neither of the two tiles; one of them is enough to fail.
        Assert.False(game.Shows("Guild_Management".Translate(), overview) || game.Shows("Guild_Applications".Translate(), overview));
        var chat = game.EnterRoom<UIGuildChat>("Guild_Chat");
        game.Type(game.Find<TextInput>(within: chat), "  ");
        game.PressKey(Engine.Input.Key.Enter);
        game.Settle();
        game.Type(game.Find<TextInput>(within: chat), "Hello, <b>all</b>!");
        // The server's refusal is staged for this one call. Nothing is typed again before the
        // second click, so the refused message has to stay in the input.
        game.Network.Refuse(ApiCalls_Guild.GuildChatSend.Path, "guild_chat_too_fast");
        game.ClickText("Button_SendMessage", chat);
        game.DismissError();
        game.Network.Restore();
        game.ClickText("Button_SendMessage", chat);
        game.WaitForPoll();
        game.AssertShows("run by the computer", chat);
        game.Snapshot(nameof(UIGuildChat));
        game.LeaveRoom<UIGuildChat>();

        game.Click("Guild_Leave", overview);
        game.Confirm("Button_LeaveGuildPopUp");
        game.Click("Thistle-Bots", game.Screen<UIGuildless>());
        game.ClickText("Button_JoinGuild_On", game.Screen<UIGuildApplication>());
        game.WaitUntilClosed<UIGuildApplication>();
        game.ClickText("Requests_Button_Guild_Guildless");
        game.AssertShows("Thistle-Bots", game.Screen<UIGuildUserApplications>());
        // The application is answered with this poll, and the overview of the new guild then opens
        // without a click from the player.
        game.WaitForPoll();
        game.AssertShows("Thistle-Bots", game.Screen<UIGuildOverview>());
        game.Open<UIGuildLandingPage>();
        game.Snapshot(nameof(UIGuildLandingPage));
        game.ClickText("Guild_Enter");
        // The chat must belong to the new guild, so the greeting written in the former one may not
        // appear.
        Assert.False(game.Shows("Hello", game.EnterRoom<UIGuildChat>("Guild_Chat")));

        var ranking = game.Open<UIHighscores>(new HighscorePopupData(HighscoreType.GuildExperience));
        game.AssertShows("Kettle-Bots", ranking);
        // Two guilds are ranked, with Kettle-Bots ahead and the player's own second, so only the
        // second row is marked.
        Assert.Equal([false, true], ranking.View.Rows.Select(row => row.IsOwn));
        game.Snapshot("UIHighscores-guilds");
    }

    [Theory, BothLayouts]
    public void A_person_invites_the_player_and_later_removes_them_from_under_an_open_screen(bool landscape)
    {
        using var game = Play.AfterTutorial(player => player.ReachGuildHall(), landscape);
        var bob = game.OtherPlayer("Bob", FeatureType.Guild);
        // Bob founds a guild that takes no applications, which leaves his invitation as the only
        // way in. The disabled join button at the end rests on the same setting.
        var guildId = bob.Read(player => player.FoundGuild(mode: ApplicationType.off).Id);
        // The call that adds an application serves as an invitation when a member of the guild
        // makes it for somebody else.
        bob.Call(ApiCalls_Guild.GuildApplicationAdd, new(guildId, game.User.Id));
        game.WaitForPoll();

        game.ClickText("Requests_Button_Guild_Guildless", game.Visit<UIGuildless>(FeatureType.Guild));
        game.Click("Rose Club", game.Screen<UIGuildUserApplications>());
        game.Snapshot(nameof(UIGuildUserApplications));
        game.ClickText("Guild_User_Application_Confirm");
        game.Screen<UIGuildOverview>();
        game.EnterRoom<UIGuildMember>("Guild_Member_Management");
        game.CompareBooks();

        // The member screen is left open on purpose. The poll that brings the removal has to close
        // it and lead back to the screen for players without a guild.
        bob.Call(ApiCalls_Guild.GuildRemoveMember, new(guildId, game.User.Id));
        game.WaitForPoll();
        Assert.False(game.IsOpen<UIGuildMember>());
        game.Click("Rose Club", game.Screen<UIGuildless>());
        Assert.False(game.CanClick(game.Find<Button>("Join", game.Screen<UIGuildApplication>())));
        // Asks the server as well, since the screens show only what the game believes.
        Assert.Null(game.OnServer(player => player.OwnGuild));
    }

    /// <summary>
    /// There is no assertion: the journey passes once the scripted player has found a way into a
    /// guild, and PlayOn returns.
    /// </summary>
    [Fact]
    public void The_scripted_player_joins_the_neighbours()
    {
        using var game = Play.AfterTutorial(player => player.ReachGuildHall(), neighbours: true);
        game.WaitForPoll();
        new Gardener(game, Habits.Keen, new Diary(game, output.WriteLine)).PlayOn(until: () => game.User.HasGuild);
    }
}
