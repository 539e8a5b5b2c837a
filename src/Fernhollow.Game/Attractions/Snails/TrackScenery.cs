using Fernhollow.Model.Attractions.Config;

namespace Fernhollow.Game.Attractions.Snails;

/// <summary>A race track's landscape in layers, of which the nearer ones pass faster. It is scaled to its node's height.</summary>
public sealed class TrackScenery : Node
{
    /// <summary>The height for which the layers are drawn, each with its point (0, 0) on the lower edge.</summary>
    private const float DrawnHeight = 430;

    /// <summary>How far a copy of a layer reaches under the next, so that no seam shows.</summary>
    private const float Overlap = 4;

    private const int StartOffsets = 1000;

    /// <summary>From the sky to the grass in front, as shares of the ground's speed.</summary>
    private static readonly float[] s_speeds = [0.04f, 0.15f, 0.45f, 1, 1.3f];

    private readonly (Sprite? Sprite, float Start)[] _layers = new (Sprite?, float)[LayerCount];

    public static int LayerCount => s_speeds.Length;

    /// <summary>How far the ground has passed.</summary>
    public float Travelled { get; set => Change(ref field, value); }

    /// <param name="seed">Decides which stretch of each layer shows first.</param>
    public void SetLayerSprites(DataRaceTracks track, uint seed = 1)
    {
        var (biome, generator) = (ConfigManager.Config.Biomes[track.Biome].Name, new RaceGenerator(seed));
        for (var i = 0; i < _layers.Length; i++)
        {
            _layers[i] = (Art.Get($"SnailRaceBackgrounds/{biome}_Layer{i + 1}"), generator.Below(StartOffsets));
        }

        Travelled = 0;
        Redraw();
    }

    protected override void Draw(Painter painter)
    {
        using var clip = painter.Clip(Rect);
        for (var i = 0; i < _layers.Length; i++)
        {
            if (_layers[i] is ({ } sprite, var start))
            {
                DrawLayer(painter, sprite, start + (Travelled * s_speeds[i]));
            }
        }
    }

    // Plain copies side by side cost a fraction of what tiling with a shader does.
    private void DrawLayer(Painter painter, Sprite sprite, float passed)
    {
        var size = sprite.Size * Height / DrawnHeight;
        var step = size.X - Overlap;
        for (var x = Rect.Min.X - (passed % step); x < Rect.Max.X && step > 0; x += step)
        {
            painter.DrawSprite(sprite, new Rect(new Vector2(x, Rect.Min.Y - (sprite.Pivot.Y * size.Y)), size));
        }
    }
}
