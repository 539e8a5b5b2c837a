/*
 * Drives a zoomable view of a bounded world with drags, wheel notches and clicks, and checks where
 * the content ends up. The scenery test also looks at the pixels of every frame it steps through,
 * with a translucent sprite whose colour betrays gaps and overlaps and whose counter betrays
 * repainting. The view is added to the host in the constructor, so the tests start with it filling
 * the screen.
 */
using Fernhollow.Testing;
using SkiaSharp;

namespace Fernhollow.Engine.Tests.Controls;

public sealed class PanZoomTests : IDisposable
{
    private static readonly Rect s_world = new(new Vector2(-4000, -3000), new Vector2(8000, 6000));

    /// <summary>
    /// Both sizes are odd, so the middle of the screen falls within a pixel and not between two.
    /// </summary>
    private readonly TestHost _host = new(options => options with { PixelWidth = 801, PixelHeight = 451 });
    private readonly PanZoomView _view = new() { Bounds = s_world, MinZoom = 0.3f, MaxZoom = 2 };

    public PanZoomTests() => _host.Add(_view.Fill());

    public void Dispose() => _host.Dispose();

    [Fact]
    public void The_ground_stays_under_the_pointer_and_the_view_within_its_bounds()
    {
        var clicks = new List<Vector2>();
        _view.Clicked.Add(clicks.Add);
        var (from, to) = (new Vector2(-500, 200), new Vector2(700, -300));
        // The content point under the pointer before the drag. After dragging and zooming about
        // the same pointer, a click there must report this point again, give or take 4 units.
        var held = _view.Content.ToLocal(from);

        _host.Drag(from, to);
        _host.Zoom(_view, to, 3);
        _host.ClickAt(to);

        Assert.InRange(_view.Zoom, 1.5f, 1.9f);
        Assert.InRange(Vector2.Distance(held, Assert.Single(clicks)), 0, 4);

        // Far more notches and a longer drag than the limits allow, so both the least zoom and the
        // bounds must hold the view back.
        _host.Zoom(_view, to, -30);
        _host.Drag(from, to * 3);
        Assert.True(s_world.Transformed(_view.Content.LocalToWorld).Inflated(4).Contains(Viewport.Current.Bounds));
    }

    [Fact]
    public void A_click_pans_to_its_target_first()
    {
        var clicked = false;
        var button = _view.Add(new Button(() => clicked = true) { Position = new Vector2(3700, -2700) }.Sized(200));

        _host.Click(button);

        Assert.True(clicked);
    }

    [Fact]
    public void Scenery_has_no_seams_at_rest_or_on_the_way_and_rasterises_nothing_while_zooming()
    {
        var veil = new Veil();
        _view.Add(new ColorFill(Color.White).Sized(s_world.Width, s_world.Height));
        // The piece reaches 100 beyond the world on each side, so its own edge stays out of the
        // picture.
        _view.Add(new SceneryLayer(s_world)).Place(new SceneryPiece(veil, s_world.Inflated(100)));
        using var repaints = new RepaintCheck();
        AssertEven();

        foreach (var notches in new[] { 1, 3, -2, -9, 1 })
        {
            _view.Focus += new Vector2(123.4f, -56.7f);
            _view.ZoomBy(notches, new Vector2(311, 97));
            // Noted before the first step of the zoom, so a repaint in any frame on the way shows
            // as a higher count.
            var painted = veil.Painted;
            for (_host.Step(); _view.IsZooming; _host.Step())
            {
                AssertEven();
                Assert.Equal(painted, veil.Painted);
            }

            // After the zoom the sprite may be painted again at its new size, so only evenness is
            // checked until no frame is due.
            for (; _host.Host.NeedsDraw; _host.Step())
            {
                AssertEven();
            }
        }

        // The veil is half clear, so an overlap shows as well as a gap.
        void AssertEven()
        {
            Assert.Null(repaints.Fault(_host.Host));
            // Black at alpha 128 over white gives about 127. A gap would leave 255 and a double
            // layer about 63, both outside the range below.
            var colour = Assert.Single(_host.Pixels().Distinct());
            Assert.InRange(colour.Red, 120, 135);
        }
    }

    private sealed class Veil() : Sprite("Veil")
    {
        /// <summary>
        /// Counts calls to Paint, which is how the test tells rasterising from drawing what is
        /// already rasterised.
        /// </summary>
        public int Painted { get; private set; }

        public override Vector2 Size => Vector2.One;

        public override void Paint(SKCanvas canvas, Vector2 size)
        {
            Painted++;
            using var paint = new SKPaint { Color = SKColors.Black.WithAlpha(128) };
            canvas.DrawRect(SKRect.Create(size.X, size.Y), paint);
        }
    }
}
