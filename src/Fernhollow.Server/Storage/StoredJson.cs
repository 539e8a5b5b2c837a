using System.Runtime.CompilerServices;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Fernhollow.Server.Storage;

/// <summary>Reads and writes stored documents, which another build may have written.</summary>
internal static class StoredJson
{
    private static readonly RecordContracts s_contracts = new KeepingUnknownMembers();
    private static readonly JsonSerializerSettings s_reading = Settings(NullValueHandling.Ignore);
    private static readonly JsonSerializerSettings s_writing = Settings(NullValueHandling.Include);

    /// <inheritdoc cref="RecordContracts.Learn"/>
    public static void Learn(params IEnumerable<Type> documents) => s_contracts.Learn(documents);

    public static string Write(object document) => JsonConvert.SerializeObject(document, s_writing);

    /// <summary>Whether a document still reads as it was written.</summary>
    public static bool IsWhole(string json)
    {
        try
        {
            return Parse(json).ToString(Formatting.None) == json;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    /// <summary>Reads a document as plain JSON, with all that was ever stored in one.</summary>
    /// <exception cref="JsonException">The text is no JSON object at all.</exception>
    public static JObject Parse(string json)
    {
        // Loaded token by token, since a whole object's reader turns "new Date(…)" into a date, and fails if there is none.
        using var reader = new JsonTextReader(new StringReader(json)) { DateParseHandling = DateParseHandling.None };
        var document = JObject.Load(reader);

        // This fails if anything follows.
        reader.Read();
        return document;
    }

    /// <summary>Reads a document over its starting values, which stay wherever a member is missing or cannot be read.</summary>
    /// <param name="skipped">Is told of each member or entry that cannot be read.</param>
    /// <exception cref="JsonException">The text is no JSON object at all.</exception>
    public static T Read<T>(string json, Func<T> start, Action<string> skipped)
        where T : class
    {
        var document = start();
        try
        {
            JsonConvert.PopulateObject(json, document, s_reading);
        }
        catch (JsonException)
        {
            // Parsed as a whole first: a damaged text must not pass for a document with few members, and be saved as one.
            using var reader = Parse(json).CreateReader();
            var lenient = JsonSerializer.Create(s_reading);
            lenient.Error += (_, error) =>
            {
                error.ErrorContext.Handled = true;
                skipped(error.ErrorContext.Path);
            };
            lenient.Populate(reader, document = start());
        }

        return document;
    }

    private static JsonSerializerSettings Settings(NullValueHandling nulls)
    {
        var settings = Wire.CreateSettings(nulls);
        settings.ContractResolver = s_contracts;
        return settings;
    }

    /// <summary>Carries the members that a class lacks along with its object, and writes them back.</summary>
    private sealed class KeepingUnknownMembers : RecordContracts
    {
        private readonly ConditionalWeakTable<object, Dictionary<object, object>> _unknown = [];

        protected override JsonObjectContract CreateObjectContract(Type objectType)
        {
            var contract = base.CreateObjectContract(objectType);
            contract.ExtensionDataValueType = typeof(JToken);
            contract.ExtensionDataGetter = owner => _unknown.TryGetValue(owner, out var members) ? members : null;
            contract.ExtensionDataSetter = (owner, name, value) =>
            {
                // Members that are written but cannot be set come here too.
                if (contract.Properties.GetClosestMatchProperty(name) is null)
                {
                    _unknown.GetOrCreateValue(owner)[name] = value ?? JValue.CreateNull();
                }
            };
            return contract;
        }
    }
}
