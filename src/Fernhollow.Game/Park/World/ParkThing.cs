using Fernhollow.Engine.Tiles;

namespace Fernhollow.Game.Park.World;

/// <summary>Something that stands on a park's cells and can be clicked. Its position is a point of the park.</summary>
public abstract class ParkThing : Node, IStandsOnGrid
{
    /// <summary>The scale at which pictures are probed; coarse, so that the gaps in a fence count as fence.</summary>
    private const float ProbeScale = 0.125f;

    /// <summary>What is fainter than this, such as a shadow, is not hit.</summary>
    private const float LeastAlpha = 0.3f;

    private static readonly Dictionary<Sprite, Texture> s_probes = [];

    public abstract GridRect Footprint { get; }

    /// <summary>Whether a point of the park lies on the thing's picture.</summary>
    public abstract bool IsDrawnAt(Vector2 point);

    /// <summary>A figure that stands on its parent's pivot, as large as its drawing.</summary>
    protected static Figure Rooted(Figure figure)
    {
        var bounds = figure.Rig?.Bounds ?? new Rect(default, Vector2.One);
        (figure.Size, figure.Pivot) = (bounds.Size, -bounds.Min / bounds.Size);
        return figure;
    }

    /// <summary>Whether a point of the park lies on a sprite that stands on this thing's pivot.</summary>
    protected bool Covers(Sprite? sprite, Vector2 point)
    {
        if (sprite is null || !SceneryPiece.At(sprite, Position).Area.Contains(point))
        {
            return false;
        }

        var probe = s_probes.GetValueOrDefault(sprite) ?? (s_probes[sprite] = sprite.ToTexture(ProbeScale));
        var place = (point - SceneryPiece.At(sprite, Position).Area.Min) * ProbeScale;
        return probe.GetPixel((int)place.X, (int)place.Y).A >= LeastAlpha;
    }

    protected void NoteMoved() => (Parent as DepthSortedLayer)?.Resort();
}
