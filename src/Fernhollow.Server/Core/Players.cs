using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Net;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Core;

/// <summary>The stored players as one transaction sees them: asking twice for a player gives the same object.</summary>
public sealed class Players(Session session)
{
    private const string Schema = """
        CREATE TABLE players (
            number INTEGER PRIMARY KEY AUTOINCREMENT,
            id TEXT NOT NULL UNIQUE,
            passphrase_hash TEXT NOT NULL,
            name_key TEXT UNIQUE);
        CREATE TABLE player_state (
            player TEXT NOT NULL REFERENCES players (id) ON DELETE CASCADE,
            key TEXT NOT NULL,
            json TEXT NOT NULL,
            PRIMARY KEY (player, key));
        """;

    private const string FurtherPassphrasesSchema = """
        CREATE TABLE further_passphrases (
            number INTEGER PRIMARY KEY,
            player TEXT NOT NULL REFERENCES players (id) ON DELETE CASCADE,
            hash TEXT NOT NULL);
        CREATE INDEX further_passphrases_by_player ON further_passphrases (player);
        """;

    private const int MostFurtherPassphrases = 16;

    // No characters that are easily mistaken for each other: the key is read out to support.
    private const string SupportKeyCharacters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";
    private const int SupportKeyLength = 8;

    private readonly Dictionary<string, Player> _opened = [];

    /// <summary>The tables that all features share.</summary>
    internal static History History => new(
        "Players",
        Schema + Replays.Schema,
        FurtherPassphrasesSchema,
        "ALTER TABLE players ADD COLUMN edition TEXT;" + Notifications.Schema + Deadlines.Schema + Ranking.Schema,
        NameIndex.NormaliseKeys("players"),
        NameIndex.Schema,
        Notifications.EventIndex,
        NameIndex.LikenKeys("players"),

        // Again for each change of the form, or nobody with such a name is found.
        NameIndex.LikenKeys("players"));

    private Database Database => session.Database;

    /// <summary>Names a record that can't be read any more, if there is one.</summary>
    /// <remarks>SQLite finds the suspects fast, but it also suspects a save with "undefined" in it, which could be stored once.</remarks>
    internal static string? DamagedRecord(Database database) => database.Query(
        "SELECT key || ' of ' || player, json FROM player_state WHERE NOT json_valid(json)",
        row => StoredJson.IsWhole(row.GetString(1)) ? null : row.GetString(0)).Find(name => name is not null);

    public Player? Find(string id) => Open(Database.Text("SELECT id FROM players WHERE id = $1", id));

    /// <summary>The player that a request names, refusing an id that nobody has.</summary>
    public Player Known(string id) => Find(id) ?? throw new Refusal("user_not_found", HttpStatusCode.NotFound);

    /// <summary>Finds a player by <see cref="User.PaymentUserId"/>.</summary>
    public Player? FindByPaymentId(long number) => Open(Database.Text("SELECT id FROM players WHERE number = $1", number));

    /// <summary>Finds a player by their name, or failing that by one that looks like it.</summary>
    public Player? FindByName(string name) => Open(Database.Text(
        "SELECT id FROM players WHERE name_key IN ($1, $2) ORDER BY name_key = $1 DESC", PlayerNames.Key(name), PlayerNames.Likeness(name)));

    /// <summary>The newest players whose name holds the phrase, in any case.</summary>
    public IEnumerable<Player> Search(string phrase, Player except, int limit) =>
        [.. NameIndex.Search(Database, phrase, limit + 1).Where(id => id != except.Id).Take(limit).Select(id => Open(id))];

    /// <summary>Creates a player; the passphrase is told here once and stored only as a hash.</summary>
    public (Player Player, string Passphrase) Create()
    {
        var id = session.NewId();
        var passphrase = Secrets.NewPassphrase();
        while (Find(id) is not null)
        {
            // Seeded chance starts over with the server.
            id = session.NewId();
        }

        var number = Database.Number(
            "INSERT INTO players (id, passphrase_hash, edition) VALUES ($1, $2, $3) RETURNING number",
            id, Secrets.Hash(passphrase), session.Edition);
        var player = Open(id);
        player.User.Id = id;
        player.User.PaymentUserId = string.Create(CultureInfo.InvariantCulture, $"{number}");
        player.User.SupportKey = session.Options.Random.GetString(SupportKeyCharacters, SupportKeyLength);
        StartingState.Give(player);
        session.Features.Tell(feature => feature.OnPlayerCreated(player));
        return (player, passphrase);
    }

