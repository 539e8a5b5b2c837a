/*
 * Exercises the guild's behaviour beyond plain rights: founding, edits, chat, notifications,
 * joining, the bank, search and what becomes of a guild when members leave. Most tests act through
 * protocol clients and compare either the error code or what another player is then shown or told.
 * Arrange and OnGuild reach into stored state where the protocol would be slow or offers no way.
 * Time moves only through the test clock, so limits measured in minutes or days are crossed by
 * advancing it.
 */
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Guild;
using Fernhollow.Server.Guild;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using static Fernhollow.Model.Guild.ApiCalls_Guild;

namespace Fernhollow.Server.Tests.Guild;

public sealed class GuildTests : GuildTest
{
    /// <summary>
    /// Each row breaks one rule and keeps the other values valid. "ROSEclub" collides with the
    /// "Rose Club" of the setup because the comparison ignores case and spaces, and "a  " is too
    /// short because trailing blanks do not count.
    /// </summary>
    [Theory]
    [InlineData("", "TAG", "on", 3, "some_inputs_empty")]
    [InlineData("a  ", "TAG", "on", 3, "invalid_length")]
    [InlineData("Kettle-Bots", "TAG", "on", 3, "invalid_characters")]
    [InlineData("ROSEclub", "TAG", "on", 3, "guild_name_taken")]
    [InlineData("Kettle_ Bots", "TAG", "on", 3, "guild_name_taken")]
    [InlineData("Fernhollow Support", "TAG", "on", 3, "name_already_taken")]
    [InlineData("Lilies", "Tag", "on", 3, "tag_format_is_invalid")]
    [InlineData("Lilies", "TAG", "2", 3, "invalid_request")]
    [InlineData("Lilies", "TAG", "on", 2, "invalid_request")]
    [InlineData("Lilies", "TAG", "on", 999, "unknown_id")]
    public void A_founding_is_checked(string name, string tag, string mode, int symbol, string error) =>
        Assert.Equal(error, NewPlayer("Bob").Refused(GuildCreate, new(name, "Text", tag, mode, new() { Main = symbol })));

    /// <summary>
    /// Parses the raw answer instead of the typed model, since a renamed or extra field would go
    /// unnoticed if both ends shared the same classes.
    /// </summary>
    [Fact]
    public void The_wire_keeps_its_form()
    {
        var overview = JObject.Parse(ProtocolClient.Send(Test.Server, "api/user/guild/load/full", Leader.Body([], "")).Text);
        var guild = (JObject)overview["Guild"]!;

        Assert.Equal("""{"currencies":{"9000":100000,"9001":100000}}""", guild["Bank"]!.ToString(Formatting.None));
        Assert.Equal(("on", "guild_created"), ($"{guild["Application"]}", $"{overview["News"]!.Last!["Type"]}"));
        Assert.Equal("""["start_quests","use_guildchat"]""", overview["Ranks"]![1]!["Rights"]!.ToString(Formatting.None));
        Assert.False(guild.ContainsKey("Size") || guild.ContainsKey("IsFull"));
        // An unknown right must fail to read rather than be dropped silently.
        Assert.Throws<JsonSerializationException>(() => Wire.Read<GuildRank>("""{"Rights":["fly"]}"""));
    }

    /// <summary>
    /// The first edit sends escaped text, which is stored as Typed, where \n is a backslash and a
    /// letter. The second sends the stored text back with only the mode changed; unescaping it
    /// again would turn those two characters into a line break.
    /// </summary>
    [Fact]
    public void Only_a_new_description_is_unescaped()
    {
        const string Typed = """A "b" \n""";
        Assert.Equal(Typed, Leader.Call(GuildEdit, new("""A \"b\" \\n""", "on", null, Id)).Description);
        Assert.Equal(Typed, Leader.Call(GuildEdit, new(Typed, "off", null, Id)).Description);
    }

    [Fact]
    public void A_free_edit_does_not_undo_one_that_its_sender_has_not_heard_of()
    {
        var ann = NewMember("Ann", NewRank(MemberRight.edit_guild));
        Leader.Call(GuildEdit, new("Lilies", "on", null, Id));
        // Ann still sends the founding text, which would overwrite the leader's "Lilies". Once she
        // sends the current text, only her change of mode is left and it goes through.
        Assert.Equal("guild_changed_meanwhile", ann.Refused(GuildEdit, new("Roses", "off", null, Id)));

        Assert.Equal(ApplicationType.off, ann.Call(GuildEdit, new("Lilies", "off", null, Id)).Application);
    }

