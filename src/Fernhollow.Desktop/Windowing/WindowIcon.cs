/*
 * Paints the icon from the logo atlas into a bitmap, which stays blank if atlas or picture is not
 * found.
 */
using Fernhollow.Engine.Assets;
using SkiaSharp;

namespace Fernhollow.Desktop.Windowing;

/// <summary>The window's icon.</summary>
internal static class WindowIcon
{
    private const int Side = 256;

    public static SKBitmap Render()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Side, Side));
        var logos = Atlas.FromFolder(Path.Combine(HostOptions.ShippedContent, "art", "LogoAtlas"));
        logos?.Find(nameof(WindowIcon))?.Paint(surface.Canvas, new Vector2(Side));

        // Skia draws premultiplied; ReadPixels converts to the straight alpha and channel order
        // that GameWindow.SetIcon declares to SDL.
        var icon = new SKBitmap(Side, Side, SKColorType.Bgra8888, SKAlphaType.Unpremul);
        surface.ReadPixels(icon.Info, icon.GetPixels(), icon.RowBytes, 0, 0);
        return icon;
    }
}
