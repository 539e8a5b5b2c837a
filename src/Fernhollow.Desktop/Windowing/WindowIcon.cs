using SkiaSharp;
using Svg.Skia;

namespace Fernhollow.Desktop.Windowing;

/// <summary>The window's icon.</summary>
internal static class WindowIcon
{
    private const int Side = 256;

    public static SKBitmap Render()
    {
        using var file = typeof(WindowIcon).Assembly.GetManifestResourceStream("icon.svg")!;
        using var svg = new SKSvg();
        using var surface = SKSurface.Create(new SKImageInfo(Side, Side));
        surface.Canvas.DrawPicture(svg.Load(file));

        var icon = new SKBitmap(Side, Side, SKColorType.Bgra8888, SKAlphaType.Unpremul);
        surface.ReadPixels(icon.Info, icon.GetPixels(), icon.RowBytes, 0, 0);
        return icon;
    }
}
