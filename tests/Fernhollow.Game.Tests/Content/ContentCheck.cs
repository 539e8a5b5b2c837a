using Fernhollow.Engine.Audio;
using Fernhollow.Server.Content;
using Fernhollow.Server.Translations;

namespace Fernhollow.Game.Tests.Content;

/// <summary>Holds a content folder against everything that its data and the code ask for.</summary>
internal static class ContentCheck
{
    // What the code can ask for only once the data has rows of a feature that is not open yet. The feature brings it.
    private static readonly Need[] OfLaterFeatures =
    [
    ];

    /// <returns>One line for each fault.</returns>
    public static List<string> Faults(string folder, CodeNeeds code)
    {
        try
        {
            Need[] needs = [.. code.Needs.Concat(new DataNeeds(GameData.Load(folder)).All).Distinct()];
            var held = Holdings(folder);
            var missing = needs.Except(OfLaterFeatures).Where(need => !held[need.Kind].Any(need.IsMetBy));
            var keys = needs.Where(need => need.Kind == ContentKind.Text && need.Name.Trim('*', '_') != "").ToList();
            var unused = held[ContentKind.Text].Where(key => !code.Literals.Contains(key) && !keys.Any(need => need.IsMetBy(key)));
            return [.. missing.Select(need => $"{need} is missing").Order(), .. unused.Select(key => $"Text {key} is never used")];
        }
        catch (Exception fault) when (fault is ContentException or InvalidDataException)
        {
            // Dangling ids, gaps and repeated keys are what the server itself refuses to start with.
            return [fault.Message];
        }
    }

    private static Dictionary<ContentKind, string[]> Holdings(string folder)
    {
        using var host = new TestHost(options => options with { ContentFolder = folder });
        var rigs = Rig.Names.Select(Rig.Get).OfType<Rig>().ToList();
        var atlases = Art.AtlasNames.Select(Art.FindAtlas).OfType<Atlas>();
        return new()
        {
            [ContentKind.Text] = [.. TextSheet.Load(folder, "en").Texts.Where(text => text.Value != "").Select(text => text.Key)],
            [ContentKind.Sprite] = [.. atlases.SelectMany(atlas => atlas.Sprites.Select(sprite => $"{atlas.Name}/{sprite.Name}"))],
            [ContentKind.Skin] = [.. rigs.SelectMany(rig => rig.Skins.Keys.Select(skin => $"{rig.Name}/{skin}"))],
            [ContentKind.Animation] = [.. rigs.SelectMany(rig => rig.Animations.Keys.Select(animation => $"{rig.Name}/{animation}"))],
            [ContentKind.Sound] = [.. SoundBank.Current.Clips.Select(clip => clip.Name)],
        };
    }
}