    /// <summary>Gives the player a name, refusing one that looks like another player's.</summary>
    public void Rename(Player player, string name)
    {
        Refuse.If(FindByName(name) is { } owner && owner != player, "name_already_taken");
        Database.Execute("UPDATE players SET name_key = $1 WHERE id = $2", PlayerNames.Likeness(name), player.Id);
        player.User.UserName = name;
    }

    /// <summary>Gives a neighbour their name, beside a person's that looks like it if need be: no person's has a hyphen.</summary>
    internal void NameNeighbour(Player neighbour, string name)
    {
        var key = FindByName(name) is null ? PlayerNames.Likeness(name) : PlayerNames.Key(name);
        Database.Execute("UPDATE players SET name_key = $1 WHERE id = $2", key, neighbour.Id);
        neighbour.User.UserName = name;
    }

    /// <summary>Issues a new passphrase, which locks out every device that holds the old one.</summary>
    public string RenewPassphrase(Player player)
    {
        var passphrase = Secrets.NewPassphrase();
        Database.Execute("UPDATE players SET passphrase_hash = $1 WHERE id = $2", Secrets.Hash(passphrase), player.Id);
        Database.Execute("DELETE FROM further_passphrases WHERE player = $1", player.Id);
        return passphrase;
    }

    /// <summary>Lets one more device in without locking the others out; only the newest few of these passphrases stay good.</summary>
    public string AddPassphrase(Player player)
    {
        var passphrase = Secrets.NewPassphrase();
        Database.Execute("INSERT INTO further_passphrases (player, hash) VALUES ($1, $2)", player.Id, Secrets.Hash(passphrase));
        Database.Execute(
            """
            DELETE FROM further_passphrases WHERE number IN (
                SELECT number FROM further_passphrases WHERE player = $1 ORDER BY number DESC LIMIT -1 OFFSET $2)
            """,
            player.Id, MostFurtherPassphrases);
        return passphrase;
    }

    /// <summary>Deletes the player, and every row that refers to them with <c>ON DELETE CASCADE</c>.</summary>
    public void Delete(Player player)
    {
        session.Features.Tell(feature => feature.OnPlayerDeleting(player));
        _opened.Remove(player.Id);
        Database.Execute("DELETE FROM players WHERE id = $1", player.Id);
    }

    public Player? Authenticate(string id, string passphrase) =>
        Secrets.AreEqual(Secrets.Hash(passphrase), Database.Text("SELECT passphrase_hash FROM players WHERE id = $1", id))
        || Database.Number("SELECT 1 FROM further_passphrases WHERE player = $1 AND hash = $2", id, Secrets.Hash(passphrase)) is not null
            ? Open(id)
            : null;

    /// <summary>The hashes of all passphrases that let a device in as this player.</summary>
    internal List<string> PassphraseHashes(Player player) => Database.Query(
        "SELECT passphrase_hash FROM players WHERE id = $1 UNION ALL SELECT hash FROM further_passphrases WHERE player = $1",
        row => row.GetString(0), player.Id);

    /// <summary>Runs a rule whose refusal undoes only its own changes, and returns whether it went through.</summary>
    /// <remarks>Every open document is stored first and read anew afterwards, so hold no part of one across this call.</remarks>
    public bool Attempt(Action rule)
    {
        Save();
        var known = _opened.Keys.ToHashSet();
        Database.Execute("SAVEPOINT attempt");
        try
        {
            rule();
            Database.Execute("RELEASE attempt");
            return true;
        }
        catch (Refusal)
        {
            Database.Execute("ROLLBACK TO attempt");
            Database.Execute("RELEASE attempt");
            _opened.Values.ToList().ForEach(player => player.Forget());

            // Their repair was undone with the rest.
            _opened.Keys.Except(known).ToList().ForEach(id => _opened.Remove(id));
            return false;
        }
    }

    internal void Save()
    {
        foreach (var player in _opened.Values.ToList())
        {
            player.Save();
        }
    }

    [return: NotNullIfNotNull(nameof(id))]
    private Player? Open(string? id)
    {
        if (id is null)
        {
            return null;
        }

        if (!_opened.TryGetValue(id, out var player))
        {
            _opened[id] = player = new Player(session, id);
            if (Database.Execute("UPDATE players SET edition = $2 WHERE id = $1 AND edition IS NOT $2", id, session.Edition) > 0)
            {
                Repairs.Run(player);
            }
        }

        return player;
    }
}
