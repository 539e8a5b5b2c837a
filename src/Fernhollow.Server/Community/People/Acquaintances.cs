using Fernhollow.Model.Community.People;

namespace Fernhollow.Server.Community.People;

/// <summary>Whom a player knows: friends and guild mates. A crowd of strangers must not hide them.</summary>
internal static class Acquaintances
{
    /// <summary>A query for the ids of those whom the player of its first argument knows.</summary>
    public const string Query = $"""
        SELECT partner FROM relationships WHERE sender = $1 AND state = '{Relationship.Friend}'
        UNION ALL SELECT sender FROM relationships WHERE partner = $1 AND state = '{Relationship.Friend}'
        UNION ALL SELECT mate.player FROM guild_members AS own JOIN guild_members AS mate USING (guild) WHERE own.player = $1
        """;
}
