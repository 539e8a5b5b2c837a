using Fernhollow.Foundation.Ui.Images;
using Fernhollow.Model.Attractions.Config;

namespace Fernhollow.Game.Attractions.Snails;

/// <summary>A race track's landscape in layers, of which the nearer ones pass faster. It is scaled to its node's height.</summary>
public sealed class TrackScenery : Node
{
    /// <summary>The height for which the layers are drawn, each with its point (0, 0) on the lower edge.</summary>
    private const float DrawnHeight = 430;

    private const int StartOffsets = 1000;

    /// <summary>From the sky to the grass in front, as shares of the ground's speed.</summary>
    private static readonly float[] s_speeds = [0.04f, 0.15f, 0.45f, 1, 1.3f];

    private readonly UVImage[] _layers = [.. s_speeds.Select(_ => new UVImage { PreserveAspect = true })];

    public TrackScenery()
    {
        ClipsChildren = true;
        this.With(_layers);
    }

    public static int LayerCount => s_speeds.Length;

    /// <summary>How far the ground has passed.</summary>
    public float Travelled
    {
        get;
        set
        {
            field = value;
            for (var i = 0; i < _layers.Length; i++)
            {
                _layers[i].MoveOffsetX = value * s_speeds[i];
            }
        }
    }

    /// <param name="seed">Decides which stretch of each layer shows first.</param>
    public void SetLayerSprites(DataRaceTracks track, uint seed = 1)
    {
        var biome = ConfigManager.Config.Biomes[track.Biome].Name;
        var generator = new RaceGenerator(seed);
        foreach (var (i, layer) in _layers.Index())
        {
            (layer.Sprite, layer.OffsetX) = (Art.Get($"SnailRaceBackgrounds/{biome}_Layer{i + 1}"), generator.Below(StartOffsets));
        }

        Travelled = 0;
        PlaceLayers();
    }

    protected override void OnSizeChanged() => PlaceLayers();

    private void PlaceLayers()
    {
        foreach (var layer in _layers)
        {
            if (layer.Sprite is { } sprite)
            {
                // At least one copy wide, or it would shrink to fit.
                var copy = sprite.Size * Height / DrawnHeight;
                layer.Sized(Math.Max(Width, copy.X), copy.Y).At(Anchor.BottomLeft, y: -sprite.Pivot.Y * copy.Y);
            }
        }
    }
}
