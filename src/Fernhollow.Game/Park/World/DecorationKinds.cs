using Fernhollow.Engine.Tiles;

namespace Fernhollow.Game.Park.World;

/// <summary>A decoration that is one still picture.</summary>
public class SpriteDecoration(ParkPiece piece, ParkGround ground) : Decoration(piece, ground)
{
    private Sprite? _sprite;
    private Color _tint;

    public override bool IsDrawnAt(Vector2 point) => Covers(_sprite, point);

    protected override void Show()
    {
        (_sprite, _tint) = (TempIsMirrored ? Piece.Data.DecorationIcon?.Mirrored : Piece.Data.DecorationIcon, Tint);
        Redraw();
    }

    protected override void Draw(Painter painter)
    {
        if (_sprite is not null)
        {
            painter.DrawSprite(_sprite, SceneryPiece.At(_sprite, default).Area, _tint);
        }
    }
}

/// <summary>A decoration that moves. Its picture is the drawing of a rig named "Park" and the decoration's name.</summary>
public sealed class FigureDecoration : SpriteDecoration
{
    private readonly Figure _figure;

    public FigureDecoration(ParkPiece piece, ParkGround ground) : base(piece, ground)
    {
        _figure = Add(Rooted(new Figure($"Park{piece.Data.Name}", loop: "idle")));

        // Two of a kind do not move in step.
        _figure.TrackTime = Chance.Value * _figure.DurationOf("idle");
    }

    protected override void Show()
    {
        base.Show();
        (_figure.Scale, _figure.Color) = (new Vector2(TempIsMirrored ? -1 : 1, 1), Tint);
    }

    protected override void Draw(Painter painter) { }
}

/// <summary>A decoration that lies flat, as a tile on its origin's cell.</summary>
public sealed class TileDecoration(ParkPiece piece, ParkGround ground) : Decoration(piece, ground)
{
    private Cell? _cell;

    public Tile? Tile => Ground.Tiles.Find(Piece.Type, Piece.Id);

    public override bool IsDrawnAt(Vector2 point) => false;

    protected override void Show()
    {
        _cell?.SetDecoration(this, isShown: false);
        _cell = Ground.FindCell(TempOrigin) is { IsLocked: false } cell ? cell : null;
        _cell?.SetDecoration(this, isShown: true);
    }

    protected override void OnDestroy() => _cell?.SetDecoration(this, isShown: false);
}
