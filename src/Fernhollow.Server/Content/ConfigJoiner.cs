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

    public static JObject Join(IEnumerable<DataFile> files)
    {
        var config = new JObject();
        foreach (var file in files.Where(Takes))
        {
            var members = RowType(file.Name) is { } rowType ? [new JProperty(file.Name, TableFile.Read(file, rowType))] : Tuning(file);
            foreach (var member in members)
            {
                if (!config.TryAdd(member.Name, member.Value))
                {
                    throw new ContentException(file.Path, $"{member.Name} is given in another file too");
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
