namespace Fernhollow.Server.Storage;

/// <summary>One player's JSON documents during a transaction: each is read on first use, and written back only if it changed.</summary>
internal sealed class PlayerDocuments(Database database, string playerId)
{
    private readonly Dictionary<string, (object Value, string Json)> _opened = [];

    public T Open<T>(string key)
        where T : class, new()
    {
        if (!_opened.TryGetValue(key, out var document))
        {
            var json = database.Text("SELECT json FROM player_state WHERE player = $1 AND key = $2", playerId, key);
            var value = json is null ? new T() : Wire.Read<T>(json);
            _opened[key] = document = (value, json ?? Wire.Write(value));
        }

        return (T)document.Value;
    }

    /// <summary>Writes the changes and closes the documents.</summary>
    public void Save()
    {
        foreach (var (key, (value, before)) in _opened)
        {
            var json = Wire.Write(value);
            if (json != before)
            {
                database.Execute("INSERT INTO player_state VALUES ($1, $2, $3) ON CONFLICT DO UPDATE SET json = $3", playerId, key, json);
            }
        }

        _opened.Clear();
    }
}
