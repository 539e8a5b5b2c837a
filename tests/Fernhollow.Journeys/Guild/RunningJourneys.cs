/*
 * Covers the daily running of a guild: bank, name and colour, ranks and rights, news, chat and
 * member places. Leading founds the guild with the player as its leader and can arrange it further
 * before play starts; the small helpers at the end open the ranks, buy a row of the management
 * screen and apply an edit. What mates do goes straight to the server and needs a poll to be seen.
 * CompareBooks and restarts check that the game and the server agree. Some journeys have no more
 * than their snapshots to show that the texts fit.
 */
using Fernhollow.Game.Community.Honours;
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Guild;
using Fernhollow.Game.Guild.Bank;
using Fernhollow.Game.Guild.Home;
using Fernhollow.Game.Guild.Management;
using Fernhollow.Game.Guild.Members;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Guild.Talk;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Guild;
using Fernhollow.Server.Guild;
using static Fernhollow.Model.Community.People.ApiCalls_Conversation;

namespace Fernhollow.Journeys.Guild;

public class RunningJourneys
{
    /// <summary>
    /// What the player's own purse holds at the start. The guild's bank is a separate purse and
    /// starts empty.
    /// </summary>
    private const int Gems = 500;

    /// <summary>
    /// Looked up anew at each use, so that no journey goes on with an instance from before a
    /// restart.
    /// </summary>
    private static SubModule_Guild Guilds => SubModule_Guild.Instance;

    [Theory, BothLayouts]
    public void An_empty_bank_leads_to_the_donation_and_then_pays_for_the_changes(bool landscape)
    {
        using var game = Leading(landscape);
        var management = game.EnterRoom<UIGuildManagement>("Guild_Management");
        Buy(game, "Guild_ChangeName");
        game.ClickText("Button_GoTo_GuildBank", game.Screen<UINotEnoughMoney>());
        var donation = game.Screen<UIGuildBankDonation>();
        game.WaitUntilClosed<UINotEnoughMoney>();
        // The input cuts the amount to what the player owns, so 9999 turns into 500.
        game.Type(game.Find<TextInput>(within: donation), "9999");
        game.AssertShows($"{Gems}", game.Find<TextInput>(within: donation));
        game.Type(game.Find<TextInput>(within: donation), "100");
        // The button adds to what was typed: 100 + 50 = 150 gems, the sum that the later checks
        // expect.
        game.Click("+50", donation);
        game.Snapshot(nameof(UIGuildBankDonation));
        game.Click(game.Find<Button>("Donation_Donatebutton", donation));
        game.WaitUntilClosed<UIGuildBankDonation>();

        Buy(game, "Guild_ChangeName");
        game.Type(game.Find<TextInput>(within: game.Screen<UIGuildEditStrings>()), "Lily League");
        game.Snapshot(nameof(UIGuildEditStrings));
        // The refusal is staged, and the editor stays open with the name in it. The second Apply
        // sends the same text, so nothing is typed again in between.
        game.Network.Refuse(ApiCalls_Guild.GuildEditBuy.Path, "guild_name_taken");
        Apply(game);
        game.DismissError();
        game.Network.Restore();
        Apply(game);
        Buy(game, "Guild_GetMoreMember");
        Buy(game, "Guild_QuestBoost");
        game.Click<Switch>(within: management);
        game.Settle();
        Buy(game, "Guild_ChangeColor");
        game.Click("Colour 3", game.Screen<UIGuildEditColor>());
        game.Snapshot(nameof(UIGuildEditColor));
        Apply(game);
        // The new name, the place just bought on top of ten, and the switch that closed the guild
        // to newcomers must all be shown without reopening the screen.
        Assert.Superset(new HashSet<string> { "Lily League", "1/11", "Closed" }, game.ShownTexts(management).ToHashSet());
        // The player paid only the donation, leaving 350 gems. The four purchases come out of the
        // bank: 150 - 80 = 70.
        Assert.Equal((Gems - 150, 150 - 50 - 10 - 10 - 10), (game.Premium, Guilds.OwnGuild.InBank(CurrencyIds.Premium)));
        game.Snapshot(nameof(UIGuildManagement));
        game.LeaveRoom<UIGuildManagement>();

        var bank = game.EnterRoom<UIGuildBankOverview>("Guild_Bank");
        game.AssertShows("70", bank);
        game.Snapshot(nameof(UIGuildBankOverview));
        game.Click("Information", bank);
        game.AssertShows("Co-leader", game.Screen<UIGuildBankInformation>());
        game.Snapshot(nameof(UIGuildBankInformation));
        game.LeaveRoom<UIGuildBankInformation>();
        game.ClickText("Guild_Quest_Donator", bank);
        // The list of donors names the full 150 that were given, not the 70 that are left.
        game.AssertShows("150", bank);
        game.Snapshot("UIGuildBankOverview-donors");
    }

