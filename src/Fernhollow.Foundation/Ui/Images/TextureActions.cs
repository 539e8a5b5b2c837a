/*
 * Works on textures pixel by pixel on the CPU. The picker reads one pixel, Combine writes into the
 * background it is given, and the scalers leave their source alone and fill a new texture through
 * Fill. Cost therefore grows with the number of pixels touched.
 */
namespace Fernhollow.Foundation.Ui.Images;

/// <summary>Reads a sprite's colour at a point.</summary>
public static class SpriteColorPicker
{
    /// <summary>The position counts from the middle of the sprite at its natural size.</summary>
    public static Color PickSpriteColor(Sprite sprite, Vector2 position)
    {
        var texture = sprite as Texture ?? sprite.ToTexture();
        // Moves the origin from the middle to the corner: in a 64 by 64 texture, position (0, 0)
        // reads pixel (32, 32).
        var pixel = position + texture.Size / 2;
        return texture.GetPixel((int)pixel.X, (int)pixel.Y);
    }
}

/// <summary>Lays one texture over another.</summary>
public static class TextureCombine
{
    /// <summary>Writes the overlay into the background, which shows through translucent pixels only if they are merged.</summary>
    public static Texture Combine(Texture textureBackground, Texture textureOverlay, Vector2 textureOverlayOffset, bool mergeAlphaPixel)
    {
        var (left, bottom) = ((int)textureOverlayOffset.X, (int)textureOverlayOffset.Y);
        // Checked before the first write, so a rejected overlay leaves the background untouched.
        if (!new Rect(default, textureBackground.Size).Contains(new Rect(new Vector2(left, bottom), textureOverlay.Size)))
        {
            throw new ArgumentOutOfRangeException(nameof(textureOverlayOffset), "The overlay must lie inside the background.");
        }

        for (var y = 0; y < textureOverlay.Height; y++)
        {
            for (var x = 0; x < textureOverlay.Width; x++)
            {
                var (over, under) = (textureOverlay.GetPixel(x, y), textureBackground.GetPixel(left + x, bottom + y));
                // An overlay alpha of 0.25 takes a quarter of the overlay and three quarters of
                // the background. Without merging, even a fully transparent pixel replaces what
                // was there.
                textureBackground.SetPixel(left + x, bottom + y, mergeAlphaPixel ? Color.Lerp(over, under, 1 - over.A) : over);
            }
        }

        // This is the same texture that was passed in, now changed, and not a copy.
        return textureBackground;
    }
}

/// <summary>Copies textures to other sizes.</summary>
public static class TextureScale
{
    /// <summary>
    /// The casts to float matter, as whole-number division would make every share 0.
    /// </summary>
    public static Texture ScaleBilinear(Texture source, int targetWidth, int targetHeight) => Fill(
        new Texture(targetWidth, targetHeight, source.Name),
        (x, y) => source.GetPixelBilinear(x / (float)targetWidth, y / (float)targetHeight));

    /// <summary>
    /// Multiplying before dividing keeps the whole-number result exact: from width 4 to 8, column 5
    /// reads 4 * 5 / 8 = 2.
    /// </summary>
    public static Texture ScalePoint(Texture source, int targetWidth, int targetHeight) => Fill(
        new Texture(targetWidth, targetHeight, source.Name) { Smooth = false },
        (x, y) => source.GetPixel(source.Width * x / targetWidth, source.Height * y / targetHeight));

    private static Texture Fill(Texture target, Func<int, int, Color> colorAt)
    {
        for (var y = 0; y < target.Height; y++)
        {
            for (var x = 0; x < target.Width; x++)
            {
                target.SetPixel(x, y, colorAt(x, y));
            }
        }

        return target;
    }
}
