/*
 * Keeps the requests that wait between players and guilds in the guild_applications table, one row
 * each, where invited_by is null for a player's application and names the member for an
 * invitation. Apply and Invite check what is particular to their side, then both go through Add,
 * which checks the rest and inserts the row. Confirm deletes the row whatever the answer, and then
 * either admits the player or records the refusal, which Add consults before it lets the same
 * guild and player try again.
 */
using Fernhollow.Model.Guild;
using Fernhollow.Server.Community.Honours;
using Fernhollow.Server.Community.People;

namespace Fernhollow.Server.Guild;

/// <summary>How players and guilds find each other: by an application or an invitation, which the other side answers.</summary>
internal static class GuildApplications
{
    /// <summary>
    /// The guild's limit holds for applications and invitations separately, so up to 50 of each may
    /// wait; the player's counts only their own applications.
    /// </summary>
    private const int MostOfAPlayer = 10, MostOfAGuild = 50;
    private const MemberRight Right = MemberRight.manage_applications;

    /// <summary>Who was declined: the player who had applied, or the guild that had invited them.</summary>
    internal const string RefusalsSchema = """
        CREATE TABLE declined_guild_requests (
            guild TEXT NOT NULL REFERENCES guilds (id) ON DELETE CASCADE,
            player TEXT NOT NULL REFERENCES players (id) ON DELETE CASCADE,
            is_invitation INTEGER NOT NULL,
            time INTEGER NOT NULL,
            PRIMARY KEY (guild, player, is_invitation));
        CREATE INDEX declined_guild_requests_by_player ON declined_guild_requests (player);
        """;

    private static readonly TimeSpan s_waitAfterRefusal = TimeSpan.FromDays(1), s_waitAfterWithdrawal = TimeSpan.FromMinutes(1);

    public static List<GuildApplication> Of(StoredGuild guild) => Read(guild.Session, "guild", guild.Id);

    public static List<GuildApplication> Of(Player player) => Read(player.Session, "player", player.Id);

    /// <summary>An open guild takes the player at once.</summary>
    public static GuildApplication Apply(Player player, StoredGuild guild)
    {
        player.Require(FeatureType.Guild);
        var mode = guild.Charter.Record.Application;
        Refuse.If(mode == ApplicationType.off, "guild_closed");
        if (mode == ApplicationType.open)
        {
            guild.Admit(player);
            // Nothing is stored in this case, so the answer has no id to confirm or withdraw.
            return new() { UserId = player.Id, UserData = player.PublicFace, GuildId = guild.Id };
        }

        Refuse.If(Of(player).Count(other => !other.IsInvitation) >= MostOfAPlayer, "guild_too_many_requests");
        guild.Tell(new() { Name = GuildEvents.NewInvitation }, right: Right);
        return Add(guild, player, invitedBy: null);
    }

    public static GuildApplication Invite(Player member, string guildId, string playerId)
    {
        var guild = member.MemberOf(guildId, Right);
        var player = member.Session.Players.Known(playerId);
        Refuse.If(!player.MayUse(FeatureType.Guild) || member.IsBlockedWith(player), "guild_cannot_invite");
        player.TellOfGuild(new() { Name = GuildEvents.NewInvitation, GuildId = guild.Id });
        return Add(guild, player, invitedBy: member);
    }

