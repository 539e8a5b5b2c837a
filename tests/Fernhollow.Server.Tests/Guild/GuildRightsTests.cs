/*
 * Checks who may make which guild call and what each refusal says. A table pairs each call with
 * the right it needs and a function that sets up the guild and builds the request; For hides the
 * differing request types behind two delegates, so one theory can run the whole table by name.
 * That theory sends one prepared request as several callers who must be refused, then as one who
 * must succeed. The remaining tests cover rules that one right cannot express, such as who may
 * answer a request, and what someone with a right still may not do to the leader, to fixed ranks
 * or to stronger members.
 */
using Fernhollow.Model.Guild;
using static Fernhollow.Model.Guild.ApiCalls_Guild;
using static Fernhollow.Model.Guild.MemberRight;

namespace Fernhollow.Server.Tests.Guild;

/// <summary>Every call of the guild, made by an outsider, by a member who lacks its right, and by one who holds only that.</summary>
public sealed class GuildRightsTests : GuildTest
{
    /// <summary>
    /// A null right means that membership is enough. The theory then gives its last caller a rank
    /// without any rights, which shows that the call needs none.
    /// </summary>
    private static MemberRight? AnyMember => null;

    /// <summary>
    /// The lambdas run only inside a test, against that test's own guild, so this static table
    /// holds no state between tests. Arguments are evaluated while the request is built, so a
    /// helper in an argument place does its setup before the call is sent. The same call can need
    /// different rights: GuildRemoveMember with null means leaving and is open to members, while
    /// with another member's id it needs remove_member. Likewise GuildEdit needs edit_guild for
    /// text and mode, but only the leader may name a successor in its third argument.
    /// </summary>
    private static readonly Dictionary<string, Case> Cases = new()
    {
        ["overview"] = For(AnyMember, GuildOverview, _ => None.Value, namesGuild: false),
        ["own guild"] = For(AnyMember, ApiCalls.LoadUserGuild, _ => None.Value, namesGuild: false),
        ["members"] = For(AnyMember, GuildLoadMember, test => new(test.Id)),
        ["leave"] = For(AnyMember, GuildRemoveMember, test => new(test.Id, null)),
        ["ranks"] = For(AnyMember, GuildRankLoad, test => new(test.Id)),
        ["news"] = For(AnyMember, GuildNewsLoad, test => new(test.Id)),
        ["feed"] = For(AnyMember, GuildNewsFeed, test => new(test.Id)),
        ["donate"] = For(AnyMember, GuildDonateBank, test => new(CurrencyIds.Money, 1, test.Id)),
        ["donors"] = For(AnyMember, GuildBankDonations, test => new(test.Id)),
        ["trophies"] = For(AnyMember, GuildTrophiesGet, test => new(test.Id)),
        ["view trophies"] = For(AnyMember, GuildTrophiesView, test => new(test.Id)),
        ["quest"] = For(AnyMember, GuildQuestLoad, test => new(test.Id)),
        ["quest donors"] = For(AnyMember, GuildMemberDonations, test => new(test.Id)),
        ["give to quest"] = For(AnyMember, GuildQuestDonate, test => new("products", 1, 1, test.WithMate(), false, false)),
        ["board"] = For(AnyMember, GuildContestOverview, test => new(test.Id, Contest)),
        ["give to field"] = For(AnyMember, GuildContestDonate, test => new(test.Id, Contest, 1, "product", CarrotField)),
        ["place dwarf"] = For(AnyMember, GuildContestDwarfPlace, test => new(test.Id, Contest, 1, DwarfField)),
        ["place bee"] = For(AnyMember, GuildContestBeePlace, test => new(test.Id, Contest, 1, BeeField)),
        ["place snail"] = For(AnyMember, GuildContestSnailPlace, test => new(test.Id, Contest, 1, SnailField)),

        ["start quest"] = For(start_quests, GuildQuestStart, test => new("1", test.Id)),
        ["buy field"] = For(edit_guild, GuildContestFieldBuy, test => new(test.Id, Contest, FieldForSale)),
        ["remove dwarf"] = For(edit_guild, GuildContestDwarfRemove, test => new(test.WithBoosters(), Contest, DwarfField)),
        ["remove bee"] = For(edit_guild, GuildContestBeeRemove, test => new(test.WithBoosters(), Contest, BeeField)),
        ["remove snail"] = For(edit_guild, GuildContestSnailRemove, test => new(test.WithBoosters(), Contest, SnailField)),
        ["applications"] = For(manage_applications, GuildApplicationLoad, test => new(test.Id)),
        ["invite"] = For(manage_applications, GuildApplicationAdd, test => new(test.Id, test.NewPlayer("Guest").Id)),
        ["accept"] = For(manage_applications, GuildApplicationConfirm, test => new(test.Apply(test.NewPlayer("Guest")), "accept")),
        ["decline"] = For(manage_applications, GuildApplicationConfirm, test => new(test.Apply(test.NewPlayer("Guest")), "decline")),
        ["revoke"] = For(manage_applications, GuildApplicationConfirm, test => new(test.Invite(test.NewPlayer("Guest")), "revoke")),
        ["add rank"] = For(manage_ranks, GuildRankAdd, test => new("Herald", 3, [], test.WithRankSlot())),
        ["edit rank"] = For(manage_ranks, GuildRankEdit, test => new("Herald", 3, [], test.Id, test.NewRank(), false)),
        ["remove rank"] = For(manage_ranks, GuildRankRemove, test => new(test.NewRank(), test.DefaultRank, test.Id)),
        ["promote"] = For(manage_members, GuildEditMember, test => new(test.NewRank(), test.NewMember("Mate").Id, test.Id)),
        ["remove member"] = For(remove_member, GuildRemoveMember, test => new(test.Id, test.NewMember("Mate").Id)),
        ["write news"] = For(add_news, GuildNewsAdd, test => new("Title", "Text", test.Id)),
        ["read chat"] = For(use_guildchat, GuildChatLoad, test => new(test.Id)),
        ["chat"] = For(use_guildchat, GuildChatSend, test => new("Hello", test.Id)),
        ["edit"] = For(edit_guild, GuildEdit, test => new("New", "off", null, test.Id)),
        ["paid edit"] = For(edit_guild, GuildEditBuy, test => new("Lily League", new(), "ROSE", test.Id, 1)),
        ["member slot"] = For(edit_guild, GuildIncreaseMemberSlots, test => new(test.Id)),
        ["rank slot"] = For(edit_guild, GuildIncreaseRankSlots, test => new(test.Id)),
        ["boost"] = For(edit_guild, GuildBuyQuestBoost, _ => new(1), namesGuild: false),

        ["hand over"] = For(AnyMember, GuildEdit, test => new(null, null, test.NewMember("Mate").Id, test.Id)) with { IsLeaders = true },
        ["delete"] = For(AnyMember, GuildDelete, test => new(test.Id)) with { IsLeaders = true },
    };

