/*
 * Builds the screen of all mines: a header with title, balances and rain button above a scrolling
 * grid of galleries. The grid starts out empty, and Initialize adds a MineLayer for each
 * configured level. Landscape decides the columns, the cell width and the header's shape.
 */
using Fernhollow.Game.Ui.Currency;

namespace Fernhollow.Game.Attractions.Mines;

// A cut through the hill, with a gallery for each mine: one below the other, and two abreast in landscape.
public sealed partial class UIMine
{
    private readonly CurrencyInfoPart _balances = new();
    /// <summary>
    /// Cells take their height from MineLayer, whose rock is cut to the same measure.
    /// </summary>
    private readonly Grid _galleries = new()
    {
        Columns = Landscape ? 2 : 1,
        CellSize = new Vector2(Landscape ? 1470 : 1020, MineLayer.RowHeight),
        Spacing = Gap.Medium,
        RowSpacing = Gap.Small,
        Padding = new Insets(0, Gap.Medium),
    };

    public TextButton CityButton { get; } =
        new TextButton("Main_Button_TravelText", ButtonStyle.Blue, KitArt.Left).Compact().Named("Close");

    public TextButton RainButton { get; } = new TextButton("Hud_Rain", ButtonStyle.Blue, Art.Get("Weather/cloud")).Compact();

    /// <summary>
    /// Portrait needs 100 more, because the balances get a line of their own there.
    /// </summary>
    private static float HeaderHeight => Landscape ? 228 : 328;

    protected override Node Build()
    {
        var title = new Label(TextStyle.Title, "mine_header").Left().OneLine();
        var buttons = new Row { Spacing = Gap.Medium, Children = [CityButton, title.Grow()] };
        var header = new Column { Padding = new Insets(Gap.Medium, Gap.Medium, Gap.Medium, Gap.Huge), Spacing = Gap.Small };
        // Landscape puts everything in one row; portrait moves the balances below it.
        header.With(Landscape ? [buttons.With(_balances, RainButton).Stretch()] : [buttons.With(RainButton).Stretch(), _balances]);
        var surface = new Image(Art.Get("MineAtlas/Surface")) { Mode = ImageMode.Tile, TileSize = new Vector2(1200, HeaderHeight + 2) };
        // The surface is left out of the layout, so the header alone is arranged while the picture
        // fills the space behind it.
        var top = new Stack { surface.IgnoreLayout().Fill(), header.Stretch() }.High(HeaderHeight);
        var hill = new Section { Padding = new Insets(0, 0, Landscape ? 0 : Gap.Small, 0), Children = [new ScrollArea(content: _galleries)] };
        return new Image(Art.Get("MineAtlas/Earth")) { Mode = ImageMode.Tile, HitTarget = true }.Fill()
            .With(new Column { StretchChildren = true, Children = [top, hill.Grow()] }.Fill());
    }
}
