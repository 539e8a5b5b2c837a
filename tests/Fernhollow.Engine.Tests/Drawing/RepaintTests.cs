/*
 * Compares partial repaints with whole ones, pixel by pixel, over random changes and some chosen
 * cases. RepaintCheck does the comparing: Fault gives null when the pictures agree, and Repainted
 * then tells how many pixels were renewed. It remembers the frame before, so the order and number
 * of its calls matter. The last test sets the renderer's own drawing of turned pictures against
 * Skia's.
 */
using Fernhollow.Testing;
using SkiaSharp;

namespace Fernhollow.Engine.Tests.Drawing;

public sealed class RepaintTests : IDisposable
{
    /// <summary>
    /// The odd width keeps the layout from falling on whole pixels throughout.
    /// </summary>
    private readonly TestHost _test = new(options => options with { PixelWidth = 481, PixelHeight = 270 });
    private readonly RepaintCheck _check = new();

    public void Dispose()
    {
        _check.Dispose();
        _test.Dispose();
    }

    [Theory, InlineData(1), InlineData(2), InlineData(3)]
    public void Whatever_changes_a_partial_repaint_gives_the_pixels_of_a_whole_one(int seed)
    {
        // A fixed seed makes a failure repeatable, as long as the random calls keep their number
        // and order.
        var chance = new Random(seed);
        float Between(float least, float most) => float.Lerp(least, most, chance.NextSingle());
        Color AnyColor() => new(Between(0, 1), Between(0, 1), Between(0, 1));
        // One sprite with a clear ground and one with a solid ground, since only the solid one can
        // hide what lies behind it.
        Sprite[] sprites = [new Blot(SKColors.Transparent), new Blot(SKColors.Teal)];
        // Shared by the nodes that use it, so one change of "glow" must repaint several places at
        // once.
        var material = new Material(
            new Shader("Glow", "uniform shader sprite; uniform float4 glow; half4 main(float2 p) { return sprite.eval(p) * glow.x; }"));
        Func<Node>[] kinds =
        [
            () => new Image(sprites[0]), () => new Image(sprites[1]) { Mode = ImageMode.Stretch },
            () => new Image(sprites[0]) { Mode = ImageMode.Tile }, () => new Image(sprites[1]) { Mask = sprites[0] },
            () => new Image(sprites[0]) { Material = material },
            () => new Image(sprites[1]) { FillDirection = FillDirection.Clockwise, FillAmount = 0.6f },
            () => new ColorFill(AnyColor()) { OpaqueWithin = 20 }, () => new ColorFill(AnyColor()) { CornerRadius = 90 },
            () => new TextNode("Fern") { FontSize = 200, Outline = AnyColor() },
            () => new Node { ClipsChildren = true, Children = [new Image(sprites[1]).Sized(500).At(Anchor.TopLeft)] },
        ];
        // A change that does not suit the node's type does nothing. Rotation is 0 and alpha 1
        // about half of the time, so nodes keep returning to the upright and opaque state.
        Action<Node>[] changes =
        [
            node => node.Position += new Vector2(Between(-9, 9), Between(-9, 9)), node => node.Active = !node.Active,
            node => node.Rotation = chance.Next(2) * Between(-180, 180), node => node.Scale = new Vector2(Between(0.6f, 1.4f)),
            node => node.Alpha = Math.Min(1, Between(0, 2)), node => node.GreyScale = chance.Next(4) == 0,
            node => node.SortingOrder = chance.Next(-1, 2), _ => material.SetFloat("glow", Between(0, 1)),
            node => (node as TextNode)?.Text = $"F{chance.Next(10)}rn", node => (node as Image)?.Color = AnyColor(),
            node => (node as Image)?.FillAmount = Between(0.2f, 1.5f), node => (node as Image)?.TileShift = new Vector2(Between(0, 99)),
        ];
        // Three of each of the ten kinds, 30 nodes, large enough to overlap.
        var nodes = Enumerable.Range(0, 3 * kinds.Length).Select(i => _test.Add(
            kinds[i % kinds.Length]().Sized(Between(100, 700), Between(100, 700)).At(new Vector2(Between(0, 1), Between(0, 1))))).ToList();

        for (var frame = 0; frame < 300; frame++)
        {
            changes[chance.Next(changes.Length)](nodes[chance.Next(nodes.Count)]);
            _test.Step();
            // Checked after each single change, so a failure points to the change that caused it.
            Assert.Null(_check.Fault(_test.Host));
        }
    }

