/*
 * Draws images on a TestHost and compares the colours found at chosen points with expected hex
 * codes. Stripes builds the source textures out of square blocks of plain colour, so that a point
 * inside a stripe has one known colour, and Seen reads the drawn points in the order given and
 * joins their codes with spaces. Places where nothing is drawn read as #000000. The last test
 * works on textures without drawing them.
 */
using System.Numerics;
using Fernhollow.Engine.Drawing;
using Fernhollow.Engine.Layout;
using Fernhollow.Engine.Scenes;
using Fernhollow.Foundation.Ui.Images;
using Fernhollow.Testing;

namespace Fernhollow.Foundation.Tests.Ui;

public sealed class ImageTests : IDisposable
{
    private static readonly Color s_red = new(1, 0, 0), s_green = new(0, 1, 0), s_blue = new(0, 0, 1), s_pink = new(1, 0.5f, 0.5f);

    private readonly TestHost _host = new();

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData(RenderMode.Default, "#000080 #000080 #000000")]
    [InlineData(RenderMode.Recolor, "#0000ff #000080 #0000ff")]
    [InlineData(RenderMode.HueRecolor, "#8080ff #808080 #0000ff")]
    [InlineData(RenderMode.GrayscaleRecolor, "#ff8080 #000080 #00ff00")]
    [InlineData(RenderMode.FlatRecolor, "#0000ff #0000ff #0000ff")]
    [InlineData(RenderMode.TintReplace, "#ff8080 #808080 #0000ff")]
    public void Each_mode_recolours_pink_grey_and_green_in_its_own_way(RenderMode mode, string colors)
    {
        // Three stripes over a width of 300 put their middles at -100, 0 and 100, where the
        // colours are read. Default multiplies by the blue colour: pink (1, 0.5, 0.5) gives (0, 0,
        // 0.5), which is #000080, and green gives black.
        _host.Add(new AdvancedImage(Stripes(s_pink, Color.Gray, s_green))
        {
            RenderMode = mode,
            Color = s_blue,
            ColorTintSelect = s_green,
            TintStrictness_Boost = new Vector4(4, 2, 0, 1),
            Size = new Vector2(300, 100),
        });
        Assert.Equal(colors, Seen(new(-100, 0), new(0, 0), new(100, 0)));
    }

    [Fact]
    public void Images_share_a_material_and_keep_their_own_colours()
    {
        AdvancedImage Make(Color color, float x) => _host.Add(new AdvancedImage(Stripes(Color.White))
        {
            RenderMode = RenderMode.Recolor,
            DepthColors = 2,
            ColorCorrection = true,
            Color = color,
        }.Sized(200).At(Anchor.Center, x));
        var (left, right) = (Make(s_red, -200), Make(s_green, 200));
        // The two images differ in colour and yet hold the same material instance, so a colour
        // must not be written into the material, or one image would repaint the other.
        Assert.Same(left.Material, right.Material);
        Assert.Equal("Recolor X2 CC", left.Material?.Name);
        Assert.Equal(["_BLENDMODE_ALL", "_DEPTHSHADING_SINGLE", "COLOR_CORRECTION"], left.Material?.Keywords);
        Assert.Equal("#ff0000 #00ff00", Seen(left.WorldCenter, right.WorldCenter));

        left.Gradient = true;
        left.GradientDirection = 90;
        left.ColorMainGradient = s_blue;
        right.Saturation = -1;
        // The points at 95 and -95 lie 5 units inside the edges of a 200 high image, so about 2.5
        // percent of the other gradient colour is mixed in and the pattern leaves the low digits
        // open. Without saturation, green turns into its luma, 0.587 * 255 = 150, or 96 in hex.
        Assert.Matches("#f.000. #0.00f. #969696", Seen(new(-200, 95), new(-200, -95), right.WorldCenter));
    }

    [Theory]
    [InlineData(0, "#ff0000 #00ff00 #0000ff #ff0000")]
    [InlineData(100, "#00ff00 #0000ff #ff0000 #00ff00")]
    [InlineData(1000, "#00ff00 #0000ff #ff0000 #00ff00")]
    [InlineData(-100, "#0000ff #ff0000 #00ff00 #0000ff")]
    [InlineData(float.NaN, "#000000 #000000 #000000 #000000")]
    public void The_strip_slides_to_the_left_and_repeats(float offset, string colors)
    {
        // At a height of 100 the texture of 90 by 30 is 300 wide, so each stripe takes 100 and the
        // pattern repeats after 300. An offset of 1000 therefore looks like 1000 - 3 * 300 = 100.
        // With NaN nothing is drawn.
        var strip = new UVImage(Stripes(s_red, s_green, s_blue)) { PreserveAspect = true, MoveOffsetX = offset, OffsetX = 300 };
        _host.Add(strip.Sized(400, 100).At(Anchor.Center, Anchor.Left));
        Assert.Equal(colors, Seen(new(50, 0), new(150, 0), new(250, 0), new(350, 0)));
    }

    [Theory]
    [InlineData(UVImage.FillMethod.Vertical, 1, true, 0.5f, "##..")]
    [InlineData(UVImage.FillMethod.Radial90, 1, true, 0.3f, ".#..")]
    [InlineData(UVImage.FillMethod.Radial180, 0, false, 0.5f, ".#.#")]
    [InlineData(UVImage.FillMethod.Radial360, 1, true, 0.25f, "...#")]
    public void A_fill_starts_at_its_origin(UVImage.FillMethod method, int origin, bool clockwise, float amount, string quarters)
    {
        _host.Add(new UVImage(Stripes(Color.White))
        {
            ImageType = UVImage.Type.Filled,
            Method = method,
            FillOrigin = origin,
            FillClockwise = clockwise,
            FillAmount = amount,
        }.Sized(400).At(Anchor.Center));
        // The quarters are read as upper left, upper right, lower left, lower right. In the
        // Radial90 case the sweep turns 0.3 * 90 = 27 degrees clockwise from the upper edge around
        // the upper left corner. Seen from there, the middle of the upper right quarter lies at 18
        // degrees and is filled, while the upper left one lies at 45 and is not.
        var seen = Seen(new(-100, 100), new(100, 100), new(-100, -100), new(100, -100));
        Assert.Equal(quarters, string.Concat(seen.Split(' ').Select(color => color == "#ffffff" ? '#' : '.')));
    }

    [Fact]
    public void A_sliced_image_keeps_its_rim_for_the_eye_and_the_pointer()
    {
        var image = _host.Add(new UVImage(Stripes(s_red, Color.Clear, s_blue))
        {
            ImageType = UVImage.Type.Sliced,
            Border = new Insets(30, 0),
            AlphaHitTestMinimumThreshold = 0.5f,
        }.Sized(600, 100).At(Anchor.Center));
        // The rim keeps its 30 units, from -300 to -270, while the clear middle stretches. So -285
        // is red and can be hit, and -200 has an alpha of 0, below the threshold of 0.5.
        Assert.Equal("#ff0000 #000000 #0000ff", Seen(new(-285, 0), new(-200, 0), new(285, 0)));
        Assert.Equal((true, false), (image.Contains(new Vector2(-285, 0)), image.Contains(new Vector2(-200, 0))));
    }

    [Theory]
    [InlineData(UVImage.Type.Simple, false, "#00ff00 #00ff00")]
    [InlineData(UVImage.Type.Tiled, false, "#00ff00 #000000")]
    [InlineData(UVImage.Type.Tiled, true, "#0000ff #000000")]
    [InlineData(UVImage.Type.Filled, true, "#0000ff #0000ff")]
    public void A_material_tints_and_shades_a_scrolling_image(UVImage.Type type, bool shaded, string colors)
    {
        // Swaps green and blue. Yellow times the tint (0, 1, 1) gives green, which this shader
        // turns into blue, so the expected colours show whether both the tint and the shader took
        // part.
        var swap = new Shader("Swap", "uniform shader sprite; half4 main(float2 p) { return sprite.eval(p).rbga; }");
        var material = new Material(shaded ? swap : null);
        material.SetColor(Material.Tint, new Color(0, 1, 1));
        _host.Add(new UVImage(Stripes(new Color(1, 1, 0), Color.Black))
        {
            ImageType = type,
            Material = material,
            Position = new Vector2(-300, 0),
        }.Sized(600, 100));
        // The image starts at -300, so the points lie 75 and 105 units into it. Stretched, the
        // yellow half reaches to 300 and covers both. Tiled, the stripes are 30 wide, and 75 falls
        // on yellow but 105 on black.
        Assert.Equal(colors, Seen(new(-225, 0), new(-195, 0)));
    }

    [Fact]
    public void A_likeness_shows_a_hidden_branch()
    {
        var original = _host.Add(new Node { new ColorFill(s_red).Fill() }.Sized(100).Hidden());
        var copy = _host.Add(new Likeness(original).At(Anchor.Center, 300));
        Assert.Equal("#000000 #ff0000", Seen(original.WorldCenter, copy.WorldCenter));
    }

    [Fact]
    public void Textures_are_scaled_combined_and_read()
    {
        var small = TextureScale.ScalePoint(Stripes(Color.Black, Color.White), 2, 1);
        // Pixel 1 of 4 maps to 1 * 2 / 4 = 0.5, midway between the black and the white pixel.
        Assert.Equal("#808080", TextureScale.ScaleBilinear(small, 4, 1).GetPixel(1, 0).ToHtml());
        var combined = TextureCombine.Combine(Stripes(s_green, s_red), Stripes(s_blue.WithAlpha(0.5f)), new Vector2(30, 0), true);
        Assert.Equal(s_green, SpriteColorPicker.PickSpriteColor(combined, new Vector2(-1, 0)));
        // Picking counts from the middle of the sprite, so 1 falls on the red half, where blue
        // with an alpha of 0.5 was laid at x = 30. The pattern allows for rounding in the blend.
        Assert.Matches("#(7.|80)00(7.|8.)", SpriteColorPicker.PickSpriteColor(combined, new Vector2(1, 0)).ToHtml());

        var image = new Image(combined);
        image.ScaleNative(200);
        Assert.Equal(new Vector2(200, 100), image.Size);
    }

    private static Texture Stripes(params Color[] colors)
    {
        const int Side = 30;
        var texture = new Texture(Side * colors.Length, Side);
        // Walks column by column: for i = 1000, x is 33, y is 10, and 33 / 30 picks colour 1.
        for (var i = 0; i < texture.Width * Side; i++)
        {
            texture.SetPixel(i / Side, i % Side, colors[i / Side / Side]);
        }

        return texture;
    }

    private string Seen(params Vector2[] points) => string.Join(' ', _host.ColorsAt(points).Select(color => color.ToHtml()));
}
