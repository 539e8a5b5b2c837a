using System.Collections.Concurrent;
using System.Text.Json;
using System.Text.Json.Serialization;
using Fernhollow.Engine.Audio.Synthesis;

namespace Fernhollow.Engine.Audio;

/// <summary>The sounds in "content/sound"; the README there gives the format.</summary>
public sealed class SoundBank
{
    private const string InstrumentsFile = "instruments.json";

    private static readonly ConcurrentDictionary<string, Lazy<SoundBank>> s_byFolder = [];
    private static readonly JsonSerializerOptions s_options =
        new(JsonSerializerDefaults.Web) { UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow };

    private readonly Dictionary<string, AudioClip[]> _takes;

    private SoundBank(string folder)
    {
        var instruments = Read<Instrument>(Path.Combine(folder, InstrumentsFile));
        var recipes = Directory.EnumerateFiles(folder, "*.json").Where(path => Path.GetFileName(path) != InstrumentsFile)
            .Order(StringComparer.Ordinal).SelectMany(Read<Recipe>).ToDictionary();
        _takes = recipes.Select(entry => new AudioClip(entry.Key, new Score(Resolve(entry.Value), instruments)))
            .GroupBy(clip => clip.Name.Split('#')[0])
            .ToDictionary(takes => takes.Key, takes => takes.ToArray());

        Recipe Resolve(Recipe recipe) => recipe.Like is { } model ? recipe.Over(Resolve(recipes[model])) : recipe;
    }

    public static SoundBank Current => Of(Application.ContentFolder);

    public IEnumerable<AudioClip> Clips => _takes.Values.SelectMany(takes => takes);

    /// <summary>Reads a bank in the background, before the first sound is asked for.</summary>
    public static Task ReadAsync(string contentFolder) => Task.Run(() => Of(contentFolder));

    /// <summary>Synthesises the short sounds in the background, so that the first of each is heard.</summary>
    public Task PrepareEffectsAsync() => Task.Run(async () =>
    {
        foreach (var clip in Clips.Where(clip => !clip.IsLong))
        {
            await clip.PrepareAsync();
        }
    });

    /// <summary>The takes of a sound; none if the bank lacks it.</summary>
    public IReadOnlyList<AudioClip> Takes(string name) => _takes.GetValueOrDefault(name, []);

    private static SoundBank Of(string contentFolder) =>
        s_byFolder.GetOrAdd(Path.Combine(contentFolder, "sound"), static folder => new Lazy<SoundBank>(() => new SoundBank(folder))).Value;

    private static Dictionary<string, T> Read<T>(string path) =>
        JsonSerializer.Deserialize<Dictionary<string, T>>(File.ReadAllText(path), s_options)
            ?? throw new InvalidDataException($"{path} is empty.");
}