    /// <summary>
    /// The application is made while Ann may still manage applications, and the rank loses that
    /// right before she polls. Notices are thus matched against the rights held at the poll, not at
    /// the event.
    /// </summary>
    [Fact]
    public void A_member_is_not_sent_to_read_what_their_rank_has_just_lost()
    {
        var rankId = NewRank(MemberRight.manage_applications, MemberRight.use_guildchat);
        var ann = NewMember("Ann", rankId);
        Apply(NewPlayer("Bob"));
        Leader.Call(GuildChatSend, new("Hello", Id));
        Leader.Call(GuildRankEdit, new("Custom", 3, ["use_guildchat"], Id, rankId, false));

        Assert.DoesNotContain(ann.Poll<GuildBaseNotification>("guild"), told => told.Name == GuildEvents.NewInvitation);
        // The chat right was kept, so its notice still arrives; the poll was not simply empty.
        Assert.Single(ann.Poll<GuildBaseNotification>("guildchat"));
    }

    /// <summary>
    /// Lines written before a poll share one notice, which is repeated under the same id until its
    /// receipt comes in. A line written after the poll needs a new id, or the late receipt for the
    /// old notice would wipe it out unseen.
    /// </summary>
    [Fact]
    public void One_word_of_the_chat_waits_for_a_member_until_a_line_follows_their_poll()
    {
        var ann = NewMember("Ann");
        Leader.Call(GuildChatSend, new("Hello", Id));
        Leader.Call(GuildChatSend, new("Anybody?", Id));
        var told = Assert.Single(Poll());
        Assert.Equal(told, Assert.Single(Poll()));

        // The receipt of the first must not take the second along.
        Leader.Call(GuildChatSend, new("Hello, Ann", Id));
        ann.Call(ApiCalls_Notification.DeliverNotifications, new(told));
        Assert.NotEqual(told, Assert.Single(Poll()));

        // A missing chat entry counts as an empty list, so Assert.Single fails cleanly when
        // nothing waits.
        IEnumerable<string> Poll() => ann.Call(ApiCalls_Notification.LoadNotifications, new(false)).Notifications!
            .GetValueOrDefault("guildchat", []).Select(entry => $"{entry["Id"]}");
    }

    [Fact, Untold]
    public void Whoever_floods_the_chat_pushes_out_no_others_and_answers_for_what_they_wrote()
    {
        var (ann, bob) = (NewMember("Ann"), NewMember("Bob"));
        Enumerable.Range(0, 10).ToList().ForEach(_ => Leader.Call(GuildChatSend, new("Long ago", Id)));
        Test.Clock.Advance(TimeSpan.FromDays(8));
        Leader.Call(GuildChatSend, new("Welcome, both of you", Id));
        ann.Call(GuildChatSend, new("An insult", Id));
        // Messages come newest first, so index 0 is the insult just sent.
        var insult = Leader.Call(GuildChatLoad, new(Id)).Messages[0].Id!;
        for (var minute = 0; minute < 5; minute++)
        {
            Test.Clock.Advance(TimeSpan.FromMinutes(1));
            for (var line = 0; line < 20; line++)
            {
                ann.Call(GuildChatSend, new("La", Id));
            }

            // Twenty lines went through within this minute, and the next is refused.
            Assert.Equal("guild_chat_too_fast", ann.Refused(GuildChatSend, new("La", Id)));
            bob.Call(GuildChatSend, new("Please stop", Id));
        }

        var shown = bob.Call(GuildChatLoad, new(Id)).Messages;
        // Of the 50 lines shown, 5 are Bob's and the oldest is the leader's welcome, although more
        // than 100 lines followed it. That leaves 44 for Ann, so her flood displaced only her own
        // lines, while the ten from eight days earlier are gone.
        Assert.Equal((50, "Welcome, both of you", 5), (shown.Count, shown[^1].Message, shown.Count(line => line.UserId == bob.Id)));
        // The insult can still be reported after 100 more lines from its author.
        bob.Call(ApiCalls.ReportContent, new("guild_chat", insult, "en"));

        // A week later nobody's lines come before the newest.
        Test.Clock.Advance(TimeSpan.FromDays(8));
        // Now only recency counts. Each minute ended with 20 lines from Ann and one from Bob, so
        // the newest 50 reach back over two full minutes and 8 lines of a third, which includes 3
        // of Bob's.
        Assert.Equal(3, bob.Call(GuildChatLoad, new(Id)).Messages.Count(line => line.UserId == bob.Id));
    }

