using Fernhollow.Model.Core;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Game.Core.Backend.Json;

/// <summary>Reads a map keyed by an enumeration, dropping the keys that it does not have instead of failing the whole blob.</summary>
public class EnumDictionaryConverter<TEnum, TValue> : JsonConverter
    where TEnum : struct, Enum
{
    public override bool CanConvert(Type objectType) => objectType == typeof(Dictionary<TEnum, TValue>);

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
        serializer.Serialize(
            writer, (value as Dictionary<TEnum, TValue>)?.ToDictionary(entry => entry.Key.ToString(), entry => entry.Value));

    public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
    {
        var map = new Dictionary<TEnum, TValue?>();
        foreach (var (name, value) in serializer.Deserialize<JObject>(reader) ?? [])
        {
            if (Enum.TryParse<TEnum>(name, out var key) && value is not null)
            {
                map[key] = value.ToObject<TValue>(serializer);
            }
            else
            {
                OnUnknownKey(name);
            }
        }

        return map;
    }

    protected virtual void OnUnknownKey(string name) => Log.Warning($"Couldnt convert: {name}");
}

/// <summary>Reads the unlock times of features, passing over those that this version does not know.</summary>
public sealed class UnknownEnumConverter : EnumDictionaryConverter<FeatureType, DateTime>
{
    protected override void OnUnknownKey(string name) { }
}
