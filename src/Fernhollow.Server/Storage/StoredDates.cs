using System.Globalization;
using System.Reflection;
using System.Text.RegularExpressions;

namespace Fernhollow.Server.Storage;

/// <summary>Marks the end of something bought, or a table of such ends. No change of the clock takes any of it away.</summary>
[AttributeUsage(AttributeTargets.Property)]
internal sealed class BoughtUntilAttribute : Attribute;

/// <summary>Moves the dates in stored documents after a clock that had run ahead was put right.</summary>
/// <remarks>Otherwise the crops, customers and pauses of that time would take as much longer as it was ahead.</remarks>
public static class StoredDates
{
    // Only as the whole of a text, and not of a guild's description, in which players write what they like.
    private const string Date = $$"""
        (?<=(?<!\\|"{{nameof(GuildRecord.Description)}}":)")\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d(\.\d+)?Z(?=")
        """;

    // What lies further back was stored before the clock was wrong, and is rightly to come.
    private static readonly TimeSpan s_longestError = TimeSpan.FromDays(30);

    // What was bought is read past as a whole.
    private static readonly Regex s_storedDates = new($$"""
        "({{string.Join('|', BoughtUntil())}})":(\{[^}]*\}|"[^"]*")|(?<moving>{{Date}})
        """);

    /// <summary>Moves every date that is still to come. Documents are read as text, so that no feature has to lend a hand.</summary>
    /// <param name="key">The column that tells the table's rows apart.</param>
    /// <param name="document">The column with the documents.</param>
    public static void MoveBack(Session session, string table, string key, string document, TimeSpan by)
    {
        var rows = session.Database.Query($"SELECT {key}, {document} FROM {table}", row => (row.GetValue(0), row.GetString(1)));
        foreach (var (id, json) in rows)
        {
            var moved = s_storedDates.Replace(
                json, found => found.Groups["moving"].Success ? MoveBack(found.Value, session.Now, by) : found.Value);
            if (moved != json)
            {
                session.Database.Execute($"UPDATE {table} SET {document} = $2 WHERE {key} = $1", id, moved);
            }
        }
    }

    /// <summary>Moves the dates in a table's own column, in which none is to come.</summary>
    public static void MoveBack(Session session, string table, string column, TimeSpan by) => session.Database.Execute(
        $"UPDATE {table} SET {column} = {column} - $2 WHERE {column} > $1", session.Now.Ticks, by.Ticks);

    private static string MoveBack(string date, DateTime now, TimeSpan by)
    {
        // A save may hold a text that only looks like a date.
        var isDate = DateTime.TryParse(date, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal, out var stored);
        return isDate && stored > now && stored - by is var moved && moved > now - s_longestError ? Wire.Write(moved).Trim('"') : date;
    }

    private static IEnumerable<string> BoughtUntil() => typeof(StoredDates).Assembly.GetTypes()
        .SelectMany(type => type.GetProperties()).Where(member => member.IsDefined(typeof(BoughtUntilAttribute))).Select(member => member.Name);
}