    [Theory, BothLayouts]
    public void A_rank_is_made_given_and_removed_and_the_leader_hands_over(bool landscape)
    {
        using var game = Leading(landscape);
        var bob = game.GuildMate("Bob");
        // Set before the poll, so that the game learns of the login time together with Bob's
        // joining.
        bob.Arrange(player => player.User.LastLogin = player.Now.AddHours(-14));
        game.WaitForPoll();
        OpenRanks(game);
        Buy(game, "Guild_AddRank");
        var editor = game.Screen<UIGuildEditRank>();
        game.Type(game.Find<TextInput>(within: editor), "Herald");
        game.Click(nameof(MemberRight.add_news), editor);
        game.Snapshot(nameof(UIGuildEditRank));
        // No apply button is clicked before closing, yet the name and the right have to be kept:
        // Bob is given Herald further down and writes news with it.
        game.LeaveRoom<UIGuildEditRank>();
        game.Snapshot("UIGuildManagement-ranks");

        // A refused edit stays to be mended, and can be given up, which leaves the rank as it was.
        game.ClickText("Guild_Edit_Rank");
        game.Type(game.Find<TextInput>(within: game.Screen<UIGuildEditRank>()), "no way");
        // The editor found at the first opening is used again, so reopening has to show the same
        // screen object. The list of members is reused in the same way near the end.
        game.Click(nameof(MemberRight.manage_ranks), editor);
        game.ClickText("button_apply", editor);
        game.DismissError();
        // At this point the refused name is still in the input, but it may not have reached the
        // game's own record of the rank.
        game.CompareBooks();
        game.AssertShows("no way", editor);
        game.LeaveRoom<UIGuildEditRank>();
        game.LeaveRoom<UIGuildManagement>();

        var members = game.EnterRoom<UIGuildMember>("Guild_Member_Management");
        // It was still yesterday in Greenwich, but not where the player lives.
        game.AssertShows("Last seen 04/05/2026", game.Find<UserEntry>(row => row.UserName == "Bob", members));
        game.Choose("Button_EditMember", "Bob", members);
        game.Screen<UIGuildRankChange>();
        game.Snapshot(nameof(UIGuildRankChange));
        game.Click("Herald", game.Screen<UIGuildRankChange>());
        game.WaitUntilClosed<UIGuildRankChange>();
        game.AssertShows("Herald", members);
        // Bob calls the server himself, which shows that the right of his new rank counts there
        // and not only on the screens.
        bob.Call(ApiCalls_Guild.GuildNewsAdd, new("Hear ye", "I may write news now.", Guilds.OwnGuild.Id));
        game.LeaveRoom<UIGuildMember>();

        game.Click("Remove", OpenRanks(game));
        game.Confirm("Button_RemoveGuildMemberPopUp");
        Assert.False(game.Shows("Herald"));
        game.LeaveRoom<UIGuildManagement>();

        game.Choose("Button_EditLeader", "Bob", game.EnterRoom<UIGuildMember>("Guild_Member_Management"));
        game.Confirm("yes");
        game.WaitForPoll();
        game.Click("Bob", members);
        // The player has handed over and is now an ordinary member, so Bob's unfolded row may no
        // longer offer to remove him.
        Assert.False(game.Shows("Button_RemoveMember".Translate(), members));
        game.Snapshot(nameof(UIGuildMember));
        game.LeaveRoom<UIGuildMember>();
        game.AssertShows("Guild_Leave".Translate());
    }

