using Fernhollow.Engine.Tiles;
using Fernhollow.Foundation.Await;
using Fernhollow.Foundation.Extensions;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Game.Park.World;

/// <summary>One park as it is shown: its ground, and all that stands, walks and lies on it. Its pivot is the grid's origin.</summary>
public sealed class ParkWorld : Node
{
    private const int MinSpawnSeconds = 10, MaxSpawnSeconds = 30;
    private const int CellsInABurst = 4;
    private const float BurstSeconds = 0.1f;

    private readonly DepthSortedLayer _things = new();
    private readonly Node _coins = new("Rainbow coins");

    public ParkWorld(ParkRecord park, int wellLevel, bool isOwn)
    {
        IsOwn = isOwn;
        Ground = new ParkGround(park, isOwn);
        WishingWell = new WishingWell(wellLevel);
        this.With(Ground.Map, Overlay, _things.With(WishingWell), _coins);
        Ground.BlockCells(WishingWell.Footprint, true);
        Stand(park.Decorations, ParkDecorationType.decoration);
        Stand(park.ContestDecorations, ParkDecorationType.contestdecoration);
    }

    /// <summary>A cell is one unit of the world wide and half as high.</summary>
    public static IsoGrid Grid { get; } = new(new Vector2(Viewport.WorldUnit, Viewport.WorldUnit / 2));

    public bool IsOwn { get; }

    public ParkGround Ground { get; }

    public FitOverlay Overlay { get; } = new();

    public WishingWell WishingWell { get; }

    /// <summary>From back to front.</summary>
    public IEnumerable<Decoration> Decorations => _things.Children.OfType<Decoration>();

    public IEnumerable<VisitRainbowCoin> RainbowCoins => _coins.Children.OfType<VisitRainbowCoin>().Where(coin => !coin.Collected);

    public Decoration AddDecoration(ParkPiece piece, ParkDecoration record, bool isPlaced)
    {
        var decoration = _things.Add(Decoration.Create(piece, Ground));
        decoration.SetupDecoration(record, isPlaced);
        return decoration;
    }

    /// <summary>The frontmost thing that is drawn at a point; failing that, the one whose cells lie there.</summary>
    public ParkThing? ThingAt(Vector2 point)
    {
        var things = _things.Children.OfType<ParkThing>().Reverse().ToList();
        return things.Find(thing => thing.IsDrawnAt(point))
            ?? things.Find(thing => thing is not WishingWellDwarf && thing.Footprint.Contains(Grid.CellAt(point)));
    }

    public Vector2 NearestInPark(Vector2 point) => Grid.ToPoint(Vector2.Clamp(Grid.ToPlace(point), default, Ground.Cells.Size.ToVector()));

    /// <summary>Starts what only the player's own park has: a well to collect from, and dwarfs who come to wish at it.</summary>
    public void OpenToOwner()
    {
        WishingWell.OpenToOwner();
        StartRoutine(SpawnDwarfs());
    }

    /// <summary>Each coin gets a cell of its own, and one that nothing stands on if there are enough.</summary>
    public void InstantiateRainbowCoins(int count)
    {
        var cells = Ground.Cells.Cells().Select(Ground.GetCell).Where(cell => !cell.IsLocked).ToList();
        cells.Shuffle();
        foreach (var cell in cells.OrderBy(cell => cell.Blocked).Take(count))
        {
            _coins.Add(new VisitRainbowCoin { Position = Grid.CenterOf(cell.Position) });
        }
    }

    /// <summary>Takes down an extension's fence, and opens its cells a few at a time.</summary>
    public void StartExtend(DataParkExtension extension) => StartRoutine(Extend(extension));

    private IEnumerator<Wait> Extend(DataParkExtension extension)
    {
        var cells = extension.Cells.Cells().Select(Ground.GetCell).ToList();
        cells.ForEach(cell => cell.RemoveDecorationExtension());
        cells.Shuffle();
        SoundManager.Instance.PlayNormalSound(SoundName.ParkExtend);
        foreach (var burst in cells.Chunk(CellsInABurst))
        {
            foreach (var cell in burst)
            {
                cell.UnlockExtensionCell();
                var sparkles = Add(new Particles(Sparkles.Burst with { Burst = 4 }) { Position = Grid.CenterOf(cell.Position) });
                sparkles.Stopped += sparkles.Destroy;
                sparkles.Play();
            }

            yield return Wait.Seconds(BurstSeconds);
        }
    }

    private IEnumerator<Wait> SpawnDwarfs()
    {
        while (true)
        {
            _things.Add(new WishingWellDwarf(Ground.Land.Way.Cells));
            yield return Wait.Seconds(Chance.Range(MinSpawnSeconds, MaxSpawnSeconds));
        }
    }

    private void Stand(List<ParkDecoration> records, ParkDecorationType type)
    {
        foreach (var record in records)
        {
            if (ParkPiece.Find(type, record.Decoration) is { } piece)
            {
                AddDecoration(piece, record, isPlaced: true);
            }
        }
    }
}
