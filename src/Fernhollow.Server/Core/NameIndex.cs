using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Core;

/// <summary>Finds players by any three or more letters of their name, without reading every name.</summary>
internal static class NameIndex
{
    public const string Schema = """
        CREATE VIRTUAL TABLE player_names USING fts5 (
            name_key, content = players, content_rowid = number, tokenize = 'trigram case_sensitive 1');
        INSERT INTO player_names (player_names, rank) VALUES ('secure-delete', 1);
        INSERT INTO player_names (rowid, name_key) SELECT number, name_key FROM players WHERE name_key IS NOT NULL;
        CREATE TRIGGER player_renamed AFTER UPDATE OF name_key ON players BEGIN
            INSERT INTO player_names (player_names, rowid, name_key)
                SELECT 'delete', old.number, old.name_key WHERE old.name_key IS NOT NULL;
            INSERT INTO player_names (rowid, name_key) SELECT new.number, new.name_key WHERE new.name_key IS NOT NULL;
        END;
        CREATE TRIGGER player_deleted AFTER DELETE ON players WHEN old.name_key IS NOT NULL BEGIN
            INSERT INTO player_names (player_names, rowid, name_key) VALUES ('delete', old.number, old.name_key);
        END;
        """;

    /// <summary>Brings a table's stored keys to the form of <see cref="PlayerNames.Key"/>, except one that another row then has.</summary>
    public static Step NormaliseKeys(string table) => Rekey(table, PlayerNames.Key);

    /// <summary>Does the same with the form of <see cref="PlayerNames.Likeness"/>.</summary>
    public static Step LikenKeys(string table) => Rekey(table, PlayerNames.Likeness);

    /// <summary>The key as one phrase of a full-text query, whatever it holds.</summary>
    public static string Quoted(string key) => $"\"{key.Replace("\"", "\"\"", StringComparison.Ordinal)}\"";

    /// <summary>The ids of the player of that very name, and then of the newest whose name holds the phrase.</summary>
    public static IEnumerable<string> Search(Database database, string phrase, int limit)
    {
        var key = PlayerNames.Likeness(phrase);
        return key.Length == 0
            ? Ids("SELECT id FROM players WHERE +name_key IS NOT NULL ORDER BY number DESC LIMIT $1", limit)
            : Ids("SELECT id FROM players WHERE name_key = $1", key).Union(Ids(
                """
                SELECT id FROM players WHERE number IN (SELECT rowid FROM player_names($1) ORDER BY rowid DESC LIMIT $2)
                ORDER BY number DESC
                """,
                Quoted(key), limit));

        List<string> Ids(string sql, params ReadOnlySpan<object?> arguments) => database.Query(sql, row => row.GetString(0), arguments);
    }

    private static Step Rekey(string table, Func<string, string> form) => new(database =>
    {
        foreach (var key in database.Query($"SELECT name_key FROM {table} WHERE name_key IS NOT NULL", row => row.GetString(0)))
        {
            database.Execute($"UPDATE OR IGNORE {table} SET name_key = $2 WHERE name_key = $1 AND $1 != $2", key, form(key));
        }
    });
}
