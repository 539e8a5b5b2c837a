using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Server.Content;

namespace Fernhollow.Game.Tests.Content;

/// <summary>The content whose names one feature forms from the rows of its data and the members of its enumerations.</summary>
/// <remarks>Every subclass is found by itself.</remarks>
internal abstract class DataNeeds
{
    protected const string Elements = "MainElementsAtlas";

    protected GameData Data { get; private set; } = null!;

    protected FernConfigData Config => Data.Config;

    protected virtual IEnumerable<string> Texts => [];

    protected virtual IEnumerable<string> Sprites => [];

    protected virtual IEnumerable<Need> Figures => [];

    protected virtual IEnumerable<string> Sounds => [];

    /// <summary>What all features ask for.</summary>
    public static IEnumerable<Need> Of(GameData data) => Discovery.All<DataNeeds>().SelectMany(feature => feature.For(data));

    protected static IEnumerable<Need> FigureOf(string rig, string skin, params string[] animations) =>
        [new(ContentKind.Skin, $"{rig}/{skin}"), .. Need.All(ContentKind.Animation, animations.Select(name => $"{rig}/{name}"))];

    private IEnumerable<Need> For(GameData data)
    {
        Data = data;
        return
        [
            .. Need.All(ContentKind.Text, Texts),
            .. Need.All(ContentKind.Sprite, Sprites),
            .. Figures,
            .. Need.All(ContentKind.Sound, Sounds),
        ];
    }
}
