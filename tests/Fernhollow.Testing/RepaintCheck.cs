using System.Runtime.InteropServices;
using SkiaSharp;

namespace Fernhollow.Testing;

/// <summary>Holds a picture that is only repainted where it changed, as the window's is, against one that is painted whole.</summary>
public sealed class RepaintCheck : IDisposable
{
    // Two renderers that see the same frames, since how a sprite is drawn depends on whether its scale has come to rest.
    private readonly Renderer _partial = new(), _whole = new();
    private SKSurface? _kept, _fresh;
    private SKImageInfo _format;

    /// <summary>How many pixels the last frame repainted.</summary>
    public int Repainted { get; private set; }

    /// <summary>Draws the host's frame both ways, and tells how the pictures differ if they do.</summary>
    public string? Fault(GameHost host)
    {
        var format = new SKImageInfo(host.Viewport.PixelWidth, host.Viewport.PixelHeight);
        if (_kept is null || _fresh is null || format != _format)
        {
            DropSurfaces();
            _kept = SKSurface.Create(format);
            _fresh = SKSurface.Create(format);
            _format = format;
        }

        Repainted = _partial.DrawChanges(host, _kept.Canvas).ToArray().Sum(patch => patch.Width * patch.Height);

        // Shows up whatever claims to be opaque and is not.
        _fresh.Canvas.Clear(SKColors.Magenta);
        _whole.Draw(host, _fresh.Canvas);
        using SKPixmap kept = _kept.PeekPixels(), fresh = _fresh.PeekPixels();
        return Difference(MemoryMarshal.Cast<byte, SKColor>(kept.GetPixelSpan()), MemoryMarshal.Cast<byte, SKColor>(fresh.GetPixelSpan()));
    }

    public void Dispose()
    {
        _partial.Dispose();
        _whole.Dispose();
        DropSurfaces();
    }

    private string? Difference(ReadOnlySpan<SKColor> kept, ReadOnlySpan<SKColor> fresh)
    {
        var at = MemoryMarshal.AsBytes(kept).CommonPrefixLength(MemoryMarshal.AsBytes(fresh)) / _format.BytesPerPixel;
        return at == kept.Length
            ? null
            : $"Pixel {at % _format.Width}, {at / _format.Width} is {kept[at]} after a partial repaint and {fresh[at]} after a whole one.";
    }

    private void DropSurfaces()
    {
        _kept?.Dispose();
        _fresh?.Dispose();
    }
}
