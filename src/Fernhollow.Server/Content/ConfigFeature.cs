using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Content;

/// <summary>Hands out the configuration, under a version and a date that move when the data does and only then.</summary>
public sealed class ConfigFeature : ServerFeature
{
    private static readonly DateTime VersionEpoch = new(2025, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    public override History History => new(
        "ConfigFeature",
        "CREATE TABLE config_versions (version INTEGER PRIMARY KEY, digest TEXT NOT NULL, published INTEGER NOT NULL);");

    /// <summary>The stamp of the server's present data, which is published now if it differs from the last.</summary>
    public static ConfigStamp Published(Session session)
    {
        var last = session.Database.Query(
            "SELECT version, published, digest FROM config_versions ORDER BY version DESC LIMIT 1",
            row => (Stamp: Stamp(row.GetInt32(0), row.GetInt64(1)), Digest: row.GetString(2)));
        if (last is [var (stamp, digest)] && digest == session.Data.Digest)
        {
            return stamp;
        }

        // Versions count minutes, so that they also rise for a client whose caches have outlived the server's store.
        var next = last is [var previous] ? previous.Stamp.Version + 1 : 1;
        var version = Math.Max(next, (int)(session.Now - VersionEpoch).TotalMinutes);
        var seconds = new DateTimeOffset(session.Now).ToUnixTimeSeconds();
        session.Database.Execute("INSERT INTO config_versions VALUES ($1, $2, $3)", version, session.Data.Digest, seconds);
        return Stamp(version, seconds);
    }

    public override void Map(Routes routes)
    {
        routes.MapUnsigned(HttpMethod.Get, ApiCalls_Config.ConfigVersion, (session, _) => Published(session));
        routes.MapUnsigned(HttpMethod.Post, ApiCalls_Config.Config, Configuration);
    }

    private static HalfPacked Configuration(Session session, Incoming request)
    {
        // Every player gets the same configuration, so the body is read only to refuse a malformed one.
        request.Json<LoadConfigRequestData>();
        return new($"{Wire.Write(Published(session))[..^1]},\"config\":", session.Data.PackedConfig);
    }

    private static ConfigStamp Stamp(int version, long seconds) => new(version, DateTimeOffset.FromUnixTimeSeconds(seconds).UtcDateTime);
}
