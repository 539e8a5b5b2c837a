using System.Collections.Concurrent;
using Fernhollow.Engine.Assets.Svg;

namespace Fernhollow.Engine.Assets;

/// <summary>The sprites of one content folder, by file name.</summary>
public sealed class Atlas
{
    private static readonly ConcurrentDictionary<string, Atlas?> s_byFolder = [];

    private readonly Dictionary<string, SvgSprite> _sprites;

    private Atlas(string folder)
    {
        Name = Path.GetFileName(folder);
        _sprites = Directory.EnumerateFiles(folder, "*.svg").Order(StringComparer.Ordinal)
            .Select(path => new SvgSprite(path))
            .Where(sprite => !sprite.Name.StartsWith('_'))
            .ToDictionary(sprite => sprite.Name);
    }

    public string Name { get; }

    public IEnumerable<Sprite> Sprites => _sprites.Values;

    /// <summary>The same atlas for the same folder every time; null if there is no such folder.</summary>
    public static Atlas? FromFolder(string folder) =>
        s_byFolder.GetOrAdd(folder, static path => Directory.Exists(path) ? new Atlas(path) : null);

    public Sprite? Find(string? name) => name is null ? null : _sprites.GetValueOrDefault(name);

    /// <summary>Reads every sprite off the main thread.</summary>
    public Task PrepareAsync() => Task.Run(() =>
    {
        foreach (var sprite in _sprites.Values)
        {
            Log.Guard(sprite, static sprite => sprite.Prepare());
        }
    });
}
