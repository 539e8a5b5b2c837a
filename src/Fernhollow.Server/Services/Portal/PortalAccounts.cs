/*
 * Reads and writes portal accounts and log-in tokens through the session's database. An account is
 * created without a player, and Link joins the two later. IssueTokens hands out a token and a
 * secret but stores just their common hash, and FindByTokens hashes a presented pair again to find
 * its account until it expires.
 */
using Fernhollow.Model.Services;
using Fernhollow.Server.Storage;
using Microsoft.Data.Sqlite;

namespace Fernhollow.Server.Services.Portal;

/// <summary>A portal account, and the player that it is linked with, if any.</summary>
internal sealed record PortalAccount(int Id, string PasswordHash, string? PlayerId);

/// <summary>The stored portal accounts and their log-in tokens. An account is deleted along with its player.</summary>
internal sealed class PortalAccounts(Session session)
{
    /// <summary>
    /// The name_key column holds the result of PlayerNames.Key, not the name as typed. UNIQUE on
    /// player allows one account per player, yet any number of unlinked ones, as SQLite treats
    /// NULLs as distinct. The cascades chain from player to account to tokens. The expires column
    /// is in ticks.
    /// </summary>
    public const string Schema = """
        CREATE TABLE portal_accounts (
            id INTEGER PRIMARY KEY AUTOINCREMENT,
            name_key TEXT NOT NULL UNIQUE,
            email TEXT NOT NULL,
            password_hash TEXT NOT NULL,
            player TEXT UNIQUE REFERENCES players (id) ON DELETE CASCADE);
        CREATE TABLE portal_tokens (
            hash TEXT PRIMARY KEY,
            account INTEGER NOT NULL REFERENCES portal_accounts (id) ON DELETE CASCADE,
            expires INTEGER NOT NULL);
        """;

    /// <summary>
    /// Read takes columns by position, so this order and that of RETURNING in Create must stay the
    /// same.
    /// </summary>
    private const string Select = "SELECT id, password_hash, player FROM portal_accounts";
    private const string Language = "en";

    // Long enough for the player to think about switching gardens.
    private static readonly TimeSpan TokenLifetime = TimeSpan.FromHours(1);

    private Database Database => session.Database;

    public PortalAccount? FindByName(string name) =>
        Database.Query($"{Select} WHERE name_key = $1", Read, PlayerNames.Key(name)).FirstOrDefault();

    /// <summary>
    /// An unknown or expired pair makes the subquery NULL, which equals no id, so the result is
    /// null.
    /// </summary>
    public PortalAccount? FindByTokens(PortalTokens tokens) => Database.Query(
        $"{Select} WHERE id = (SELECT account FROM portal_tokens WHERE hash = $1 AND expires > $2)", Read, Hash(tokens), session.Now.Ticks)
        .FirstOrDefault();

    /// <summary>
    /// The UNIQUE key makes the insert fail for a taken name, so look it up with FindByName first,
    /// in the same transaction.
    /// </summary>
    public PortalAccount Create(string name, string email, string passwordHash) => Database.Query(
        "INSERT INTO portal_accounts (name_key, email, password_hash) VALUES ($1, $2, $3) RETURNING id, password_hash, player",
        Read, PlayerNames.Key(name), email, passwordHash).Single();

    /// <summary>
    /// Writes the link on both sides, which must agree. The account record passed in keeps its old
    /// PlayerId.
    /// </summary>
    public void Link(PortalAccount account, Player player)
    {
        Database.Execute("UPDATE portal_accounts SET player = $1 WHERE id = $2", player.Id, account.Id);
        player.User.PortalId = account.Id;
    }

    public PortalTokens IssueTokens(PortalAccount account)
    {
        var tokens = new PortalTokens(Secrets.NewPassphrase(), Secrets.NewPassphrase(), Language);
        // Clears expired tokens of all accounts. Unexpired ones stay, so an earlier log-in remains
        // valid beside the new one.
        Database.Execute("DELETE FROM portal_tokens WHERE expires <= $1", session.Now.Ticks);
        Database.Execute("INSERT INTO portal_tokens VALUES ($1, $2, $3)", Hash(tokens), account.Id, (session.Now + TokenLifetime).Ticks);
        return tokens;
    }

    /// <summary>
    /// A NULL player arrives as DBNull, which "as" turns into null; GetString would throw.
    /// </summary>
    private static PortalAccount Read(SqliteDataReader row) => new(row.GetInt32(0), row.GetString(1), row.GetValue(2) as string);

    private static string Hash(PortalTokens tokens) => Secrets.Hash($"{tokens.Token}:{tokens.Secret}");
}