    public static void Confirm(Player actor, string applicationId, ApplicationState state)
    {
        var session = actor.Session;
        var application = Read(session, "id", applicationId).FirstOrDefault() ?? throw new Refusal("guild_request_not_found");
        var player = session.Players.Known(application.UserId);
        // IsGuildsTo tells which side may give this answer. If it is the guild's, the actor needs
        // the right there; otherwise only the player concerned may act, and anyone else hears the
        // same as for an unknown id.
        var guild = application.IsGuildsTo(state) ? actor.MemberOf(application.GuildId, Right) : Guilds.Known(session, application.GuildId);
        Refuse.Unless(application.IsGuildsTo(state) || actor == player, "guild_request_not_found");

        session.Database.Execute("DELETE FROM guild_applications WHERE id = $1", application.Id);
        if (state != ApplicationState.accept)
        {
            // One that is taken back counts like one that was declined nearly a day ago, or the other could be asked without end.
            var declined = state == ApplicationState.decline ? session.Now : session.Now - s_waitAfterRefusal + s_waitAfterWithdrawal;
            // The key is guild, player and direction, so a later refusal overwrites the time of
            // the earlier one.
            session.Database.Execute(
                "REPLACE INTO declined_guild_requests VALUES ($1, $2, $3, $4)",
                guild.Id, player.Id, application.IsInvitation, declined.Ticks);
        }

        var name = state == ApplicationState.decline ? GuildEvents.ApplicationDeclined : GuildEvents.InvitationRevoked;
        guild.Tell(new() { Name = name }, except: actor, Right);
        if (state == ApplicationState.accept)
        {
            guild.Admit(player);
        }
        else if (actor != player)
        {
            player.TellOfGuild(new() { Name = name, GuildId = guild.Id });
        }
    }

    /// <summary>The player has found a guild, so the others need wait no longer.</summary>
    public static void DropAllOf(Player player)
    {
        // One statement deletes the rows and yields their guilds, which could not be looked up
        // afterwards.
        foreach (var guild in Guilds.Select(player.Session, "DELETE FROM guild_applications WHERE player = $1 RETURNING guild", player.Id))
        {
            guild.Tell(new() { Name = GuildEvents.InvitationRevoked }, right: Right);
        }
    }

    /// <summary>
    /// Holds the checks shared by both directions. The new row is read back, so that the answer
    /// carries the names and faces that Read adds.
    /// </summary>
    private static GuildApplication Add(StoredGuild guild, Player player, Player? invitedBy)
    {
        var waiting = Of(guild);
        var id = guild.Session.NewId();
        Refuse.If(player.OwnGuild is not null, "guild_already_member");
        Refuse.If(guild.IsFull, "guild_full");
        Refuse.If(waiting.Exists(other => other.UserId == player.Id), "guild_already_requested");
        // Only a refusal in the same direction counts: a player who declined an invitation may
        // still apply at once.
        Refuse.If(WasJustDeclined(guild, player, invitedBy is not null), "guild_request_too_soon");
        Refuse.If(waiting.Count(other => other.IsInvitation == invitedBy is not null) >= MostOfAGuild, "guild_too_many_requests");
        guild.Session.Database.Execute(
            "INSERT INTO guild_applications VALUES ($1, $2, $3, $4, $5)", id, guild.Id, player.Id, invitedBy?.Id, $"{player.Now:O}");
        return Read(guild.Session, "id", id)[0];
    }

    /// <summary>
    /// A refusal counts while its time is later than a day ago. A withdrawal at 12:00 is stored as
    /// 12:01 of the day before, so it stops counting at 12:01.
    /// </summary>
    private static bool WasJustDeclined(StoredGuild guild, Player player, bool isInvitation) => player.Session.Database.Number(
        "SELECT 1 FROM declined_guild_requests WHERE guild = $1 AND player = $2 AND is_invitation = $3 AND time > $4",
        guild.Id, player.Id, isInvitation, (player.Now - s_waitAfterRefusal).Ticks) is not null;

    /// <summary>
    /// The column becomes part of the SQL text, so callers must pass a fixed column name, as they
    /// do here; the value is bound as a parameter. The rows come oldest first and are all read
    /// before players are looked up.
    /// </summary>
    private static List<GuildApplication> Read(Session session, string column, string value) => session.Database
        .Query(
            $"SELECT id, guild, player, invited_by, created FROM guild_applications WHERE {column} = $1 ORDER BY rowid",
            row => (Id: row.GetString(0), Guild: row.GetString(1), Player: row.GetString(2), By: row[3] as string, Time: row.GetString(4)),
            value)
        .ConvertAll(row => new GuildApplication
        {
            Id = row.Id,
            GuildId = row.Guild,
            UserId = row.Player,
            UserData = session.Players.Known(row.Player).PublicFace,
            InvitedBy = row.By,
            InvitedByUserName = row.By is null ? null : session.Players.Known(row.By).User.UserName,
            Created = row.Time,
        });
}
