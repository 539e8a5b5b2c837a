namespace Fernhollow.Foundation.Files.Caching.Serializers;

/// <summary>Turns the values of a cache into bytes and back.</summary>
public interface ISerializer<T>
{
    void Serialize(Stream source, T value);

    T Deserialize(Stream source);
}

/// <summary>Turns values of any type into bytes and back.</summary>
public interface ISerializer
{
    void Serialize<T>(Stream source, T value);

    T Deserialize<T>(Stream source);
}
