using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Content;

/// <summary>Turns a file's list of rows into the keyed table that the client reads, expanding the rows that stand for many.</summary>
internal static class TableFile
{
    private const string Each = "Each";
    private const string Id = "Id";

    /// <summary>One table from the features' files of it, which follow each other in the order of their first keys.</summary>
    public static JObject Join(IEnumerable<DataFile> files, Type rowType)
    {
        var table = new JObject();
        var pieces = files.Select(file => (File: file, Rows: Read(file, rowType)));
        foreach (var (file, rows) in pieces.OrderBy(piece => piece.Rows.Keys.FirstOrDefault()))
        {
            foreach (var (id, row) in rows)
            {
                // Nothing refers to a screen's layer by its id, so those rows are simply counted through.
                var key = rowType == typeof(DataPopup) ? (int)(row[KeyName(rowType)] = table.Count + 1) : id;
                if (!table.TryAdd(key.ToString(CultureInfo.InvariantCulture), row))
                {
                    throw new ContentException(file.Path, $"row {key}: another file has the same {KeyName(rowType)}");
                }
            }
        }

        return table;
    }

    /// <summary>A file's rows by their keys. They are copies, free to be changed and added to a table.</summary>
    public static OrderedDictionary<int, JObject> Read(DataFile file, Type rowType)
    {
        var entries = file.Json as JArray ?? throw new ContentException(file.Path, "a table is a list of rows");
        var keyName = KeyName(rowType);
        var rows = new OrderedDictionary<int, JObject>();
        var lastKey = 0;
        foreach (var (index, entry) in entries.Index())
        {
            foreach (var row in file.Reading($"entry {index + 1}", () => Expand(entry)))
            {
                lastKey = file.Reading($"entry {index + 1}", () => (int)(row[keyName] ??= lastKey + 1));
                if (!rows.TryAdd(lastKey, row))
                {
                    throw new ContentException(file.Path, $"row {lastKey}: an earlier row has the same {keyName}");
                }
            }
        }

        return rows;
    }

    /// <summary>Reads every row by itself, to blame the one that is no such record.</summary>
    public static void CheckRows(DataFile file, Type rowType)
    {
        foreach (var (key, row) in Read(file, rowType))
        {
            file.Reading($"row {key}", () => DataFile.Read(row, rowType));
        }
    }

    private static string KeyName(Type rowType) => rowType == typeof(DataLevel) ? nameof(DataLevel.Level) : Id;

    /// <summary>One row for every combination of the entry's ranges; its series advance with the last range.</summary>
    private static List<JObject> Expand(JToken entry)
    {
        List<(JObject Row, int Step)> rows = [(entry.DeepClone() as JObject ?? throw new JsonException("a row is an object"), 0)];
        rows[0].Row.Remove(Each);
        foreach (var (name, range) in entry[Each] is { } each ? DataFile.Read<Dictionary<string, int[]>>(each) : [])
        {
            var values = range is [var first, var last] && first <= last
                ? Enumerable.Range(first, last - first + 1)
                : throw new JsonException($"the range of {name} is not [first, last]");
            rows = [.. rows.SelectMany(outer => values.Select((value, step) => (new JObject(outer.Row) { [name] = value }, step)))];
        }

        // A plain id is that of the first row; the others count on from it.
        if (entry[Id] is JValue)
        {
            rows.Skip(1).ToList().ForEach(expanded => expanded.Row.Remove(Id));
        }

        foreach (var (row, step) in rows)
        {
            foreach (var series in row.Properties().Where(property => property.Value is JObject))
            {
                series.Value = DataFile.Read<Series>(series.Value).At(step);
            }
        }

        return [.. rows.Select(expanded => expanded.Row)];
    }
}
