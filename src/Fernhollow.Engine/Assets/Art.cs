namespace Fernhollow.Engine.Assets;

/// <summary>The pictures in "content/art". An address is the atlas's folder and the file's name: "Kit/close".</summary>
public static class Art
{
    /// <summary>Raised with the address of a sprite, figure, animation or sound that was wanted and does not exist.</summary>
    public static event Action<string>? Missing;

    private static string Folder => Path.Combine(Application.ContentFolder, "art");

    public static IEnumerable<string> AtlasNames => Directory.EnumerateDirectories(Folder).Select(path => Path.GetFileName(path)).Order();

    public static Atlas? FindAtlas(string name) =>
        name.AsSpan().ContainsAny('/', '\\', '.') ? null : Atlas.FromFolder(Path.Combine(Folder, name));

    /// <summary>The sprite at an address, or null without complaint.</summary>
    public static Sprite? Find(string address) => address.Split('/') is [var atlas, var name] ? FindAtlas(atlas)?.Find(name) : null;

    /// <summary>The sprite at an address. A missing one is reported and gives null, which shows as nothing.</summary>
    public static Sprite? Get(string address)
    {
        var sprite = Find(address);
        if (sprite is null)
        {
            ReportMissing(address);
        }

        return sprite;
    }

    public static void ReportMissing(string address)
    {
        Log.Warning($"Missing content: {address}");
        Missing?.Invoke(address);
    }
}
