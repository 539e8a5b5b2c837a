using Fernhollow.Engine.Tiles;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Park.World;

/// <summary>One cell of a park. It shows its ground, path and tile decoration, or what the player is trying out in their place.</summary>
public sealed class Cell
{
    /// <summary>The layer of the grounds that lie on the park's base ground.</summary>
    private const int UpperLayer = 3;

    private readonly ParkGround _ground;
    private readonly List<TileDecoration> _decorations = [];
    private ParkPiece? _preview;

    public Cell(ParkGround ground, ParkCell record)
    {
        (_ground, ParkCell) = (ground, record);
        IsLocked = !ground.Land.IsOwned(record.X, record.Y);
        ShowGround();
    }

    public ParkCell ParkCell { get; private set; }

    public GridPoint Position => new(ParkCell.X, ParkCell.Y);

    /// <summary>Whether it lies in an extension that the player does not have.</summary>
    public bool IsLocked { get; private set; }

    /// <summary>Whether a decoration or the well stands on it.</summary>
    public bool IsTaken { get; set; }

    public bool Blocked => IsLocked || IsTaken;

    /// <summary>Whether its path and ground may be changed.</summary>
    public bool CanLay => !IsLocked && !_ground.Land.IsOnWay(ParkCell.X, ParkCell.Y);

    /// <summary>The id of its path or ground; 0 for none.</summary>
    public int IdOf(ParkDecorationType type) => type == ParkDecorationType.path ? ParkCell.Path : ParkCell.Ground;

    public void Lay(ParkDecorationType type, int id)
    {
        ParkCell = type == ParkDecorationType.path ? ParkCell with { Path = id } : ParkCell with { Ground = id };
        SetPreview(null);
    }

    /// <summary>Shows a path or ground in place of the cell's own, or with null the cell's own again.</summary>
    public void SetPreview(ParkPiece? piece)
    {
        _preview = piece;
        ShowGround();
    }

    /// <summary>Shows a decoration's tile, in place of any that is there already, or takes it away again.</summary>
    public void SetDecoration(TileDecoration decoration, bool isShown)
    {
        _decorations.Remove(decoration);
        if (isShown)
        {
            _decorations.Add(decoration);
        }

        var top = _decorations.LastOrDefault();
        _ground.DecorationTilemap.Set(Position, top?.Tile, top is { TempIsMirrored: true });
    }

    /// <summary>Takes away the fence or sign of its extension.</summary>
    public void RemoveDecorationExtension() => _ground.DecorationTilemap.Set(Position, null);

    public void UnlockExtensionCell()
    {
        IsLocked = false;
        ShowGround();
    }

    private int Shown(ParkDecorationType type) => _preview?.Type == type ? _preview.Id : IdOf(type);

    private void ShowGround()
    {
        if (IsLocked && !_ground.Land.IsOnWay(ParkCell.X, ParkCell.Y))
        {
            return;
        }

        var tiles = _ground.Tiles;
        var id = Shown(ParkDecorationType.ground);
        var isUpper = ConfigManager.Config.ParkGrounds.GetValueOrDefault(id)?.Layer == UpperLayer;
        var own = tiles.Find(ParkDecorationType.ground, id);
        var basic = tiles.Find(ParkDecorationType.ground, _ground.Land.Park.BaseGround);
        _ground.FirstGroundTilemap.Set(Position, null);
        _ground.SecondGroundTilemap.Set(Position, isUpper ? basic : own ?? basic);
        _ground.ThirdGroundTilemap.Set(Position, isUpper ? own : null);
        _ground.PathTilemap.Set(Position, tiles.Find(ParkDecorationType.path, Shown(ParkDecorationType.path)));
    }
}
