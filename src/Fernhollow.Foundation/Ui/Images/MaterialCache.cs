namespace Fernhollow.Foundation.Ui.Images;

/// <summary>How an <see cref="AdvancedImage"/> recolours its sprite.</summary>
public enum RenderMode
{
    Default,

    /// <summary>Keeps only light and shade.</summary>
    Recolor,

    /// <summary>Keeps saturation too, so that whites and greys stay.</summary>
    HueRecolor,

    /// <summary>Colours only what is grey.</summary>
    GrayscaleRecolor,

    /// <summary>Keeps only the outline.</summary>
    FlatRecolor,

    /// <summary>Colours only what is near a chosen colour.</summary>
    TintReplace,
}

/// <summary>What tells one recolouring material from another.</summary>
public readonly record struct MaterialProperties(RenderMode RenderMode, int Channels, bool ColorCorrection)
{
    public override string ToString() => $"{RenderMode} X{Channels}{(ColorCorrection ? " CC" : "")}";
}

/// <summary>The recolouring materials, each made on first use and shared from then on.</summary>
public static class MaterialCache
{
    private static readonly Dictionary<MaterialProperties, Material> s_materials = [];

    public static Material? GetMaterial(MaterialProperties properties) =>
        properties.RenderMode == RenderMode.Default ? null
        : s_materials.TryGetValue(properties, out var known) ? known
        : s_materials[properties] = Create(properties);

    private static Material Create(MaterialProperties properties)
    {
        var replacesTint = properties.RenderMode == RenderMode.TintReplace;
        List<string> keywords = replacesTint ? [] : [ModeKeyword(properties.RenderMode), DepthKeyword(properties.Channels)];
        if (properties.ColorCorrection)
        {
            keywords.Add(RecolorShaders.ColorCorrection);
        }

        Log.Info($"keywords set: {string.Join(", ", keywords)}");
        return new Material(replacesTint ? RecolorShaders.Tint : RecolorShaders.Multi, keywords) { Name = properties.ToString() };
    }

    private static string ModeKeyword(RenderMode renderMode) =>
        RecolorShaders.BlendModes.ElementAtOrDefault(renderMode - RenderMode.Recolor)
        ?? throw new ArgumentOutOfRangeException(nameof(renderMode), renderMode, null);

    private static string DepthKeyword(int channels) =>
        RecolorShaders.Depths.ElementAtOrDefault(channels - 1) ?? throw new ArgumentOutOfRangeException(nameof(channels), channels, null);
}
