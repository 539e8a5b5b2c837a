using System.Text;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.Files.Caching.Serializers;

/// <summary>Stores a value as UTF-8 JSON that names its class wherever that differs from the declared type.</summary>
public sealed class ObjectJsonSerializer<T>(JsonSerializer serializer) : ISerializer<T>
{
    private const int BufferSize = 2048;

    private readonly JsonSerializer _serializer = serializer ?? throw new ArgumentNullException(nameof(serializer));

    public ObjectJsonSerializer()
        : this(CacheTypeBinder.Settings)
    {
    }

    public ObjectJsonSerializer(JsonSerializerSettings settings)
        : this(JsonSerializer.CreateDefault(settings))
    {
    }

    /// <summary>Writes the value and leaves the stream open.</summary>
    public void Serialize(Stream source, T value)
    {
        using var writer = new StreamWriter(source, Encoding.UTF8, BufferSize, leaveOpen: true);
        _serializer.Serialize(writer, value, typeof(T));
    }

    /// <summary>Reads one value and closes the stream.</summary>
    public T Deserialize(Stream source)
    {
        using var reader = new JsonTextReader(new StreamReader(source));
        if (!reader.Read())
        {
            // What an interrupted write leaves must not pass for a stored null.
            throw new JsonSerializationException("The stream holds no value.");
        }

        // Null comes back only where null was stored.
        return _serializer.Deserialize<T>(reader)!;
    }
}