    [Fact]
    public void Only_the_surroundings_of_a_change_that_shows_are_repainted()
    {
        var sprite = new Blot(SKColors.Transparent);
        var (hidden, shown) = (_test.Add(new Image(sprite).Sized(100)), _test.Add(new Image(sprite).Sized(100).At(Anchor.Left)));
        // Covers the picture in the middle completely but does not reach the one at the left edge.
        _test.Add(new ColorFill(Color.White) { OpaqueWithin = 0 }.Sized(900));

        int RepaintedAfter(Action change)
        {
            change();
            Assert.Null(_check.Fault(_test.Host));
            return _check.Repainted;
        }

        // The first check has no earlier frame to build on and paints everything, even though
        // nothing changed. The calls below rely on it having run.
        Assert.Equal(481 * 270, RepaintedAfter(() => { }));
        Assert.Equal(0, RepaintedAfter(() => hidden.Rotation = 30));
        Assert.InRange(RepaintedAfter(() => shown.Rotation = 30), 1, 48 * 48);
        // A new size leaves nothing to reuse, so all of the smaller picture is painted.
        Assert.Equal(480 * 270, RepaintedAfter(() => _test.Resize(480, 270)));
    }

    [Fact]
    public void Copies_of_a_picture_sharpen_together_though_one_is_translucent()
    {
        var sprite = new Blot(SKColors.Transparent);
        var copies = new Node { new Image(sprite) { Alpha = 0.9f }.Sized(500), new Image(sprite).Sized(500).At(Anchor.Left) };
        _test.Add(copies.Fill());
        for (var frame = 0; frame < 8; frame++)
        {
            // Four frames at full size, then four at 0.7, so that the copies settle, change size
            // and settle again.
            copies.Scale = new Vector2(frame < 4 ? 1 : 0.7f);
            _test.Step();
            Assert.Null(_check.Fault(_test.Host));
        }
    }

    /// <summary>
    /// A clip of 500 cuts the picture of 900, while 1500 leaves it whole. The last case doubles the
    /// pixels of the screen.
    /// </summary>
    [Theory, InlineData(500, 1), InlineData(1500, 1), InlineData(1500, 2)]
    public void A_turned_picture_looks_as_Skia_draws_it(float clip, int density)
    {
        _test.Resize(481 * density, 270 * density);
        _test.Add(new ColorFill(Color.Gray).Fill());
        var image = new Image(new Blot(SKColors.Transparent)) { Rotation = 25, Scale = new(-1.1f, 0.9f), Color = new(1, 0.7f, 0.2f, 0.8f) };
        var frame = new Node { ClipsChildren = true, Children = [image.Sized(900)] }.Sized(clip);
        var holder = _test.Add(new Node { frame }.Fill());
        var ours = _test.Pixels();

        // Within a turned clip the picture is left to Skia.
        holder.ClipsChildren = true;
        // The two turns cancel out, so the picture stays where it was and only the holder's clip
        // is turned.
        holder.Rotation = 45;
        frame.Rotation = -45;
        // The worst pixel counts, and 4 steps of 255 in a channel are allowed for differences in
        // rounding.
        Assert.InRange(ours.Zip(_test.Pixels(), Difference).Max(), 0, 4);

        static int Difference(SKColor a, SKColor b) =>
            Math.Max(Math.Abs(a.Red - b.Red), Math.Max(Math.Abs(a.Green - b.Green), Math.Abs(a.Blue - b.Blue)));
    }

    private sealed class Blot(SKColor ground) : Sprite("blot")
    {
        public override Vector2 Size => new(100);

        public override void Paint(SKCanvas canvas, Vector2 size)
        {
            using var paint = new SKPaint { IsAntialias = true, Color = SKColors.Orange };
            // Clear replaces instead of blending, so a transparent ground stays transparent. The
            // smaller oval lies off the centre, which makes a mirrored or wrongly turned copy look
            // different.
            canvas.Clear(ground);
            canvas.DrawOval(size.X / 2, size.Y / 2, 0.45f * size.X, 0.3f * size.Y, paint);
            paint.Color = SKColors.Blue.WithAlpha(150);
            canvas.DrawOval(0.4f * size.X, 0.3f * size.Y, 0.2f * size.X, 0.25f * size.Y, paint);
        }
    }
}
