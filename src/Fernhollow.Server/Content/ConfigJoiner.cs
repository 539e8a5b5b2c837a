using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Fernhollow.Server.Content;

/// <summary>Joins the features' tuning values and tables into the one flat object that the client is sent.</summary>
internal static class ConfigJoiner
{
    private const string TuningFileName = "Tuning";

    private static readonly Dictionary<string, Type> Members =
        ((JsonObjectContract)RecordContracts.Shared.ResolveContract(typeof(FernConfigData))).Properties
        .Where(member => !member.Ignored)
        .ToDictionary(member => member.PropertyName ?? "", member => member.PropertyType ?? typeof(object));

    public static bool Takes(DataFile file) => file.Name == TuningFileName || RowType(file.Name) is not null;

    public static JObject Join(IReadOnlyList<DataFile> files)
    {
        var config = new JObject();
        foreach (var table in files.GroupBy(file => file.Name))
        {
            if (RowType(table.Key) is { } rowType)
            {
                config[table.Key] = TableFile.Join(table, rowType);
            }
        }

        foreach (var file in files.Where(file => file.Name == TuningFileName))
        {
            foreach (var value in Tuning(file))
            {
                if (!config.TryAdd(value.Name, value.Value))
                {
                    throw new ContentException(file.Path, $"{value.Name} is given in another file too");
                }
            }
        }

        // A table without rows needs no file, but the client expects every one of them.
        foreach (var name in Members.Keys.Where(name => !config.ContainsKey(name)))
        {
            config[name] = RowType(name) is null
                ? throw new ContentException($"{TuningFileName}.json", $"{name} is missing")
                : new JObject();
        }

        return config;
    }

    /// <summary>The file to blame for a fault: the one that holds the row, or else every file of the table.</summary>
    public static string PathOf(IEnumerable<DataFile> files, ConfigException fault)
    {
        var table = files.Where(file => file.Name == fault.Table).ToList();
        var holders = RowType(fault.Table) is { } rowType
            ? table.FindAll(file => fault.Row is { } row && TableFile.Read(file, rowType).ContainsKey(row))
            : [];
        return table is [] ? $"{fault.Table}.json" : string.Join(", ", (holders is [_] ? holders : table).Select(file => file.Path));
    }

    /// <summary>Finds out which row cannot be read, after reading all at once, which is much quicker, has failed.</summary>
    public static void CheckRows(IEnumerable<DataFile> files)
    {
        foreach (var file in files)
        {
            if (RowType(file.Name) is { } rowType)
            {
                TableFile.CheckRows(file, rowType);
            }
        }
    }

    private static List<JProperty> Tuning(DataFile file)
    {
        var values = file.Reading("the values", () => DataFile.Read<JObject>(file.Json)).Properties().ToList();
        foreach (var value in values)
        {
            var type = Members.GetValueOrDefault(value.Name) ?? throw new ContentException(file.Path, $"{value.Name} is no tuning value");
            file.Reading(value.Name, () => DataFile.Read(value.Value, type));
        }

        return values;
    }

    private static Type? RowType(string name) => Members.GetValueOrDefault(name)?.GenericTypeArguments is [_, var row] ? row : null;
}