    /// <summary>
    /// Only the side that was turned down has to wait: Ann may not apply again, but the guild may
    /// invite her at once, and the reverse holds for Bob. After a full day both sides' waits are
    /// over.
    /// </summary>
    [Fact]
    public void A_declined_application_or_invitation_comes_back_a_day_later_and_the_other_side_may_ask_at_once()
    {
        var (ann, bob) = (NewPlayer("Ann"), NewPlayer("Bob"));
        Leader.Call(GuildApplicationConfirm, new(Apply(ann), "decline"));
        bob.Call(GuildApplicationConfirm, new(Invite(bob), "decline"));
        Assert.Equal("guild_request_too_soon", ann.Refused(GuildApplicationAdd, new(Id, ann.Id)));
        Assert.Equal("guild_request_too_soon", Leader.Refused(GuildApplicationAdd, new(Id, bob.Id)));

        ann.Call(GuildApplicationConfirm, new(Invite(ann), "decline"));
        Leader.Call(GuildApplicationConfirm, new(Apply(bob), "decline"));
        Test.Clock.Advance(TimeSpan.FromDays(1));
        var second = Apply(ann);
        Invite(bob);

        // Withdrawing one's own request also brings a wait, but a minute is enough to end it.
        ann.Call(GuildApplicationConfirm, new(second, "revoke"));
        Assert.Equal("guild_request_too_soon", ann.Refused(GuildApplicationAdd, new(Id, ann.Id)));
        Test.Clock.Advance(TimeSpan.FromMinutes(1));
        Apply(ann);
    }

    [Fact]
    public void Of_two_who_buy_a_slot_the_second_hears_only_of_both()
    {
        var ann = NewMember("Ann", NewRank(MemberRight.edit_guild));
        Leader.Call(GuildIncreaseMemberSlots, new(Id));
        ann.Call(GuildIncreaseMemberSlots, new(Id));
        // The two purchases reach Ann as one notice with the total of 2, not as one notice each.
        Assert.Equal(2, Assert.Single(ann.Poll<GuildBaseNotification>("guild"), told => told.Name == GuildEvents.MaxMemberIncrease).NewSize);
    }

    /// <summary>
    /// A title is a single line, so its break becomes a space. The text keeps inner breaks and
    /// loses only the blanks and breaks at its ends.
    /// </summary>
    [Fact]
    public void News_keep_their_paragraphs()
    {
        var data = Leader.Call(GuildNewsAdd, new("Two\nlines", " One\nTwo\n", Id)).News.Data;
        Assert.Equal(("Two lines", "One\nTwo"), (data.Title, data.Content));
    }

    [Fact]
    public void A_paid_edit_charges_its_one_change_and_each_colour_once()
    {
        var held = new GuildEditBuyData("Rose Club", new(), "ROSE", Id, 1);
        // These are the values of the founding, so there is nothing to charge for.
        Assert.Equal("nothing_changed", Leader.Refused(GuildEditBuy, held));
        // A paid edit carries one change. A request that differs in two places is taken as written
        // against an outdated guild.
        Assert.Equal("guild_changed_meanwhile", Leader.Refused(GuildEditBuy, held with { Name = "Other", Tag = "OTHER" }));

        GuildEditBuyData[] edits =
            [held with { BackgroundColor = 2 }, held, held with { BackgroundColor = 2 }, held, held with { Tag = "LILY" }];
        // The figures are running totals of what the bank has paid. The first colour change costs
        // 10, switching back and forth is then free, and the tag adds 30. Select is lazy, so the
        // edits are sent in this order as the totals are compared.
        Assert.Equal([10, 10, 10, 10, 40], edits.Select(edit => Plenty - Leader.Call(GuildEditBuy, edit).InBank(CurrencyIds.Premium)));

        // After the 40 already spent, this leaves 49 in the bank, too little for a new name.
        Leader.Arrange(player => player.MemberOf(Id).Pay(CurrencyIds.Premium, Plenty - 89, player));
        Assert.Equal("guild_bank_not_enough", Leader.Refused(GuildEditBuy, held with { Name = "Other", Tag = "LILY" }));
    }