    /// <summary>
    /// Only the keys go to xUnit: a Case holds delegates, which cannot be serialized, while a
    /// string gives each entry a test of its own that can be run alone.
    /// </summary>
    public static TheoryData<string> Names => [.. Cases.Keys];

    /// <summary>
    /// Looked up in the stored guild at each use, since the id differs from test to test.
    /// </summary>
    private string DefaultRank => OnGuild(guild => guild.Charter.DefaultRank().Id);

    /// <summary>
    /// The refusals must come before the successful call, because that call may change the guild or
    /// even delete it. All callers share one request, so the last step also shows that the refused
    /// attempts used nothing up: an application to be accepted, for example, must still be open.
    /// </summary>
    [Theory, Untold, MemberData(nameof(Names))]
    public void A_call_is_answered_only_for_those_who_may_make_it(string name)
    {
        var (right, namesGuild, prepare) = Cases[name];
        // Runs the setup once; both delegates then send the same request.
        var (refused, make) = prepare(this);
        Assert.Equal("guild_not_member", refused(NewPlayer("Outsider")));
        // Being in some other guild must not count as membership here. A request without a guild
        // id is left out, since the rival would rightly be answered about their own guild.
        if (namesGuild)
        {
            var rival = NewPlayer("Rival");
            rival.Call(GuildCreate, new("Weeds", "Weeds", "WEED", "on", new()));
            Assert.Equal("guild_not_member", refused(rival));
        }

        // Deconstructing a Case yields only its positional members, so this one is read
        // separately.
        var isLeaders = Cases[name].IsLeaders;
        if (right is not null || isLeaders)
        {
            // The rank holds all rights but the one in question, so nothing else can explain the
            // refusal. For a leader's call the right is null, and comparing with null excludes
            // nothing: this member then holds every right and is still refused.
            var lacking = NewMember("Lacking", NewRank(Enum.GetValues<MemberRight>().Where(other => other != right)));
            Assert.Equal(isLeaders ? "guild_leader_only" : "Guild_No_Right", refused(lacking));
        }

        // The holder gets exactly the one right, so a call that quietly needed a second one would
        // fail here.
        make(isLeaders ? Leader : NewMember("Holder", NewRank(right is { } held ? [held] : [])));
    }

