/*
 * Loads figures from JSON and turns their names into indices, so that a figure can be posed and
 * drawn from plain arrays. Find looks in a cache by path and on a miss has RigFile.Read parse the
 * file and merge it over the one its Like names. The constructor then flips y to point up,
 * resolves bones and slots, and builds each animation after its own Like is resolved. A missing
 * file gives null, while a malformed one throws.
 */
using System.Collections.Concurrent;
using System.Text.Json;

namespace Fernhollow.Engine.Figures;

/// <summary>A figure's bones, slots, skins and animations, from "content/figures/name.json". The README there gives the format.</summary>
public sealed class Rig
{
    public const string DefaultSkin = "default";

    /// <summary>
    /// Nothing is ever removed, and null is kept for a missing file, so a file added or edited
    /// after its first lookup is not seen by this process.
    /// </summary>
    private static readonly ConcurrentDictionary<string, Rig?> s_byPath = [];

    private Rig(string name, RigFile file)
    {
        Name = name;
        // The file gives the top edge with y down, so the lower edge becomes the minimum: y -180
        // with height 200 gives a box from -20 to 180.
        Bounds = file.Bounds is [var x, var y, var width, var height]
            ? new Rect(new Vector2(x, -y - height), new Vector2(width, height))
            : throw new InvalidDataException($"The figure \"{name}\" has no bounds.");
        var boneNames = file.Bones.Keys.ToList();
        // A parent is sought only among the bones listed before, because Figure.PlaceBones goes
        // through them once and reads the parent's matrix already placed. A bone without a parent
        // gets -1.
        Bones = [.. file.Bones.Select((bone, index) => new Bone(
            bone.Value.Parent is { } parent ? IndexOf(boneNames[..index], parent) : -1,
            new Vector2(bone.Value.At[0], -bone.Value.At[1])))];
        // File order is kept, as figures draw slots in this order and later ones cover earlier
        // ones.
        Slots = [.. file.Slots.Select(slot => new Slot(slot.Key, IndexOf(boneNames, slot.Value)))];
        Skins = file.Skins;
        var slotNames = file.Slots.Keys.ToList();
        Animations = file.Animations.ToDictionary(
            entry => entry.Key,
            entry => new FigureAnimation(
                entry.Key, Resolve(file, entry.Value), bone => IndexOf(boneNames, bone), slot => IndexOf(slotNames, slot)));
    }

    public static IEnumerable<string> Names =>
        Directory.EnumerateFiles(Folder, "*.json").Select(path => Path.GetFileNameWithoutExtension(path)).Order();

    public string Name { get; }

    /// <summary>The box around the figure at rest, about the point it stands on.</summary>
    public Rect Bounds { get; }

    /// <summary>The address of each skin's drawing.</summary>
    public IReadOnlyDictionary<string, string> Skins { get; }

    public IReadOnlyDictionary<string, FigureAnimation> Animations { get; }

    internal Bone[] Bones { get; }

    internal Slot[] Slots { get; }

    private static string Folder => Path.Combine(Application.ContentFolder, "figures");

    public static Rig? Find(string name) => name.AsSpan().ContainsAny('/', '\\', '.') ? null : s_byPath.GetOrAdd(
        Path.Combine(Folder, name + ".json"),
        static (path, name) => File.Exists(path) ? new Rig(name, RigFile.Read(path)) : null,
        name);

    /// <summary>A missing rig is reported and gives null, which shows as nothing.</summary>
    public static Rig? Get(string name)
    {
        var rig = Find(name);
        if (rig is null)
        {
            Art.ReportMissing($"figure {name}");
        }

        return rig;
    }

    /// <summary>
    /// Looks in the merged file, so an animation can build on one that came from the model file. A
    /// chain of Likes is resolved from its far end.
    /// </summary>
    private static AnimationFile Resolve(RigFile file, AnimationFile animation) =>
        animation.Like is { } other ? animation.Over(Resolve(file, file.Animations[other])) : animation;

    private int IndexOf(List<string> names, string name) =>
        names.IndexOf(name) is >= 0 and var index
            ? index
            : throw new InvalidDataException($"The figure \"{Name}\" uses \"{name}\" before it has it.");
}

internal readonly record struct Bone(int Parent, Vector2 Joint);

internal readonly record struct Slot(string Name, int Bone);

internal sealed record RigFile
{
    /// <summary>
    /// A misspelt property in a file throws instead of being ignored.
    /// </summary>
    private static readonly JsonSerializerOptions s_options = new(JsonSerializerDefaults.Web)
    {
        UnmappedMemberHandling = System.Text.Json.Serialization.JsonUnmappedMemberHandling.Disallow,
    };

    public string? Like { get; init; }

    public float[]? Bounds { get; init; }

    public OrderedDictionary<string, BoneFile> Bones { get; init; } = [];

    public OrderedDictionary<string, string> Slots { get; init; } = [];

    public OrderedDictionary<string, string> Skins { get; init; } = [];

    public OrderedDictionary<string, AnimationFile> Animations { get; init; } = [];

    public static RigFile Read(string path)
    {
        var file = JsonSerializer.Deserialize<RigFile>(File.ReadAllText(path), s_options)
            ?? throw new InvalidDataException($"{path} is empty.");
        if (file.Like is null)
        {
            return file;
        }

        var model = Read(Path.Combine(Path.GetDirectoryName(path)!, file.Like + ".json"));
        // Bones, slots and animations are merged by key, but skins are taken whole from one file:
        // a single own skin drops all of the model's.
        return new RigFile
        {
            Bounds = file.Bounds ?? model.Bounds,
            Bones = Merge(model.Bones, file.Bones),
            Slots = Merge(model.Slots, file.Slots),
            Skins = file.Skins.Count > 0 ? file.Skins : model.Skins,
            Animations = Merge(model.Animations, file.Animations),
        };
    }

    /// <summary>
    /// Works on a copy. A key the model has keeps its position and only changes value, which
    /// preserves bone and slot order; new keys go to the end. Model a, b with own b, c gives a, b,
    /// c.
    /// </summary>
    public static OrderedDictionary<string, T> Merge<T>(OrderedDictionary<string, T> model, OrderedDictionary<string, T> own)
    {
        var merged = new OrderedDictionary<string, T>(model);
        foreach (var (key, value) in own)
        {
            merged[key] = value;
        }

        return merged;
    }
}

internal sealed record BoneFile(float[] At, string? Parent = null);

internal sealed record AnimationFile
{
    public string? Like { get; init; }

    /// <summary>
    /// Stays null when absent so that Over can tell it from a set length; FigureAnimation falls
    /// back to 1 second.
    /// </summary>
    public float? Length { get; init; }

    /// <summary>"bone.channel" to values spread evenly over the length.</summary>
    public OrderedDictionary<string, float[]> Move { get; init; } = [];

    /// <summary>Slot to the keys it shows, each from a share of the length on.</summary>
    public OrderedDictionary<string, OrderedDictionary<float, string?>> Show { get; init; } = [];

    /// <summary>
    /// Replaces whole tracks: an own track for a slot drops all the model's steps for it.
    /// </summary>
    public AnimationFile Over(AnimationFile model) =>
        new() { Length = Length ?? model.Length, Move = RigFile.Merge(model.Move, Move), Show = RigFile.Merge(model.Show, Show) };
}