    [Theory, BothLayouts]
    public void An_officer_is_offered_only_what_is_theirs_to_give(bool landscape)
    {
        // Two ranks are prepared: the officer may manage ranks and members, while the steward
        // holds a right that the officer lacks.
        using var game = Leading(landscape, guild => guild.Amend(charter => charter.Ranks.AddRange(
        [
            new() { Id = "officer", Name = "Officer", MemberRights = [MemberRight.manage_ranks, MemberRight.manage_members] },
            new() { Id = "steward", Name = "Steward", MemberRights = [MemberRight.edit_guild] },
        ])));
        var (bob, _) = (game.GuildMate("Bob"), game.GuildMate("Ann"));
        game.OnServer(player =>
        {
            // The player founded the guild and so leads it. The leadership goes to Bob first and
            // the rank is set after it, so that the handover cannot replace the rank.
            player.MemberOf(null).HandOver(player.Session.Players.Known(bob.Id));
            player.MemberOf(null).SetRank(player.Id, "officer");
        });
        game.WaitForPoll();

        game.EnterRoom<UIGuildManagement>("Guild_Management");
        game.ClickText("Guild_Edit_Rank");
        var editor = game.Screen<UIGuildEditRank>();
        // An officer can switch only rights of their own: manage_applications is locked, while
        // manage_ranks, which they hold, can be clicked below.
        Assert.False(game.CanClick(game.Find<Switch>(nameof(MemberRight.manage_applications), editor)));
        game.Snapshot("UIGuildEditRank-officer");
        game.Click(nameof(MemberRight.manage_ranks), editor);
        game.LeaveRoom<UIGuildEditRank>();
        game.LeaveRoom<UIGuildManagement>();

        game.Choose("Button_EditMember", "Ann", game.EnterRoom<UIGuildMember>("Guild_Member_Management"));
        // Only one rank is on offer. Steward is left out, because it carries edit_guild, which the
        // officer does not have and so cannot pass on.
        var rank = Assert.Single(game.FindAll<GuildChangeRankEntry>(game.Screen<UIGuildRankChange>()));
        game.AssertShows("Officer", rank);
        game.Click(rank);
        game.WaitUntilClosed<UIGuildRankChange>();
        game.Settle();
    }