    /// <summary>
    /// Overviews and loads are answered even to those who may not see everything; the withheld
    /// parts come back empty instead of the whole call being refused.
    /// </summary>
    [Fact]
    public void What_a_player_may_not_ask_for_is_not_sent_along_with_something_else()
    {
        var (member, outsider) = (NewMember("Mute", NewRank()), NewPlayer("Outsider"));
        Leader.Call(GuildChatSend, new("A secret", Id));
        Apply(outsider);

        Assert.True(member.Call(GuildOverview) is { Messages: [], Applications: [] });
        // The leader sees one of each, so the empty lists above come from the member's rank and
        // not from a lack of data.
        Assert.True(Leader.Call(GuildOverview) is { Messages: [_], Applications: [_] });
        // The setup filled this bank, so an empty one means that it was withheld from a
        // non-member.
        Assert.Empty(outsider.Call(GuildLoad, new(Id)).Bank);
        Assert.Empty(outsider.Call(GuildTop).Guilds[0].Bank);

        // The id is taken from the stored guild, because neither the mute member nor the outsider
        // could learn it through a chat call.
        var report = new ReportContentRequestData("guild_chat", OnGuild(guild => guild.Messages[0].Id!), "en");
        // Both hear that the message is not found, which does not tell them that it exists. A
        // member with the default rank, which may chat, can report the same message below.
        Assert.All([member, outsider], reader => Assert.Equal("message_not_found", reader.Refused(ApiCalls.ReportContent, report)));
        NewMember("Reader").Call(ApiCalls.ReportContent, report);
    }

    /// <summary>
    /// The side that made a request may only revoke it, and the other side may only accept or
    /// decline it. The forbidden attempts come first, so the two rightful calls at the end also
    /// show that both requests were still open.
    /// </summary>
    [Fact]
    public void Nobody_answers_their_own_request_or_another_players()
    {
        var (applicant, invited) = (NewPlayer("Applicant"), NewPlayer("Invited"));
        var (application, invitation) = (Apply(applicant), Invite(invited));

        applicant.Refused(GuildApplicationConfirm, new(application, "accept"));
        Leader.Refused(GuildApplicationConfirm, new(invitation, "accept"));
        applicant.Refused(GuildApplicationConfirm, new(invitation, "accept"));
        invited.Refused(GuildApplicationConfirm, new(application, "revoke"));

        applicant.Call(GuildApplicationConfirm, new(application, "revoke"));
        invited.Call(GuildApplicationConfirm, new(invitation, "decline"));
        Assert.True(Leader.Call(GuildOverview) is { Members: [_], Applications: [] });
    }

    [Fact]
    public void The_leader_the_fixed_ranks_and_ones_own_rank_are_out_of_reach()
    {
        var officer = NewMember("Officer", NewRank(manage_members, manage_ranks, remove_member));
        // The first rank is the co-leaders' fixed one; the last is the one just made for the
        // officer, since new ranks are added at the end.
        var (coLeader, own) = OnGuild(guild => (guild.Charter.Ranks[0].Id, guild.Charter.Ranks[^1].Id));

        Assert.Equal("guild_leader_stays", officer.Refused(GuildRemoveMember, new(Id, Leader.Id)));
        Assert.Equal("guild_leader_stays", officer.Refused(GuildEditMember, new(own, Leader.Id, Id)));
        Assert.Equal("guild_leader_stays", Leader.Refused(GuildRemoveMember, new(Id, null)));
        // The officer holds manage_members, but may not use it on themselves.
        Assert.Equal("Guild_No_Right", officer.Refused(GuildEditMember, new(coLeader, officer.Id, Id)));
        Assert.Equal("invalid_request", officer.Refused(GuildRankRemove, new(own, coLeader, Id)));
        Assert.Equal("Guild_Rank_Protected", Leader.Refused(GuildRankRemove, new(coLeader, DefaultRank, Id)));
        Assert.Equal("Guild_Rank_Protected", Leader.Refused(GuildRankEdit, new("Boss", 3, [], Id, DefaultRank, true)));
        // Rights travel by name, so a number in text is refused.
        Assert.Equal("invalid_request", Leader.Refused(GuildRankEdit, new("Boss", 3, ["7"], Id, own, false)));
        // NewRank filled the slot that it bought, so none is free even for the leader.
        Assert.Equal("guild_no_rank_slot", Leader.Refused(GuildRankAdd, new("Boss", 3, [], Id)));
    }

