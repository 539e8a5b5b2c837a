namespace Fernhollow.Server.Storage;

/// <summary>One player's JSON documents during a transaction: each is read on first use, and written back only if it changed.</summary>
internal sealed class PlayerDocuments(Session session, string playerId)
{
    private readonly Dictionary<string, (object Value, string Json)> _opened = [];

    /// <param name="start">Makes the document as a new player has it.</param>
    public T Open<T>(string key, Func<T> start)
        where T : class
    {
        if (!_opened.TryGetValue(key, out var document))
        {
            var json = session.Database.Text("SELECT json FROM player_state WHERE player = $1 AND key = $2", playerId, key);
            var value = json is null ? start() : StoredJson.Read(json, start, path =>
                session.Options.LogError($"Player {playerId}: \"{path}\" of the document \"{key}\" cannot be read, and starts anew."));
            _opened[key] = document = (value, json ?? StoredJson.Write(value));
        }

        return (T)document.Value;
    }

    /// <summary>Writes the changes, and returns whether there were any.</summary>
    public bool Save()
    {
        var changed = false;
        foreach (var (key, (value, before)) in _opened)
        {
            var json = StoredJson.Write(value);
            if (json != before)
            {
                session.Database.Execute(
                    "INSERT INTO player_state VALUES ($1, $2, $3) ON CONFLICT DO UPDATE SET json = $3", playerId, key, json);
                changed = true;
            }
        }

        return changed;
    }

    public void Close() => _opened.Clear();
}
