using SkiaSharp;

namespace Fernhollow.Engine.Drawing;

/// <summary>A scenery layer at one scale, cut into squares that are rasterised as they are needed.</summary>
/// <param name="density">Pixels for a unit of the layer.</param>
internal sealed class SceneryChunks(SceneryLayer layer, float density)
{
    private const int SidePixels = 256;

    private readonly Dictionary<(int Column, int Row), Chunk> _chunks = [];

    public float Density => density;

    /// <summary>A chunk's side in the layer's units.</summary>
    public float Side { get; } = SidePixels / density;

    public bool Holds(Rect region) =>
        PlacesIn(region).All(place => _chunks.GetValueOrDefault(place) is { Rasters.Count: > 0 });

    /// <summary>Rasterises what is missing of a region, and keeps the rest from being freed.</summary>
    /// <param name="allowance">What it may rasterise; null for all that is missing.</param>
    /// <param name="isAhead">Nobody waits for the region, so a chunk of it takes a whole frame's allowance.</param>
    /// <returns>Whether the region is whole.</returns>
    public bool Prepare(Painter painter, Rect region, RasterAllowance? allowance = null, bool isAhead = false)
    {
        var isWhole = true;
        var price = isAhead ? RasterAllowance.PixelsPerFrame : SidePixels * SidePixels;
        foreach (var (column, row) in PlacesIn(region))
        {
            var chunk = ChunkAt(column, row);
            isWhole &= (chunk.Rasters.Count > 0 || allowance?.TrySpend(price) != false)
                && painter.Rasterised(chunk, chunk.Size, density, canWait: isAhead) is not null;
        }

        return isWhole;
    }

    public void Draw(Painter painter, Rect region)
    {
        foreach (var (column, row) in PlacesIn(region))
        {
            var chunk = ChunkAt(column, row);
            if (painter.Rasterised(chunk, chunk.Size, density) is { } raster)
            {
                painter.DrawAbutting(raster, Corner(column, row), Corner(column + 1, row + 1));
            }
        }
    }

    public void Forget(Rect region)
    {
        foreach (var (place, chunk) in _chunks)
        {
            if (chunk.Region.Overlaps(region))
            {
                // A raster of it may be under way, which only a new chunk will not get.
                _chunks.Remove(place);
                if (chunk.Rasters.Count > 0)
                {
                    RasterCache.Forget(chunk);
                }
            }
        }
    }

    private Vector2 Corner(int column, int row) => new Vector2(column, row) * Side;

    private IEnumerable<(int Column, int Row)> PlacesIn(Rect region)
    {
        for (var row = (int)MathF.Floor(region.Min.Y / Side); row < region.Max.Y / Side; row++)
        {
            for (var column = (int)MathF.Floor(region.Min.X / Side); column < region.Max.X / Side; column++)
            {
                yield return (column, row);
            }
        }
    }

    private Chunk ChunkAt(int column, int row)
    {
        if (!_chunks.TryGetValue((column, row), out var chunk))
        {
            _chunks[(column, row)] = chunk = new Chunk(layer, new Rect(Corner(column, row), new Vector2(Side)));
        }

        return chunk;
    }

    private sealed class Chunk(SceneryLayer layer, Rect region) : Sprite(layer.Name)
    {
        private readonly SceneryPiece[] _pieces = [.. layer.PiecesIn(region)];

        public Rect Region => region;

        public override Vector2 Size => region.Size;

        protected internal override bool PaintsOnAnyThread => Array.TrueForAll(_pieces, static piece => piece.Sprite.PaintsOnAnyThread);

        public override void Paint(SKCanvas canvas, Vector2 size)
        {
            canvas.DrawColor(layer.Background.ToSkia());
            foreach (var (sprite, place) in _pieces)
            {
                canvas.Save();
                canvas.Translate(place.Min.X - region.Min.X, region.Max.Y - place.Max.Y);
                sprite.Paint(canvas, place.Size);
                canvas.Restore();
            }
        }
    }
}