    /// <summary>
    /// Bob owns exactly Plenty of money. The bank already holds as much, so int.MaxValue would
    /// overflow it, and that is reported although Bob could not pay the sum either.
    /// </summary>
    [Theory]
    [InlineData(CurrencyIds.Money, 0, "invalid_amount")]
    [InlineData(CurrencyIds.Money, -5, "invalid_amount")]
    [InlineData(CurrencyIds.Money, Plenty + 1, "not_enough_money")]
    [InlineData(CurrencyIds.Money, int.MaxValue, "guild_bank_full")]
    [InlineData(CurrencyIds.RainbowCoins, 1, "unknown_id")]
    public void A_donation_is_checked(int currency, int amount, string error) =>
        Assert.Equal(error, NewMember("Bob").Refused(GuildDonateBank, new(currency, amount, Id)));

    [Fact]
    public void Joining_minds_the_slots_the_mode_and_the_players_other_requests()
    {
        var (bob, cara, rival) = (NewPlayer("Bob"), NewPlayer("Cara"), NewPlayer("Rival"));
        var weeds = rival.Call(GuildCreate, new("Weeds", "Weeds", "WEED", "on", new())).Id;
        bob.Call(GuildApplicationAdd, new(weeds, bob.Id));
        var (first, second) = (Apply(bob), Apply(cara));
        Assert.Equal("guild_already_requested", bob.Refused(GuildApplicationAdd, new(Id, bob.Id)));
        Assert.Equal("guild_already_member", Leader.Refused(GuildApplicationAdd, new(Id, rival.Id)));
        // This player is made without the guild feature, which NewPlayer of the base class would
        // have given them.
        Assert.Equal("guild_cannot_invite", Leader.Refused(GuildApplicationAdd, new(Id, Test.NewPlayer("Novice").Id)));

        // Two slots hold the leader and Bob, so Cara's application finds the guild full.
        Leader.Arrange(player => player.MemberOf(Id).Amend(charter => charter.Record.BaseMemberSlots = 2));
        Leader.Call(GuildApplicationConfirm, new(first, "accept"));
        Assert.Equal("guild_full", Leader.Refused(GuildApplicationConfirm, new(second, "accept")));
        // Bob also applied to this guild; joining another one removed that application.
        Assert.Empty(rival.Call(GuildApplicationLoad, new(weeds)).Applications);

        // Null leaves a value as it is, so this only closes the guild to applications.
        rival.Call(GuildEdit, new(null, "off", null, weeds));
        Assert.Equal("guild_closed", cara.Refused(GuildApplicationAdd, new(weeds, cara.Id)));
    }

    /// <summary>
    /// Leadership passes first to Cara, who has the co-leaders' rank, and then to Bob as the last
    /// one left. Only when he goes too does the guild vanish from the search.
    /// </summary>
    [Fact]
    public void A_guild_outlasts_its_leaders_account_while_it_has_a_member()
    {
        var (bob, cara) = (NewMember("Bob"), NewMember("Cara", OnGuild(guild => guild.Charter.Ranks[0].Id)));
        Leader.Call(GuildChatSend, new("Goodbye", Id));
        Leader.Call(ApiCalls.DeleteUser);
        // A leader has no rank, so the null shows that Cara took over. The former leader's chat
        // line went with their account.
        Assert.True(cara.Call(GuildOverview) is { Guild: { RankId: null, MemberCount: 2 }, Messages: [] });

        cara.Call(ApiCalls.DeleteUser);
        var heard = bob.Poll<GuildBaseNotification>("guild");
        Assert.Contains(heard, told => told.Leader == bob.Id);
        Assert.Contains(heard, told => told.Name == GuildEvents.MemberLeft && told.MemberId == cara.Id);

        bob.Call(ApiCalls.DeleteUser);
        Assert.Empty(NewPlayer("Dan").Call(ApiCalls_Guild.GuildSearch, new("rose")).Guilds);
    }

