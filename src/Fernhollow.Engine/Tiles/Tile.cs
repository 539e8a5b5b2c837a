using Fernhollow.Engine.Drawing.Frames;

namespace Fernhollow.Engine.Tiles;

/// <summary>What a tile shows on one cell.</summary>
/// <param name="QuarterTurns">Clockwise, for a tile that lies flat.</param>
public readonly record struct TileData(Sprite? Sprite, int QuarterTurns = 0);

/// <summary>What can be set on the cells of a <see cref="TileLayer"/>.</summary>
public abstract class Tile
{
    /// <summary>Whether its art is drawn as seen from above and laid onto the ground. Otherwise it stands on the cell's middle.</summary>
    public bool LiesFlat { get; init; }

    /// <summary>It may depend on the eight cells around, and on nothing else that changes.</summary>
    public abstract TileData GetTileData(GridPoint cell, TileLayer layer);
}

/// <summary>A tile that shows one of its sprites: always the same one on the same cell. A null among them leaves cells bare.</summary>
public sealed class PlainTile(params IReadOnlyList<Sprite?> sprites) : Tile
{
    public override TileData GetTileData(GridPoint cell, TileLayer layer) =>
        new(sprites[(int)(new Digest().With((uint)cell.X, (uint)cell.Y).With(0).Value % (uint)sprites.Count)]);
}

/// <summary>A tile that shows its sprites one after another.</summary>
public sealed class AnimatedTile(params IReadOnlyList<Sprite> frames) : Tile
{
    public const float FramesPerSecond = 6;

    public override TileData GetTileData(GridPoint cell, TileLayer layer) => new(frames[layer.AnimationFrame % frames.Count]);
}
