/*
 * Draws small scenes and reads back single pixels to check sorting, slicing, masks and figures,
 * then checks when a frame is due and what it allocates. The art is written to a temporary folder
 * that serves as the host's content, in flat red and blue, so one pixel tells which part was
 * drawn. Points are measured from the middle of the screen with y upwards, and black is the bare
 * background.
 */
using Fernhollow.Testing;
using SkiaSharp;

namespace Fernhollow.Engine.Tests.Drawing;

public sealed class RendererTests : IDisposable
{
    private static readonly Color s_red = new(1, 0, 0), s_blue = new(0, 0, 1);

    private readonly DirectoryInfo _content = Directory.CreateTempSubdirectory("fernhollow-art-");
    private readonly TestHost _host;

    public RendererTests()
    {
        // Made here and not at the field, because it needs the folder. Art is looked up by name in
        // the tests, after the files have been written.
        _host = new TestHost(options => options with { ContentFolder = _content.FullName });
        Write("art/_shared.svg",
            """<svg xmlns="http://www.w3.org/2000/svg"><rect id="tile" width="100" height="100" fill="#f00"/></svg>""");
        Write("art/A/red.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100"><use href="#tile"/></svg>""");
        Write("art/A/frame.svg", """
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100" data-slice="20 20 20 20">
              <use href="red.svg"/><rect x="20" y="20" width="60" height="60" fill="#00f"/>
            </svg>
            """);
        // The arm reaches from x 0 to 180 about the height -200, which is also the middle of the
        // picture. Its joint lies at that middle, so the arm turns about the centre of the figure.
        Write("art/A/doll.svg", """
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="-200 -400 400 400">
              <g data-slot="arm"><rect y="-220" width="180" height="40" fill="#f00"/></g>
              <g data-slot="arm" data-key="cold" display="none"><rect y="-220" width="180" height="40" fill="#00f"/></g>
            </svg>
            """);
        // "drop" turns the arm by 90 degrees and changes it to its blue "cold" piece halfway
        // through; "fade" makes it transparent.
        Write("figures/Doll.json", """
            { "bounds": [-200, -400, 400, 400], "bones": { "arm": { "at": [0, -200] } }, "slots": { "arm": "arm" },
            "skins": { "default": "A/doll" },
              "animations": { "drop": { "length": 1, "move": { "arm.rotate": [0, 90] }, "show": { "arm": { "0.5": "cold" } } },
              "fade": { "length": 1, "move": { "arm.alpha": [1, 0] } } } }
            """);
    }

    public void Dispose()
    {
        _host.Dispose();
        _content.Delete(recursive: true);
    }

    [Fact]
    public void A_sorting_order_decides_drawing_and_hits_alike()
    {
        // The parent clips to a size of 10, yet the point at 50 must be red and hit first: a
        // sorting order lifts a node out of its parent's clip too.
        var lifted = new ColorFill(s_red) { SortingOrder = 1, HitTarget = true }.Sized(200);
        _host.Add(new Node { ClipsChildren = true, Children = [lifted] }.Sized(10));
        _host.Add(new ColorFill(s_blue) { HitTarget = true }.Sized(400));

        Assert.Equal([s_red, s_blue], ColorsAt(new(50, 50), new(150, 150)));
        Assert.Same(lifted, Scene.HitAll(new Vector2(50, 50))[0]);
    }

    [Fact]
    public void A_sliced_sprite_keeps_its_edges_and_a_fill_cuts_it()
    {
        // The left edge is at -500. With borders kept at 20, -490 is red and -470 already blue;
        // plain stretching would make the border 200 wide.
        var image = _host.Add(new Image(Art.Get("A/frame")).Sized(1000, 400));
        Assert.Equal([s_red, s_blue, s_blue], ColorsAt(new(-490, 0), new(-470, 0), new(100, 100)));

        image.FillDirection = FillDirection.Clockwise;
        // A quarter clockwise from the top leaves the upper right and clears the lower right.
        image.FillAmount = 0.25f;
        Assert.Equal([s_blue, Color.Black], ColorsAt(new(100, 100), new(100, -100)));
    }

    [Fact]
    public void A_mask_keeps_the_picture_to_its_shape_and_spares_what_lies_behind()
    {
        // The tile fills only the upper half of this picture, so as a mask it lets through the
        // upper half alone.
        Write("art/B/top.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 200"><use href="#tile"/></svg>""");
        _host.Add(new ColorFill(s_blue).Fill());
        _host.Add(new Image(Art.Get("A/red")) { Mask = Art.Get("B/top") }.Sized(400));

        Assert.Equal([s_red, s_blue], ColorsAt(new(0, 100), new(0, -100)));
    }

    [Fact]
    public void A_figure_turns_about_its_joint_swaps_pieces_and_holds_its_last_pose()
    {
        var doll = _host.Add(new Figure("Doll").Sized(400));
        Assert.Equal([s_red, Color.Black], ColorsAt(new(150, 0), new(0, -150)));
        doll.Mirrored = true;
        Assert.Equal([s_red], ColorsAt(new Vector2(-150, 0)));

        doll.Play("drop", loop: false);
        // Three seconds for an animation of one, so what is seen is the pose that is held after
        // its end.
        _host.Wait(3);

        // The arm has left its resting side and hangs straight down, in blue.
        Assert.Equal([Color.Black, s_blue], ColorsAt(new(-150, 0), new(0, -150)));

        doll.Play("fade", loop: false);
        _host.Wait(3);

        Assert.Equal([Color.Black], ColorsAt(new Vector2(-150, 0)));
    }

    [Fact]
    public void Only_a_change_that_shows_asks_for_a_new_frame()
    {
        var (shown, hidden) = (_host.Add(new TextNode("1")), _host.Add(new TextNode("1").Hidden()));
        // Draws once, so that no frame is due from adding the nodes.
        ColorsAt();

        (shown.Text, hidden.Text) = ("1", "2");
        _host.Step();
        Assert.False(_host.Host.NeedsDraw);

        shown.Text = "2";
        Assert.True(_host.Host.NeedsDraw);
    }

    [Fact]
    public void Drawing_the_same_frame_again_allocates_nothing()
    {
        _host.Add(new ColorFill(s_blue) { Alpha = 0.5f }.Fill());
        _host.Add(new Column { new Image(Art.Get("A/red")), new Image(Art.Get("A/frame")), new TextNode("Label") { Outline = s_red } });
        using var surface = SKSurface.Create(new SKImageInfo(Viewport.Current.PixelWidth, Viewport.Current.PixelHeight));
        using var renderer = new Renderer();
        var canvas = surface.Canvas;
        var allocated = 0L;

        // Only the last frame's figure is kept; the earlier ones may allocate while caches fill.
        for (var frame = 0; frame < 5; frame++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            _host.Host.Tick();
            renderer.Draw(_host.Host, canvas);
            allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        }

        Assert.Equal(0, allocated);
    }

    private void Write(string path, string text)
    {
        var file = new FileInfo(Path.Combine(_content.FullName, path));
        file.Directory!.Create();
        File.WriteAllText(file.FullName, text);
    }

    private List<Color> ColorsAt(params Vector2[] points)
    {
        // Changes made since the last step must take effect before pixels are read.
        _host.Step();
        return _host.ColorsAt(points);
    }
}
