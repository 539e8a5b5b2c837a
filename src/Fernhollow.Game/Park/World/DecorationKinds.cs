using Fernhollow.Engine.Tiles;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Park.World;

/// <summary>A decoration that is one still picture.</summary>
public class SpriteDecoration(ParkPiece piece, ParkGround ground) : Decoration(piece, ground)
{
    private Sprite? _sprite;
    private Color _tint;

    public override bool IsDrawnAt(Vector2 point) => Covers(_sprite, point);

    protected override void Show()
    {
        _sprite = TempIsMirrored ? Piece.Data.DecorationIcon?.Mirrored : Piece.Data.DecorationIcon;
        _tint = Tint;
        Redraw();
    }

    protected override void Draw(Painter painter) => DrawPicture(painter, _sprite);

    protected void DrawPicture(Painter painter, Sprite? picture)
    {
        if (picture is not null)
        {
            painter.DrawSprite(picture, SceneryPiece.At(picture, default).Area, _tint);
        }
    }
}

/// <summary>A fence, which turns where it meets another one at a corner. For that its picture comes in two halves as well.</summary>
public sealed class FenceDecoration(ParkPiece piece, ParkGround ground) : SpriteDecoration(piece, ground)
{
    // The far half leads to the right, and mirrored upwards; the near one to the left, and mirrored downwards.
    private readonly Sprite? _far = Half(piece, "far"), _near = Half(piece, "near");

    private IEnumerable<FenceDecoration> Others => Parent?.Children.OfType<FenceDecoration>().Where(other => other != this) ?? [];

    public static bool Draws(ParkPiece piece) => Half(piece, "far") is not null;

    protected override void Show()
    {
        base.Show();
        RedrawOthers();
    }

    protected override void Draw(Painter painter)
    {
        var up = Joins(GridPoint.Up);
        var right = Joins(GridPoint.Right);
        var down = Joins(GridPoint.Down);
        var left = Joins(GridPoint.Left);
        if (TempIsMirrored ? !right && !left : !up && !down)
        {
            base.Draw(painter);
            return;
        }

        foreach (var half in new[] { up ? _far?.Mirrored : null, right ? _far : null, left ? _near : null, down ? _near?.Mirrored : null })
        {
            DrawPicture(painter, half);
        }
    }

    protected override void OnDestroy() => RedrawOthers();

    private static Sprite? Half(ParkPiece piece, string name) => Art.Find($"{SpriteAtlasName.Decoration}/{piece.Data.Name}_{name}");

    private bool RunsTo(GridPoint side) => TempIsMirrored == (side.X == 0);

    private bool Joins(GridPoint side) => Others.Any(other =>
        other.Piece == Piece && other.TempOrigin == TempOrigin + side && (RunsTo(side) || other.RunsTo(side)));

    private void RedrawOthers()
    {
        foreach (var other in Others)
        {
            other.Redraw();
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