    [Theory, BothLayouts]
    public void News_chat_and_another_members_changes_arrive_and_outlast_a_restart(bool landscape)
    {
        using var game = Leading(landscape, guild =>
        {
            guild.AddExperience(750);
            guild.Amend(charter => charter.Record.AdditionalMemberSlots = 1);
        });
        var (bob, id) = (game.GuildMate("Bob"), Guilds.OwnGuild.Id);
        game.Click("Description", game.Visit<UIGuildOverview>(FeatureType.Guild));
        game.Type(game.Find<TextInput>(within: game.Screen<UIGuildEditStrings>()), "A \"new\" motto");
        Apply(game);
        game.ClickText("Guild_AddNews", game.EnterRoom<UIGuildNews>("Guild_News"));
        game.Type(game.Find<TextInput>("Guild_AddNews_TitleInput", game.Screen<UIGuildAddNews>()), "Harvest feast");
        game.Type(game.Find<TextInput>("Guild_AddNews_DescriptionInput"), "Bring <b>carrots</b>\non Sunday.");
        game.Snapshot(nameof(UIGuildAddNews));
        game.ClickText("Guild_Button_AddNews");
        game.WaitUntilClosed<UIGuildAddNews>();
        game.AssertShows("Harvest feast");

        // A message, a gift of coins to the bank and two more places all happen before one poll.
        // The books are compared after it, and the restart then shows that the server kept them.
        bob.Call(ApiCalls_Guild.GuildChatSend, new("I will bring radishes.", id));
        bob.Call(ApiCalls_Guild.GuildDonateBank, new(CurrencyIds.Money, 7, id));
        bob.Arrange(mate => mate.OwnGuild?.AddMemberSlots(2));
        game.WaitForPoll();
        game.CompareBooks();
        game.Restart();

        var news = game.EnterRoom<UIGuildNews>("Guild_News");
        game.Click("Harvest feast", news);
        game.ClickText("new_member", news);
        // The row shows a space where the text has a line break, while the stored entry, checked
        // next, keeps the break. The markup stays visible as plain text in both.
        game.AssertShows("Bring <b>carrots</b> on Sunday.", news);
        Assert.Contains(Guilds.GuildNewsFeed, entry => entry.Data.Content == "Bring <b>carrots</b>\non Sunday.");
        game.AssertShows("Bob has joined", news);
        game.Snapshot(nameof(UIGuildNews));
        game.LeaveRoom<UIGuildNews>();
        game.AssertShows("I will bring radishes.", game.EnterRoom<UIGuildChat>("Guild_Chat"));
        game.LeaveRoom<UIGuildChat>();

        var showcase = game.EnterRoom<UIGuildShowcase>("Guild_Achievements");
        game.Wait(1);
        // The number belongs to the guild as it was arranged above, with its experience and added
        // places, so another arrangement may call for another count.
        Assert.Equal(4, game.FindAll<TrophyEntry>(showcase).Count(slot => slot.Interactable));
        game.Snapshot(nameof(UIGuildShowcase));
    }

    [Theory, InlineData("chat"), InlineData("post"), InlineData("description"), InlineData("news")]
    public void A_line_that_others_write_stops_neither_a_poll_nor_a_save_nor_a_start(string place)
    {
        // It has the form of a date, but of none that there is.
        const string Line = "/Date(999999999999999)/";
        // Every rank gets these rights, so that Bob may write in each of the places whatever rank
        // he joins with.
        using var game = Leading(arrange: guild => guild.Amend(charter => charter.Ranks.ForEach(
            rank => rank.MemberRights = [MemberRight.use_guildchat, MemberRight.add_news, MemberRight.edit_guild])));
        var (bob, id) = (game.GuildMate("Bob"), Guilds.OwnGuild.Id);
        switch (place)
        {
            case "chat": bob.Call(ApiCalls_Guild.GuildChatSend, new(Line, id)); break;
            case "post": bob.Call(ConversationSend, new([new(game.User.Id, Line, Play.PlayerName, [])])); break;
            case "description": bob.Call(ApiCalls_Guild.GuildEdit, new(Line, "on", null, id)); break;
            case "news": bob.Call(ApiCalls_Guild.GuildNewsAdd, new(Line, Line, id)); break;
        }

        game.WaitForPoll();
        // Working a field gives the game something to save after the poll has brought the line. If
        // the field is not empty after the restart, both the save and the new start went through.
        game.Work(game.Fields[0]);
        game.Restart();

        Assert.NotEqual(FieldState.Empty, game.Fields[0].FieldState);
        game.WaitForPoll();
    }

