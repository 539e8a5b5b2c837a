/*
 * Handles applications, membership, ranks and the slots for both. A change to a member or rank
 * first needs the right for that kind of action; RequireRights then compares the rights before and
 * after with those that the actor holds. Changes to the charter go through Amend, and rank changes
 * are announced to the members and written to the news. Most answers carry the whole list of
 * members or ranks as it stands afterwards.
 */
using Fernhollow.Model.Guild;
using static Fernhollow.Model.Guild.ApiCalls_Guild;

namespace Fernhollow.Server.Guild;

/// <summary>Who comes into a guild and who goes, and the ranks that its members hold.</summary>
internal sealed class GuildMemberFeature : ServerFeature
{
    private const string RightNotHeld = "guild_right_not_held";

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls.LoadUserGuildRequests, Requests);
        routes.Map(GuildApplicationLoad, (player, request) =>
            new GuildApplicationsData(GuildApplications.Of(player.MemberOf(request.GuildId, MemberRight.manage_applications))));
        // The user id decides the meaning: another player's id makes this an invitation, while
        // none, or the player's own, makes it an application by the player.
        routes.Map(GuildApplicationAdd, (player, request) => request.UserId is { } other && other != player.Id
            ? GuildApplications.Invite(player, request.GuildId, other)
            : GuildApplications.Apply(player, Guilds.Known(player.Session, request.GuildId)));
        routes.Map(GuildApplicationConfirm, (player, request) => GuildApplications.Confirm(
            player, request.ApplicationId, GuildRules.Named<ApplicationState>(request.State) ?? throw new Refusal(Errors.InvalidRequest)));

        routes.Map(GuildLoadMember, (player, request) => new(player.MemberOf(request.GuildId).DescribeMembers()));
        routes.Map(GuildRemoveMember, RemoveMember);
        routes.Map(GuildEditMember, EditMember);
        routes.Map(GuildIncreaseMemberSlots, BuyMemberSlot);

        routes.Map(GuildRankLoad, LoadRanks);
        routes.Map(GuildRankAdd, AddRank);
        routes.Map(GuildRankEdit, EditRank);
        routes.Map(GuildRankRemove, RemoveRank);
        routes.Map(GuildIncreaseRankSlots, BuyRankSlot);
    }

    private static GuildApplicationsData Requests(Player player)
    {
        var requests = GuildApplications.Of(player);
        requests.ForEach(request => request.Guild = Guilds.Known(player.Session, request.GuildId).Describe(player));
        return new(requests);
    }

    /// <summary>
    /// Without a user id the player leaves, which takes membership but no right, and the answer is
    /// an empty list. With one, another member is removed, which takes the remove_member right.
    /// </summary>
    private static GuildLoadMemberResponseData RemoveMember(Player player, GuildApplicationAddData request)
    {
        if (request.UserId is not { } memberId)
        {
            player.MemberOf(request.GuildId).Dismiss(player);
            return new([]);
        }

        var guild = player.MemberOf(request.GuildId, MemberRight.remove_member);
        // Removal is judged like a move from the member's rank down to the default one, so the
        // actor must be allowed to make that move. A seat without a rank skips this comparison.
        if (guild.SeatOf(memberId).RankId is { } rankId)
        {
            RequireRights(player, guild, guild.Charter.KnownRank(rankId), guild.Charter.DefaultRank());
        }

        guild.Dismiss(player.Session.Players.Known(memberId));
        return new(guild.DescribeMembers());
    }

    private static GuildLoadMemberResponseData EditMember(Player player, GuildEditMemberData request)
    {
        var guild = player.MemberOf(request.GuildId, MemberRight.manage_members);
        var seat = guild.SeatOf(request.UserId);
        // This must come before RankId is read as present below, since the leader's seat need not
        // have a rank.
        Refuse.If(seat.IsLeader, "guild_leader_stays");
        Refuse.If(seat.PlayerId == player.Id, "Guild_No_Right");
        Refuse.If(seat.RankId == request.RankId, GuildRules.NothingChanged);
        var charter = guild.Charter;
        var (before, after) = (charter.KnownRank(seat.RankId!), charter.KnownRank(request.RankId));
        RequireRights(player, guild, before, after);
        guild.SetRank(seat.PlayerId, after.Id);
        guild.AddNews(GuildNewsType.user_edited, about: player.Session.Players.Known(seat.PlayerId));
        return new(guild.DescribeMembers());
    }

    private static GuildIncreaseMeberSlotsResponseData BuyMemberSlot(Player player, GuildIdData request)
    {
        var guild = player.MemberOf(request.GuildId, MemberRight.edit_guild);
        // No next step means that the last slot has been bought, and the request is refused before
        // anything is paid.
        var step = player.Config.NextMemberSlot(guild.Charter.Record) ?? throw new Refusal("Guild_MaxMemberReached");
        guild.Pay(step.UpgradeCurrency, step.UpgradePrice, player);
        guild.AddMemberSlots(1);
        return new(guild.Charter.Record.AdditionalMemberSlots, guild.Bank);
    }

    private static GuildIncreaseRankSlotsResponseData BuyRankSlot(Player player, GuildIdData request)
    {
        var guild = player.MemberOf(request.GuildId, MemberRight.edit_guild);
        var step = player.Config.NextRankSlot(guild.Charter.Record) ?? throw new Refusal("Guild_MaxRankReached");
        guild.Pay(step.UpgradeCurrency, step.UpgradePrice, player);
        // Sets the count outright from the price step, unlike an account upgrade, which adds to
        // it. A step with RankSlots 4 leaves a count of 5, and the answer repeats that number.
        guild.Amend(charter => charter.Record.RankCount = step.RankSlots + 1);
        return new(step.RankSlots + 1, guild.Bank);
    }

    // Told later, the making of a rank would bring back one that has since been removed.
    private static GuildLoadRanks LoadRanks(Player player, GuildIdData request)
    {
        player.ForgetGuildEvents(name => name == GuildEvents.RankCreated);
        return new(player.MemberOf(request.GuildId).Charter.Ranks);
    }

    private static GuildLoadRanks AddRank(Player player, GuildAddRankData request)
    {
        var guild = player.MemberOf(request.GuildId, MemberRight.manage_ranks);
        var rank = Fill(new() { Id = player.Session.NewId(), Icon = request.Icon }, request);
        // The empty list stands for the rights before, so every right of the new rank counts as
        // one that the actor hands out.
        RequireRights(player, guild, [], rank.MemberRights);
        guild.Amend(charter =>
        {
            // Checked inside Amend against the charter that is about to change, and before Add, so
            // a refusal leaves the ranks as they were.
            Refuse.Unless(charter.Record.HasFreeRankSlot(charter.Ranks), "guild_no_rank_slot");
            charter.Ranks.Add(rank);
        });
        return Announce(guild, rank, GuildEvents.RankCreated, GuildNewsType.new_rank);
    }

    // Which rank is the default one never changes: the members' games would not hear of it.
    private static GuildLoadRanks EditRank(Player player, GuildEditRankData request)
    {
        var guild = player.MemberOf(request.GuildId, MemberRight.manage_ranks);
        var before = OwnRank(guild.Charter, request.RankId);
        // The request is first tried on a copy, so the comparison and the rights check run while
        // the stored rank is untouched. The stored rank is filled by the same method once both
        // have passed.
        var rank = Fill(before.Copy(), request);
        // SequenceEqual depends on order, which works because Fill stores rights sorted and
        // without duplicates: the same rights sent in another order count as no change.
        if (rank.Name == before.Name && rank.MemberRights.SequenceEqual(before.MemberRights))
        {
            // Closing the editor saves, whether or not anything was changed.
            return new(guild.Charter.Ranks);
        }

        RequireRights(player, guild, before.MemberRights, rank.MemberRights);
        guild.Amend(charter => Fill(charter.KnownRank(rank.Id), request));
        // Earlier announcements of this rank are withdrawn before the new one goes out, so that
        // they cannot bring back its old name or rights.
        guild.WithdrawAnnouncements(rank.Id);
        return Announce(guild, rank, GuildEvents.RankEdited, GuildNewsType.rank_edited);
    }

    private static void RemoveRank(Player player, GuildRemoveRankData request)
    {
        var guild = player.MemberOf(request.GuildId, MemberRight.manage_ranks);
        var removed = OwnRank(guild.Charter, request.RankId);
        var next = guild.Charter.KnownRank(request.NewRankId);

        // Any other rank would be a promotion, which takes another right.
        Refuse.Unless(next.Default, Errors.InvalidRequest);
        RequireRights(player, guild, removed, next);
        // The members move to the default rank before theirs is deleted, so no seat is left
        // pointing at a rank that the charter lacks. FindAll makes a separate list, so SetRank
        // does not disturb the loop.
        guild.Seats.FindAll(seat => seat.RankId == removed.Id).ForEach(seat => guild.SetRank(seat.PlayerId, next.Id));
        guild.Amend(charter => charter.Ranks.RemoveAll(rank => rank.Id == removed.Id));
        // The news carries the name itself, because the rank can no longer be looked up in the
        // charter.
        guild.AddNews(GuildNewsType.rank_deleted, new() { RankId = removed.Id, Description = removed.Name });
    }

    // Or whoever may only edit ranks would come by every right, and could strip the officers of theirs.
    private static void RequireRights(Player actor, StoredGuild guild, List<MemberRight> before, List<MemberRight> after) =>
        Refuse.Unless(GuildRules.MayChange(right => guild.Allows(actor.Id, right), before, after), RightNotHeld);

    /// <summary>
    /// Judges a member's move between two ranks through MayMove, while the overload above judges a
    /// change to the rights of one rank through MayChange.
    /// </summary>
    private static void RequireRights(Player actor, StoredGuild guild, GuildRank before, GuildRank after) =>
        Refuse.Unless(GuildRules.MayMove(right => guild.Allows(actor.Id, right), before, after), RightNotHeld);

    /// <summary>
    /// Finds a rank that may be edited or removed; a protected one is refused.
    /// </summary>
    private static GuildRank OwnRank(GuildCharter charter, string rankId) =>
        charter.KnownRank(rankId) is { Protected: false } rank ? rank : throw new Refusal("Guild_Rank_Protected");

    /// <summary>
    /// Writes the requested name and rights into the rank it is given and returns that same rank.
    /// The icon is not touched, so an edit keeps it.
    /// </summary>
    private static GuildRank Fill(GuildRank rank, GuildAddRankData request)
    {
        Refuse.With(GuildRules.CheckRankName(request.Name));
        // The query runs only when the list is built below. The right side of that assignment is
        // complete before either property is set, so an unknown right throws and leaves the rank
        // unchanged.
        var rights = request.Rights.Select(name => GuildRules.Named<MemberRight>(name) ?? throw new Refusal(Errors.InvalidRequest));
        (rank.Name, rank.MemberRights) = (request.Name, [.. rights.Distinct().Order()]);
        return rank;
    }

    /// <summary>
    /// Reports a rank that has already been stored: the event gives the members' games its full
    /// content, the news entry its id and name.
    /// </summary>
    private static GuildLoadRanks Announce(StoredGuild guild, GuildRank rank, string name, GuildNewsType news)
    {
        guild.Tell(new() { Name = name, RankId = rank.Id, RankName = rank.Name, Icon = rank.Icon, Rights = [.. rank.Rights] });
        guild.AddNews(news, new() { RankId = rank.Id, Description = rank.Name });
        return new(guild.Charter.Ranks);
    }
}
