using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Game.Garden.Stage;

/// <summary>The bed: the fields in their wooden frame. Portrait shrinks it as a whole, with all that stands in it.</summary>
public sealed class FieldsUi : Node
{
    private const float FieldWidth = 280, Rim = BedSprite.Rim, Lip = BedSprite.Lip;
    private const float LandscapeFieldHeight = 230, PortraitFieldHeight = 270, LandscapeFoot = 60, PortraitFoot = 430;
    private const double TabletAspect = 0.72, NarrowAspect = 0.53;

    private static readonly BedSprite s_bed = new();

    private readonly Vector2 _fieldSize;

    public FieldsUi()
    {
        var landscape = GameSettings.Current.Landscape;
        _fieldSize = new Vector2(FieldWidth, landscape ? LandscapeFieldHeight : PortraitFieldHeight);
        Size = (_fieldSize * new Vector2(GardenRules.Columns, GardenRules.Rows)) + new Vector2(2 * Rim, (2 * Rim) + Lip);
        Scale = new Vector2(landscape ? 1 : (MainScene.PortraitWidth - Gap.Small) / Width);
        this.At(Anchor.Bottom, y: landscape ? LandscapeFoot : PortraitFoot);

        Fields = [.. Enumerable.Range(0, GardenRules.FieldCount).Select(CreateField)];
        HelperColumns = [.. Enumerable.Range(0, GardenRules.Rows).Select(CreateHelperRow)];
        this.With([SideObstacles.Fill(), EndObstacles.Fill(), .. Fields, .. HelperColumns]);
    }

    public static FieldsUi Instance => GardenStage.Instance.Bed;

    /// <summary>The window's width over its height.</summary>
    public static float AspectRatio => Viewport.Current.Bounds.Width / Viewport.Current.Bounds.Height;

    /// <summary>The fields by id.</summary>
    public Field[] Fields { get; }

    /// <summary>One holder of garden helpers for each row of fields, whose pivot is the middle of that row.</summary>
    public Node[] HelperColumns { get; }

    /// <summary>Where the frame lies in the world.</summary>
    public Rect Bounds => WorldBounds;

    /// <summary>The point in the world at which helpers come into sight from the left.</summary>
    public Vector2 LeftGardenHelperPosition => Bounds.Center with { X = Bounds.Min.X };

    public Vector2 RightGardenHelperPosition => Bounds.Center with { X = Bounds.Max.X };

    private Node SideObstacles { get; } = Tufts((0, 0.04f), (0, 0.56f), (1, 0.1f), (1, 0.72f));
    private Node EndObstacles { get; } = Tufts((0.13f, 0), (0.47f, 0), (0.52f, 0), (0.88f, 0));

    protected override void OnStart()
    {
        if (!GameSettings.Current.Landscape)
        {
            SideObstacles.Active = AspectRatio < TabletAspect;
            EndObstacles.Active = AspectRatio >= NarrowAspect;
        }
    }

    protected override void Draw(Painter painter) => painter.DrawSprite(s_bed, BedSprite.Around(Rect));

    private static Node Tufts(params (float X, float Y)[] places) => new("Obstacles")
    {
        Children = [.. places.Select(place => new Image(FieldArt.Get("tuft")).At(new Vector2(place.X, place.Y), Anchor.Center))],
    };

    private Field CreateField(int id)
    {
        var (row, column) = Math.DivRem(id, GardenRules.Columns);
        return new Field(id, Scale.X) { Size = _fieldSize }
            .At(Anchor.TopLeft, Anchor.Center, Rim + ((column + 0.5f) * FieldWidth), RowY(row));
    }

    private Node CreateHelperRow(int row) =>
        new Node($"Helpers {row}") { SortingOrder = GardenOrders.Helpers }.At(Anchor.Top, y: RowY(row));

    private float RowY(int row) => -Rim - ((row + 0.5f) * _fieldSize.Y);
}