    [Fact]
    public void Nobody_gives_a_right_that_they_lack()
    {
        var (own, stronger) = (NewRank(manage_ranks, manage_members), NewRank(manage_members, edit_guild));
        var (officer, mate) = (NewMember("Officer", own), NewMember("Mate", NewRank()));
        // With a slot free, the refused GuildRankAdd below can only be about the right and not
        // about the missing slot.
        Leader.Call(GuildIncreaseRankSlots, new(Id));

        // The officer may edit ranks, but not add edit_guild to their own, since they do not hold
        // it.
        Assert.Equal("guild_right_not_held", officer.Refused(GuildRankEdit, Edit(own, manage_ranks, manage_members, edit_guild)));
        Assert.Equal("guild_right_not_held", officer.Refused(GuildRankAdd, new("Herald", 3, [$"{add_news}"], Id)));
        Assert.Equal("guild_right_not_held", officer.Refused(GuildEditMember, new(stronger, mate.Id, Id)));

        // What a rank keeps is not given, and what the officer has may be.
        officer.Call(GuildRankEdit, Edit(stronger, manage_members, edit_guild, manage_ranks));
        officer.Call(GuildEditMember, new(own, mate.Id, Id));
        // The default rank may chat, which the officer's own rank does not allow, yet handing it
        // out is permitted.
        officer.Call(GuildEditMember, new(DefaultRank, mate.Id, Id));

        // An edit sends the full list of rights, so those the rank already has must be repeated or
        // they are taken away.
        GuildEditRankData Edit(string rankId, params MemberRight[] rights) =>
            new("Custom", 3, [.. rights.Select(right => $"{right}")], Id, rankId, false);
    }

    /// <summary>
    /// The officers' rank has edit_guild, which the rival lacks. Emptying the rank, removing it,
    /// demoting its holder and expelling a stronger member would each take away such a right, so
    /// each is refused although the rival has the right for the call itself.
    /// </summary>
    [Fact]
    public void Nobody_takes_a_right_that_they_lack()
    {
        var officers = NewRank(manage_members, edit_guild);
        var (officer, coLeader) = (NewMember("Officer", officers), NewMember("Second", OnGuild(guild => guild.Charter.Ranks[0].Id)));
        var rival = NewMember("Rival", NewRank(manage_ranks, manage_members, remove_member));

        Assert.Equal("guild_right_not_held", rival.Refused(GuildRankEdit, new("Custom", 3, [], Id, officers, false)));
        Assert.Equal("guild_right_not_held", rival.Refused(GuildRankRemove, new(officers, DefaultRank, Id)));
        Assert.Equal("guild_right_not_held", rival.Refused(GuildEditMember, new(DefaultRank, officer.Id, Id)));
        Assert.Equal("guild_right_not_held", rival.Refused(GuildRemoveMember, new(Id, coLeader.Id)));

        // What every newcomer gets protects nobody, and who holds all that another does may send them away.
        rival.Call(GuildRemoveMember, new(Id, NewMember("Mate").Id));
        coLeader.Call(GuildRemoveMember, new(Id, officer.Id));
        coLeader.Call(GuildRankRemove, new(officers, DefaultRank, Id));
    }

    /// <summary>
    /// TRequest is inferred from the call alone, which lets the lambdas in the table write new(...)
    /// without naming a type.
    /// </summary>
    private static Case For<TRequest, TAnswer>(
        MemberRight? right, Call<TRequest, TAnswer> call, Func<GuildRightsTests, TRequest> prepare, bool namesGuild = true)
        where TRequest : class
        where TAnswer : class => new(right, namesGuild, test =>
    {
        // Built before either delegate exists and captured by both, so sending it again does not
        // repeat the setup.
        var request = prepare(test);
        return (caller => caller.Refused(call, request), caller => caller.Call(call, request));
    });

    /// <summary>
    /// Returns the guild's id so that the setup can stand where the request takes that id.
    /// </summary>
    private string WithMate()
    {
        NewMember("Mate");
        return Id;
    }

    /// <summary>
    /// Fills the same fields that the removal cases name, using the animals and dwarf that
    /// NewPlayer grants to the leader.
    /// </summary>
    private string WithBoosters()
    {
        Leader.Call(GuildContestDwarfPlace, new(Id, Contest, 1, DwarfField));
        Leader.Call(GuildContestBeePlace, new(Id, Contest, 1, BeeField));
        Leader.Call(GuildContestSnailPlace, new(Id, Contest, 1, SnailField));
        return Id;
    }

    /// <summary>
    /// Every NewRank uses up its own slot, so the one bought here is still free when the holder
    /// adds a rank.
    /// </summary>
    private string WithRankSlot()
    {
        Leader.Call(GuildIncreaseRankSlots, new(Id));
        return Id;
    }

    /// <param name="NamesGuild">False for a call that is about whichever guild the caller is in.</param>
    private sealed record Case(
        MemberRight? Right, bool NamesGuild,
        Func<GuildRightsTests, (Func<ProtocolClient, string> Refused, Action<ProtocolClient> Make)> Prepare)
    {
        /// <summary>
        /// Set through a with expression. It makes the theory expect guild_leader_only and lets the
        /// leader make the final call.
        /// </summary>
        public bool IsLeaders { get; init; }
    }
}
