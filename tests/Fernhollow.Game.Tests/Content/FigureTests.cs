/*
 * Draws every skin of every rig in all its animations, saves one sheet per rig, and fails if any
 * art was reported missing meanwhile.
 */
namespace Fernhollow.Game.Tests.Content;

/// <summary>Draws each rig's poses to artifacts/screens/figure-NAME.png.</summary>
public sealed class FigureTests : IDisposable
{
    private const float CellWidth = 380, CellHeight = 500, CanvasHeight = 1920;

    private readonly TestHost _host = new();
    private readonly List<string> _missing = [];

    /// <summary>
    /// The subscription must precede the drawing, and Dispose removes it so that later tests don't
    /// report into this list.
    /// </summary>
    public FigureTests() => Art.Missing += _missing.Add;

    public void Dispose()
    {
        Art.Missing -= _missing.Add;
        _host.Dispose();
    }

    [Fact]
    public void Every_skin_draws_in_every_animation()
    {
        // A rig without skins is only a model for others.
        foreach (var rig in Rig.Names.Select(Rig.Get).OfType<Rig>().Where(rig => rig.Skins.Count > 0))
        {
            DrawPoses(rig);
        }

        // Checked after the loop, so one run draws all rigs and lists every missing name.
        Assert.Empty(_missing);
    }

    /// <summary>A row for each skin, each caught at another moment, and a column for each animation.</summary>
    private void DrawPoses(Rig rig)
    {
        var size = new Vector2(rig.Animations.Count * CellWidth, rig.Skins.Count * CellHeight);
        // Keeps the sheet within 2200 pixels: four skins are 2000 units high and get 1.1, three
        // get the full 1.2.
        var pixelsPerUnit = Math.Min(1.2f, 2200 / size.Y);
        _host.Resize((int)(size.X * pixelsPerUnit), (int)(size.Y * pixelsPerUnit));
        var scale = CanvasHeight / size.Y;
        var sheet = _host.Add(new ColorFill(Palette.Grass.Top).Fill());
        foreach (var (row, skin) in rig.Skins.Keys.Index())
        {
            foreach (var (column, animation) in rig.Animations.Values.Index())
            {
                // The origin is the sheet's middle and y points up, so row 0 is on top.
                var centre = new Vector2((column + 0.5f) * CellWidth - size.X / 2, size.Y / 2 - (row + 0.53f) * CellHeight);
                // With four skins, row 0 stands at 30% of the animation and row 3 wraps from 1.05
                // to 5%.
                sheet.Add(new Figure(rig.Name, skin, animation.Name)
                {
                    Size = rig.Bounds.Size * scale,
                    Position = centre * scale,
                    TrackTime = animation.Duration * ((0.3f + (float)row / rig.Skins.Count) % 1),
                    Frozen = true,
                });
            }
        }

        _host.Step();
        _host.Snapshot($"figure-{rig.Name}");
        sheet.Destroy();
    }
}
