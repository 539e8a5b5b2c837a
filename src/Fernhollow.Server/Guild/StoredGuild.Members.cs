using Fernhollow.Model.Guild;
using Fernhollow.Server.Community.Honours;

namespace Fernhollow.Server.Guild;

/// <summary>One player's place in a guild.</summary>
/// <param name="Donated">The worth of what they have given to its quests.</param>
public sealed record GuildSeat(string PlayerId, string? RankId, DateTime Joined, int Donated)
{
    public bool IsLeader => RankId is null;
}

// Who belongs to the guild, and what they may do.
public sealed partial record StoredGuild
{
    /// <summary>The members, in the order in which they joined.</summary>
    public List<GuildSeat> Seats => Database.Query(
        "SELECT player, rank, joined, donated FROM guild_members WHERE guild = $1 ORDER BY rowid",
        row => new GuildSeat(row.GetString(0), row[1] as string, new DateTime(row.GetInt64(2), DateTimeKind.Utc), row.GetInt32(3)),
        Id);

    public List<Player> Players => Seats.ConvertAll(seat => Session.Players.Known(seat.PlayerId));

    public string LeaderId => Seats.First(seat => seat.IsLeader).PlayerId;

    public bool IsFull => Seats.Count >= Charter.Record.Size;

    public GuildSeat SeatOf(string playerId) =>
        Seats.Find(seat => seat.PlayerId == playerId) ?? throw new Refusal("guild_member_not_found");

    public bool Allows(string playerId, MemberRight right) => Allows(SeatOf(playerId), right, Charter);

    public List<GuildMember> DescribeMembers() => Seats.ConvertAll(seat =>
    {
        var member = Session.Players.Known(seat.PlayerId);
        return new GuildMember
        {
            UserId = member.Id,
            JoinDate = seat.Joined,
            RankId = seat.RankId,
            UserData = member.PublicFace,
            AdditionalFields = new(seat.Donated),
            LastLogin = member.User.LastLogin == default ? null : member.User.LastLogin,
            GuildBadges = member.GuildBadges,
        };
    });

    /// <summary>Notifies the members, or those of them who hold a right.</summary>
    public void Tell(GuildBaseNotification notification, Player? except = null, MemberRight? right = null, Player? about = null)
    {
        var charter = Charter;
        foreach (var seat in Seats.Where(seat => seat.PlayerId != except?.Id && (right is not { } held || Allows(seat, held, charter))))
        {
            Session.Players.Known(seat.PlayerId).TellOfGuild(notification with { GuildId = Id }, about);
        }
    }

    /// <summary>Takes a player in with the default rank, refusing if there is no room or they have a guild.</summary>
    public void Admit(Player player)
    {
        Refuse.If(player.OwnGuild is not null, "guild_already_member");
        Refuse.If(IsFull, "guild_full");
        Tell(new() { Name = GuildEvents.MemberJoined, MemberId = player.Id, MemberData = player.PublicFace }, about: player);
        AddNews(GuildNewsType.new_member, about: player);
        OpenQuestToNewcomer();
        Seat(player, Charter.DefaultRank().Id);
        player.TellOfGuild(new() { Name = GuildEvents.ApplicationAccepted, GuildId = Id });
    }

    /// <summary>Lets a member go, of their own will or not. The leader must hand over first.</summary>
    public void Dismiss(Player member)
    {
        Refuse.If(SeatOf(member.Id).IsLeader, "guild_leader_stays");
        Unseat(member);
        Tell(new() { Name = GuildEvents.MemberLeft, MemberId = member.Id });
        AddNews(GuildNewsType.member_left, about: member);
    }

    public void Disband()
    {
        Players.ForEach(Unseat);
        foreach (var application in GuildApplications.Of(this))
        {
            Session.Players.Known(application.UserId).TellOfGuild(new() { Name = GuildEvents.Deleted, GuildId = Id });
        }

        Database.Execute("DELETE FROM guilds WHERE id = $1", Id);
    }

    /// <summary>Makes another member the leader; the one before gets the default rank.</summary>
    public void HandOver(Player heir)
    {
        var leader = LeaderId;
        SetRank(leader, Charter.DefaultRank().Id);
        Database.Execute("UPDATE guild_members SET rank = NULL WHERE player = $1", SeatOf(heir.Id).PlayerId);
        Tell(new() { Name = GuildEvents.Edit, Leader = heir.Id });
        AddNews(GuildNewsType.new_leader, about: heir);
    }

    public void SetRank(string playerId, string rankId)
    {
        Database.Execute("UPDATE guild_members SET rank = $2 WHERE player = $1", SeatOf(playerId).PlayerId, rankId);
        Tell(new() { Name = GuildEvents.MemberRankEdited, MemberId = playerId, RankId = rankId });
        WithdrawAnnouncements(rankId);
    }

    /// <summary>Takes back word of chat and requests from a rank that has lost the right: their games would ask, and be refused.</summary>
    public void WithdrawAnnouncements(string rankId)
    {
        var rights = Charter.KnownRank(rankId).MemberRights;
        foreach (var seat in Seats.Where(seat => seat.RankId == rankId))
        {
            Session.Players.Known(seat.PlayerId).ForgetGuildEvents(name => name switch
            {
                GuildEvents.NewChatMessage => !rights.Contains(MemberRight.use_guildchat),
                GuildEvents.NewInvitation or GuildEvents.ApplicationDeclined or GuildEvents.InvitationRevoked =>
                    !rights.Contains(MemberRight.manage_applications),
                _ => false,
            });
        }
    }

    /// <summary>Adds to what a member has given to the guild's quests.</summary>
    public void CountDonation(Player member, int worth) =>
        Database.Execute("UPDATE guild_members SET donated = min(donated + $2, $3) WHERE player = $1", member.Id, worth, int.MaxValue);

    internal void Seat(Player player, string? rankId)
    {
        GuildApplications.DropAllOf(player);
        Database.Execute(
            "INSERT INTO guild_members (player, guild, rank, joined) VALUES ($1, $2, $3, $4)", player.Id, Id, rankId, Session.Now.Ticks);
        player.User.HasGuild = true;
    }

    private static bool Allows(GuildSeat seat, MemberRight right, GuildCharter charter) =>
        seat.RankId is not { } rankId || charter.KnownRank(rankId).MemberRights.Contains(right);

    private void Unseat(Player member)
    {
        this.ReturnBoosters(member);
        GuildContestFeature.SendDue(member, this);
        Database.Execute("DELETE FROM guild_members WHERE player = $1", member.Id);
        member.User.HasGuild = false;

        // Word of news or chat would have their game ask for what it may no longer read.
        member.ForgetGuildEvents(name => !GuildNotices.IsPersonal(name));
        member.TellOfGuild(new() { Name = GuildEvents.MemberLeft, MemberId = member.Id, GuildId = Id });
    }
}
