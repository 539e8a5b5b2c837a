using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Model.Core.Config;

/// <summary>Reads the "config" member of the server's answer, skipping what it does not know or cannot convert.</summary>
public static class ConfigReader
{
    /// <summary>The tables that the indexes are built from. Any other table may be missing, and is then empty.</summary>
    private static readonly string[] IndexedTables =
    [
        "products", "productUnlocks", "eventCountPrices", "eventLevelPrices", "biomes", "events", "storage", "generalizedStorage",
        "donation", "donationLevels", "achievements", "buffAnimations", "parkDecoration", "parkPaths", "parkGrounds",
        "parkContestDecoration",
    ];

    /// <summary>Reads the base values or the whole configuration; the latter comes with its indexes built.</summary>
    /// <param name="config">The configuration object.</param>
    /// <param name="onSkipped">Told about each value that could not be converted.</param>
    /// <param name="unknownMembers">Whether a member that no record has counts as such a value.</param>
    /// <exception cref="ConfigException">The indexes cannot be built.</exception>
    public static T Read<T>(
        JObject config, Action<string> onSkipped, MissingMemberHandling unknownMembers = MissingMemberHandling.Ignore)
        where T : ConfigData, new()
    {
        var serializer = JsonSerializer.Create(new JsonSerializerSettings
        {
            ContractResolver = RecordContracts.Shared,
            MissingMemberHandling = unknownMembers,
            NullValueHandling = NullValueHandling.Ignore,
            DateTimeZoneHandling = DateTimeZoneHandling.Utc,
            Error = (_, error) =>
            {
                onSkipped(error.ErrorContext.Error.Message);
                error.ErrorContext.Handled = true;
            },
        });

        var data = config.ToObject<T>(serializer) ?? new T();
        if (data is FernConfigData whole)
        {
            RequireIndexedTables(config);
            whole.BuildIndexes();
        }

        return data;
    }

    private static void RequireIndexedTables(JObject config)
    {
        if (IndexedTables.FirstOrDefault(table => config.GetValue(table, StringComparison.OrdinalIgnoreCase) is not JObject) is { } missing)
        {
            throw new ConfigException(missing, null, "the table is missing");
        }
    }
}
