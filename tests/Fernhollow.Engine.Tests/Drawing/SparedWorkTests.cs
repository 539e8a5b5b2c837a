/*
 * Checks that the renderer spares work it need not do, by counting how often a sprite is asked to
 * paint itself. One test lays a cover over or under an image and takes a snapshot, to see whether
 * the image was painted at all. The other keeps one renderer through a series of draws and counts
 * the rasters it makes as the scale changes.
 */
using Fernhollow.Testing;
using SkiaSharp;

namespace Fernhollow.Engine.Tests.Drawing;

public sealed class SparedWorkTests
{
    [Theory]
    [InlineData(1, 1f, 0f, 0, false)]
    [InlineData(-1, 1f, 0f, 0, true)]
    [InlineData(1, 0.9f, 0f, 0, true)]
    [InlineData(1, 1f, 5f, 0, true)]
    [InlineData(1, 1f, 0f, 145, true)]
    public void Only_what_an_opaque_node_really_hides_is_left_out(int order, float alpha, float rotation, float x, bool isDrawn)
    {
        using var test = new TestHost();
        var sprite = new CountingSprite();
        test.Add(new Image(sprite).Sized(100).At(Anchor.Center, x));
        // With x = 145 the image spans 95 to 195, inside the cover's edge at 200 but past 190,
        // where OpaqueWithin ends the opaque part, so it must still be painted.
        var cover = new ColorFill(Color.White) { OpaqueWithin = 10, Rotation = rotation }.Sized(400);
        test.Add(new Node { SortingOrder = order, Alpha = alpha, Children = [cover] });

        Renderer.Snapshot(test.Host).Dispose();

        Assert.Equal(isDrawn, sprite.Paintings > 0);
    }

    [Fact]
    public void A_changing_scale_shares_a_raster_and_one_at_rest_gets_its_own()
    {
        using var test = new TestHost();
        using var renderer = new Renderer();
        using var surface = SKSurface.Create(new SKImageInfo(1280, 720));
        var sprite = new CountingSprite();
        var image = test.Add(new Image(sprite).Sized(400));

        int PaintingsAfter(params float[] scales)
        {
            foreach (var scale in scales)
            {
                image.Scale = new Vector2(scale);
                renderer.Draw(test.Host, surface.Canvas);
            }

            return sprite.Paintings;
        }

        Assert.Equal(1, PaintingsAfter(1.02f, 1.04f, 1.06f, 1.08f));
        // The count runs on: the four changing scales shared one painting, and resting at 1.08
        // adds the second.
        Assert.Equal(2, PaintingsAfter(1.08f, 1.08f, 1.08f));
    }

    private sealed class CountingSprite() : Sprite("counting")
    {
        public int Paintings { get; private set; }

        public override Vector2 Size => new(100);

        public override void Paint(SKCanvas canvas, Vector2 size) => Paintings++;
    }
}
