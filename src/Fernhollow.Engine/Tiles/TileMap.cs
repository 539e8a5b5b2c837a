namespace Fernhollow.Engine.Tiles;

/// <summary>Layers of tiles as one piece of scenery. Animated tiles are drawn over it, frame by frame.</summary>
/// <param name="area">What the map covers, about its pivot, which is the grids' origin.</param>
public sealed class TileMap(Rect area) : SceneryLayer(area), IAnimate
{
    private readonly List<TileLayer> _layers = [];
    private double _seconds;

    internal int AnimationFrame { get; private set => Change(ref field, value); }

    /// <summary>Adds a layer in front of the others.</summary>
    /// <param name="reach">How far the art of its tiles may stick out of the rectangle around their cell.</param>
    public TileLayer AddLayer(IsoGrid grid, float reach)
    {
        _layers.Add(new TileLayer(this, grid, reach));
        return _layers[^1];
    }

    void IAnimate.Animate(float seconds)
    {
        if (_layers.Exists(static layer => layer.IsAnimated))
        {
            _seconds += seconds;
            AnimationFrame = (int)(_seconds * AnimatedTile.FramesPerSecond);
        }
    }

    protected internal override IEnumerable<SceneryPiece> PiecesIn(Rect region)
    {
        var pieces = new List<SceneryPiece>();
        _layers.ForEach(layer => layer.AddStillPieces(region, pieces));
        return pieces.Concat(base.PiecesIn(region));
    }

    protected internal override void Draw(Painter painter)
    {
        base.Draw(painter);
        foreach (var layer in _layers)
        {
            layer.DrawAnimated(painter);
        }
    }
}
