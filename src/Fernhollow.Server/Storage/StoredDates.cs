using System.Globalization;
using System.Text.RegularExpressions;

namespace Fernhollow.Server.Storage;

/// <summary>Moves the dates in stored documents after a clock that had run ahead was put right.</summary>
/// <remarks>Otherwise the crops, customers and pauses of that time would take as much longer as it was ahead.</remarks>
public static partial class StoredDates
{
    // What lies further back was stored before the clock was wrong, and is rightly to come: a protection stays as it was paid for.
    private static readonly TimeSpan s_longestError = TimeSpan.FromDays(30);

    /// <summary>Moves every date that is still to come. Documents are read as text, so that no feature has to lend a hand.</summary>
    /// <param name="key">The column that tells the table's rows apart.</param>
    /// <param name="document">The column with the documents.</param>
    public static void MoveBack(Session session, string table, string key, string document, TimeSpan by)
    {
        var rows = session.Database.Query($"SELECT {key}, {document} FROM {table}", row => (row.GetValue(0), row.GetString(1)));
        foreach (var (id, json) in rows)
        {
            var moved = StoredDate().Replace(json, date => MoveBack(date.Value, session.Now, by));
            if (moved != json)
            {
                session.Database.Execute($"UPDATE {table} SET {document} = $2 WHERE {key} = $1", id, moved);
            }
        }
    }

    private static string MoveBack(string date, DateTime now, TimeSpan by)
    {
        var stored = DateTime.Parse(date, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal);
        return stored > now && stored - by is var moved && moved > now - s_longestError ? Wire.Write(moved).Trim('"') : date;
    }

    [GeneratedRegex("""(?<=")\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d(\.\d+)?Z(?=")""")]
    private static partial Regex StoredDate();
}