    [Theory, BothLayouts]
    public void The_longest_texts_and_numbers_fit_their_screens(bool landscape)
    {
        using var game = Leading(landscape, guild =>
        {
            guild.Amend(charter =>
            {
                // Works on the stored record directly, past the forms, and takes the lengths from
                // GuildRules, so the texts grow along when a limit is raised.
                var record = charter.Record;
                (record.Name, record.Description) = (Wide(GuildRules.LongestName), Wide(GuildRules.LongestDescription));
                (record.ContestPoints, record.RankCount) = (149_999, 1);
                charter.Ranks.Add(new() { Id = "own", Name = Wide(GuildRules.LongestRankName) });
            });
            guild.AddNews(GuildNewsType.news, new() { Title = Wide(GuildRules.LongestNewsTitle), Content = Wide(GuildRules.LongestNews) });
        });
        game.Visit<UIGuildOverview>(FeatureType.Guild);
        game.Snapshot("UIGuildOverview-longest");
        game.Click(game.FindAll<GuildNewsEntry>(game.EnterRoom<UIGuildNews>("Guild_News"))[0]);
        game.Settle();
        game.Snapshot("UIGuildNews-longest");
        game.LeaveRoom<UIGuildNews>();
        game.EnterRoom<UIGuildChat>("Guild_Chat");
        game.Snapshot("UIGuildChat-longest");
        game.LeaveRoom<UIGuildChat>();
        OpenRanks(game);
        game.Snapshot("UIGuildManagement-longest");

        // W is among the widest letters, so a text made of nothing else needs about the most room
        // that its length can take.
        static string Wide(int length) => new('W', length);
    }

    [Fact]
    public void A_member_of_a_full_guild_buys_room_from_their_own_purse()
    {
        // With a single place the guild is full with its leader alone, and the member screen
        // offers more places instead of a new member.
        using var game = Leading(arrange: guild => guild.Amend(charter => charter.Record.BaseMemberSlots = 1));
        game.ClickText("Guild_MoreMembers", game.EnterRoom<UIGuildMember>("Guild_Member_Management"));
        var offer = game.Screen<UIGuildBuyMoreMember>();
        game.Snapshot(nameof(UIGuildBuyMoreMember));
        game.Click("80", offer);
        game.Confirm("okay");
        // The 80 gems come from the player's purse, as the bank is empty: 500 - 80 = 420. Three
        // places are added, 1 + 3 = 4, so members can be added again.
        Assert.Equal((Gems - 80, 4), (game.Premium, Guilds.OwnGuild.Size));
        game.AssertShows("Guild_Add_NewMember".Translate());
    }

    /// <summary>
    /// The bounds are squares of neighbouring steps. For 99 points the step is 9, since 9 * 9 = 81
    /// is reached and 10 * 10 = 100 is not; at exactly 100 the next step begins. In a rank from 0
    /// to 9801, which is 99 * 99, the last step is 98.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 1)]
    [InlineData(99, 9, 81, 100)]
    [InlineData(100, 10, 100, 121)]
    [InlineData(9800, 98, 9604, 9801)]
    public void A_contest_rank_is_cut_into_steps_on_a_square_curve(int points, int step, int lower, int upper) =>
        Assert.Equal((step, lower, upper), GuildContestPanel.StepOf(points, 0, 9801));

    /// <summary>
    /// The arrangement runs after the guild is founded, so it can change ranks, news and places of
    /// a guild that already has its leader.
    /// </summary>
    private static Play Leading(bool landscape = true, Action<StoredGuild>? arrange = null) => Play.AfterTutorial(
        player =>
        {
            player.ReachGuildHall();
            player.User.Money[CurrencyIds.Premium] = Gems;
            var guild = player.FoundGuild();
            arrange?.Invoke(guild);
        },
        landscape);

    /// <summary>
    /// Enters by the tile of the overview, so a management screen that is still open has to be left
    /// first.
    /// </summary>
    private static UIGuildManagement OpenRanks(Play game)
    {
        var management = game.EnterRoom<UIGuildManagement>("Guild_Management");
        game.ClickText("Guild_Ranks", management);
        return management;
    }

    /// <summary>
    /// Needs the management screen to be open. What follows differs: an editor, a popup about
    /// missing money, or just the changed row, so the caller looks for it.
    /// </summary>
    private static void Buy(Play game, string row)
    {
        game.Click<GuildCurrencyButton>(within: game.Find<Node>(row, game.Screen<UIGuildManagement>()));
        game.Settle();
    }

    /// <summary>
    /// The button is looked for on the whole display and not in one screen, so this serves the
    /// editors for texts and for colours alike.
    /// </summary>
    private static void Apply(Play game)
    {
        game.ClickText("Guild_Button_Apply");
        game.Settle();
        game.Wait(1);
    }
}
