namespace Fernhollow.Foundation.Files.Caching.Serializers;

/// <summary>Stores a texture as a PNG image; bytes that are no image give a small blank one.</summary>
public sealed class Texture2DSerializer : ISerializer<Texture>
{
    public void Serialize(Stream source, Texture value) => source.Write(value.EncodePng());

    public Texture Deserialize(Stream source)
    {
        using var bytes = new MemoryStream();
        source.CopyTo(bytes);
        return Texture.Decode(bytes.ToArray()) ?? new Texture(2, 2);
    }
}
