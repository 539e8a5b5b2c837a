/*
 * Turns request text into typed objects in two steps: Parse makes a JSON token, and Bind makes the
 * object from it. Both run through OrRefuse, which turns malformed, mismatched or null results
 * into one kind of refusal. Bind uses a shared serializer, whose NoStrayNulls contracts demand
 * certain properties and check filled collections for nulls.
 */
using System.Collections;
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Fernhollow.Server.Hosting;

/// <summary>Reads JSON from outside, so that a handler never meets a null that its request record does not declare.</summary>
internal static class RequestJson
{
    private const int MaxDepth = 32;

    private static readonly JsonSerializer Serializer = CreateSerializer();

    public static T Parse<T>(string text)
        where T : JToken => OrRefuse(() =>
    {
        // Text that looks like a date stays a string, where Json.NET's default would convert it
        // and lose the exact wording. Nesting deeper than MaxDepth throws, and so ends in a
        // refusal.
        using var reader = new JsonAlone(text) { DateParseHandling = DateParseHandling.None, MaxDepth = MaxDepth };
        var token = JToken.Load(reader, new JsonLoadSettings { LineInfoHandling = LineInfoHandling.Ignore });
        // Anything but whitespace after the first value is refused, as Read then returns true or
        // throws. A token of another kind than T, such as an array for a JObject, becomes null and
        // is refused too.
        return reader.Read() ? null : token as T;
    });

    public static T Bind<T>(JToken json) => OrRefuse(() => json.ToObject<T>(Serializer));

    /// <summary>The record, or null if the JSON is not one.</summary>
    public static T? TryBind<T>(JToken json)
        where T : class
    {
        try
        {
            return Bind<T>(json);
        }
        catch (Refusal)
        {
            return null;
        }
    }

    /// <summary>
    /// The text "null" passes Parse as a token, but Bind reads it as a null object, which is
    /// refused here. A Refusal thrown inside the delegate is not among the caught types and passes
    /// through unchanged.
    /// </summary>
    private static T OrRefuse<T>(Func<T?> read)
    {
        try
        {
            return read() ?? throw new Refusal(Errors.InvalidRequest);
        }
        catch (Exception error)
            when (error is JsonException or FormatException or OverflowException or InvalidCastException or ArgumentException)
        {
            throw new Refusal(Errors.InvalidRequest);
        }
    }

    private static JsonSerializer CreateSerializer()
    {
        var settings = Wire.CreateSettings(NullValueHandling.Ignore);
        settings.ContractResolver = new NoStrayNulls();
        return JsonSerializer.Create(settings);
    }

    /// <summary>Refuses "undefined" and constructors, which would be stored as they stand, and are no JSON.</summary>
    private sealed class JsonAlone(string text) : JsonTextReader(new StringReader(text))
    {
        public override bool Read()
        {
            var hasRead = base.Read();
            Refuse.If(TokenType is JsonToken.Undefined or JsonToken.StartConstructor, Errors.InvalidRequest);
            return hasRead;
        }
    }

    private sealed class NoStrayNulls : RecordContracts
    {
        protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization serialization)
        {
            var property = base.CreateProperty(member, serialization);
            // A string property that is also a constructor parameter must be present and not null;
            // one declared string?, or of a value type, keeps the base contract's rule. Names are
            // compared exactly, which suits positional records.
            if (member is PropertyInfo { PropertyType.IsValueType: false } info
                && new NullabilityInfoContext().Create(info).ReadState == NullabilityState.NotNull
                && IsConstructorParameter(info))
            {
                property.Required = Required.Always;
            }

            return property;
        }

        protected override JsonContract CreateContract(Type type)
        {
            var contract = base.CreateContract(type);
            if (contract is JsonArrayContract or JsonDictionaryContract)
            {
                contract.OnDeserializedCallbacks.Add((collection, _) =>
                {
                    // A dictionary is judged by its values, since its entries themselves are not
                    // null. The declared element type is not consulted, so ["a", null] is refused
                    // even for a list of string?.
                    var values = collection is IDictionary map ? map.Values : (IEnumerable)collection;
                    Refuse.If(values.Cast<object?>().Contains(null), Errors.InvalidRequest);
                });
            }

            return contract;
        }

        // Any other member keeps its initial value when it is missing.
        private static bool IsConstructorParameter(PropertyInfo property) =>
            property.DeclaringType is { } type
            && type.GetConstructors().SelectMany(constructor => constructor.GetParameters())
                .Any(parameter => parameter.Name == property.Name);
    }
}
