using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Storage;

/// <summary>How one feature's tables and documents came to their present shape. Steps are appended, and never edited or removed.</summary>
/// <param name="Name">What the store files the number of steps taken under, which must never change.</param>
public sealed record History(string Name, params IReadOnlyList<Step> Steps)
{
    /// <summary>Takes the steps that the store has not seen yet. The caller's transaction makes that all or nothing.</summary>
    /// <exception cref="InvalidDataException">The store is a newer server's, or a step has failed.</exception>
    public static void CatchUp(Database database, IReadOnlyList<History> histories)
    {
        var known = histories.ToDictionary(history => history.Name, history => history.Steps.Count);
        var stored = database.Query("SELECT owner, version FROM schema_versions", row => (row.GetString(0), row.GetInt32(1)))
            .ToDictionary();
        if (stored.Keys.FirstOrDefault(name => stored[name] > known.GetValueOrDefault(name)) is { } newer)
        {
            throw new InvalidDataException($"The store was written by a newer server: \"{newer}\" has version {stored[newer]}.");
        }

        foreach (var history in histories)
        {
            for (var version = stored.GetValueOrDefault(history.Name) + 1; version <= history.Steps.Count; version++)
            {
                history.Take(version, database);
            }
        }
    }

    private void Take(int version, Database database)
    {
        try
        {
            Steps[version - 1].Run(database);
            database.Execute("REPLACE INTO schema_versions VALUES ($1, $2)", Name, version);
        }
        catch (Exception fault)
        {
            throw new InvalidDataException($"The store is left as it was: step {version} of \"{Name}\" failed. {fault.Message}", fault);
        }
    }
}

/// <summary>One change to the store: SQL, which a string stands for, an edit of every player's documents, or any code.</summary>
public sealed class Step(Action<Database> run)
{
    internal Action<Database> Run => run;

    public static implicit operator Step(string sql) => new(database => database.RunScript(sql));

    /// <summary>Edits each player's documents as plain JSON, since the classes that read them will have moved on.</summary>
    /// <param name="edit">Gets the documents by key; one that was never written is absent. It may add and remove them.</param>
    public static Step Documents(Action<JObject> edit) => new(database =>
    {
        foreach (var player in database.Query("SELECT id FROM players", row => row.GetString(0)))
        {
            var documents = new JObject(database.Query(
                "SELECT key, json FROM player_state WHERE player = $1",
                row => new JProperty(row.GetString(0), StoredJson.Parse(row.GetString(1))), player));
            edit(documents);
            database.Execute("DELETE FROM player_state WHERE player = $1", player);
            foreach (var document in documents.Properties())
            {
                database.Execute(
                    "INSERT INTO player_state VALUES ($1, $2, $3)", player, document.Name, document.Value.ToString(Formatting.None));
            }
        }
    });
}
