using System.Globalization;
using Newtonsoft.Json;

namespace Fernhollow.Game.Core.Backend.Json;

/// <summary>Writes fractional numbers as texts in the device's culture, and reads them back in single precision.</summary>
public sealed class JsonNumberToStringConverter : JsonConverter
{
    public override bool CanConvert(Type objectType) =>
        objectType == typeof(double) || objectType == typeof(decimal) || objectType == typeof(float);

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
        writer.WriteValue(Convert.ToString(value, Application.Locale));

    public override object ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer) =>
        Convert.ChangeType(Convert.ToSingle(reader.Value, Application.Locale), objectType, CultureInfo.InvariantCulture);
}
