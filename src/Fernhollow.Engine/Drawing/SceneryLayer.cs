namespace Fernhollow.Engine.Drawing;

/// <summary>A sprite that lies still in a <see cref="SceneryLayer"/>.</summary>
/// <param name="Area">Where it lies, about the layer's pivot.</param>
public readonly record struct SceneryPiece(Sprite Sprite, Rect Area)
{
    /// <summary>A sprite with its pivot on a point.</summary>
    public static SceneryPiece At(Sprite sprite, Vector2 point, float scale = 1) =>
        new(sprite, new Rect(point - sprite.Pivot * sprite.Size * scale, sprite.Size * scale));
}

/// <summary>Any number of still sprites, painted together into square chunks that are kept, so that a frame only copies those.</summary>
/// <remarks>The chunks lie edge to edge on the pixel grid, so no seam shows at any scale. The layer must not be turned.</remarks>
/// <param name="area">What the layer covers, about its pivot.</param>
public class SceneryLayer(Rect area) : Node
{
    /// <summary>The longer side, in pixels, of the coarse copy that stands in while the scale changes.</summary>
    private const float OverviewSide = 1536;

    private const int MostKeptScales = 6;

    private readonly List<SceneryPiece> _pieces = [];
    private readonly List<SceneryChunks> _scales = [];
    private SceneryChunks? _overview, _sharp;

    public Rect Area { get; } = area;

    /// <summary>What lies behind the pieces. An opaque colour makes the layer cheaper to draw.</summary>
    public Color Background { get; init; } = Color.Clear;

    /// <summary>Adds a piece in front of the others.</summary>
    public void Place(SceneryPiece piece)
    {
        _pieces.Add(piece);
        Invalidate(piece.Area);
    }

    /// <summary>Adds a sprite in front of the others, with its pivot on a point. A missing sprite shows as nothing.</summary>
    public void Place(Sprite? sprite, Vector2 point, float scale = 1)
    {
        if (sprite is not null)
        {
            Place(SceneryPiece.At(sprite, point, scale));
        }
    }

    /// <summary>Has a region painted afresh, after a change to what <see cref="PiecesIn"/> gives for it.</summary>
    public void Invalidate(Rect region)
    {
        _overview?.Forget(region);
        _scales.ForEach(chunks => chunks.Forget(region));
        Redraw();
    }

    /// <summary>The pieces that may reach into a region, from back to front.</summary>
    protected internal virtual IEnumerable<SceneryPiece> PiecesIn(Rect region) => _pieces.Where(piece => piece.Area.Overlaps(region));

    protected override void OnDestroy()
    {
        Invalidate(Area);
        base.OnDestroy();
    }

    protected internal override void Draw(Painter painter)
    {
        if (!painter.Shows(Area))
        {
            return;
        }

        var visible = painter.VisibleArea.Intersect(Area);
        if (_overview is null)
        {
            _overview = new SceneryChunks(this, OverviewSide / Math.Max(Area.Width, Area.Height));
            _overview.Prepare(painter, Area);
        }

        if (painter.RestingDensity is { } density)
        {
            Sharpen(ChunksFor(density), visible, painter);
        }

        _overview.Prepare(painter, Area, painter.Allowance, isAhead: true);
        (_sharp?.Holds(visible) == true ? _sharp : _overview).Draw(painter, visible);
    }

    /// <summary>A new scale is painted bit by bit and shown once it is whole. The one on show is kept whole, and a little ahead.</summary>
    private void Sharpen(SceneryChunks wanted, Rect visible, Painter painter)
    {
        if (_sharp is null || _sharp == wanted)
        {
            wanted.Prepare(painter, visible);
        }

        if (wanted.Prepare(painter, visible, painter.Allowance))
        {
            _sharp = wanted;
            wanted.Prepare(painter, visible.Inflated(wanted.Side / 2).Intersect(Area), painter.Allowance, isAhead: true);
        }
    }

    private SceneryChunks ChunksFor(float density)
    {
        var chunks = _scales.Find(known => known.Density == density) ?? new SceneryChunks(this, density);
        _scales.Remove(chunks);
        _scales.Add(chunks);
        if (_scales.Count > MostKeptScales && _scales.Find(known => known != _sharp) is { } oldest)
        {
            oldest.Forget(Area);
            _scales.Remove(oldest);
        }

        return chunks;
    }
}