    /// <summary>
    /// Runs on a server of its own, because the shared one is started without neighbours.
    /// </summary>
    [Fact]
    public void Neighbours_talk_in_a_persons_guild_but_never_lead_it()
    {
        using var town = new TestServer(options => options with { Neighbours = true });
        var ada = town.NewPlayer("Ada", FeatureType.Guild);
        var id = ada.Call(GuildCreate, new("Lilies", "Lilies", "LILY", "on", new())).Id;
        ada.Poll<GuildBaseNotification>("guild");
        ada.Poll<GuildBaseNotification>("guild");
        var application = Assert.Single(ada.Call(GuildApplicationLoad, new(id)).Applications);
        ada.Call(GuildApplicationConfirm, new(application.Id, "accept"));

        // Their own guilds are somebody to beat.
        var rivals = ada.Call(
            ApiCalls_Highscore.HighscoreIndexed, new(HighscoreType.Active_GuildContest.WireName(), Top: true, $"{Contest}")).Highscores;
        Assert.Equal([1, 2], rivals.Select(rival => rival.Rank));

        // The first of them has lost the right to chat, and leaves the answer to the other.
        var wilbur = Assert.Single(ada.Call(ApiCalls.SearchUser, new("Wilbur-Bot", null)).Users).Id;
        // Wilbur gets the co-leaders' rank before the default rank loses its rights, so he can
        // still chat while the neighbour accepted earlier cannot.
        ada.Arrange(player =>
        {
            var guild = player.MemberOf(id);
            guild.Admit(player.Session.Players.Known(wilbur));
            guild.SetRank(wilbur, guild.Charter.Ranks[0].Id);
            guild.Amend(charter => charter.DefaultRank().MemberRights.Clear());
        });
        ada.Call(GuildChatSend, new("Hello", id));
        ada.Poll<GuildBaseNotification>("guildchat");
        Assert.Contains(ada.Call(GuildChatLoad, new(id)).Messages, message => message.UserId == wilbur);

        Assert.Equal("guild_neighbour_cannot_lead", ada.Refused(GuildEdit, new(null, null, application.UserId, id)));
        // Ada was the only person, and no neighbour may succeed her, so the guild ends although
        // neighbours were still in it.
        ada.Call(ApiCalls.DeleteUser);
        Assert.False(town.Server.WithPlayer(application.UserId, neighbour => neighbour.User.HasGuild));
    }

    /// <summary>
    /// Bob is removed and joins again before he polls. The notice of his removal is outdated by
    /// then, and the overview that he loads must clear it, or he would hear that he left a guild he
    /// is in.
    /// </summary>
    [Fact]
    public void A_load_drops_the_news_that_it_shows_and_disbanding_names_each_member()
    {
        var bob = NewMember("Bob");
        Leader.Call(GuildRemoveMember, new(Id, bob.Id));
        bob.Call(GuildApplicationConfirm, new(Invite(bob), "accept"));
        // He joined twice, yet the news show one entry for it.
        Assert.Single(bob.Call(GuildOverview).News, news => news.Type == GuildNewsType.new_member);
        Assert.DoesNotContain(bob.Poll<GuildBaseNotification>("guild"), told => told.Name == "guild_member_left");

        Leader.Call(GuildDelete, new(Id));
        // The notice names Bob himself, which tells his client that he is the one without a guild.
        Assert.Contains(bob.Poll<GuildBaseNotification>("guild"), told => told.Name == "guild_member_left" && told.MemberId == bob.Id);
        Assert.False(bob.User.HasGuild);
    }

    [Fact]
    public void Search_follows_a_new_name_and_the_rankings_follow_experience()
    {
        const int Count = 30;
        Leader.Call(GuildEditBuy, new("Lily League", new(), "ROSE", Id, 1));
        foreach (var number in Enumerable.Range(1, Count))
        {
            // Founds the guilds in stored state, each with as much experience as its number, so
            // the expected order is known.
            Test.NewPlayer().Arrange(player => player.Found(new() { Name = $"Guild {number}", Tag = "LILAC" }).AddExperience(number));
        }

        // "y lea" is found across the space in "Lily League", "rose" still matches the unchanged
        // tag, 30 guilds share LILAC but an answer stops at 20, and "club" finds nothing because
        // the old name is forgotten.
        Assert.Equal([1, 1, 20, 0], ((string[])["y lea", "rose", "lilac", "club"])
            .Select(phrase => Leader.Call(ApiCalls_Guild.GuildSearch, new(phrase)).Guilds.Length));
        Assert.Equal($"Guild {Count}", Leader.Call(GuildTop).Guilds[0].Name);
        var last = Leader.Call(ApiCalls_Highscore.Highscore, new("guildexperience", Top: false)).Highscores[^1];
        // This guild gained no experience, so it comes after the 30 others, at rank 31.
        Assert.Equal((Count + 1, Id), (last.Rank, last.GuildData?.Id));
    }
}
