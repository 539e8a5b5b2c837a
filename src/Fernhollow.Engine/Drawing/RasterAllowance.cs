namespace Fernhollow.Engine.Drawing;

/// <summary>How much a frame may rasterise of what can wait, because a coarser picture stands in for it or it is only fading in.</summary>
/// <remarks>It counts pixels and the host's frames, not time, so that a frame comes out the same however often it is drawn.</remarks>
internal sealed class RasterAllowance
{
    public const long PixelsPerFrame = 130_000;

    /// <summary>What even the smallest raster costs, in pixels.</summary>
    private const long Overhead = 8_000;

    private long _frame, _left;

    /// <summary>Whether something was put off, so that another frame must follow.</summary>
    public bool IsOverdrawn { get; private set; }

    /// <summary>Notes a frame with nothing new to show, whose share lapses.</summary>
    public void Rest(long frame)
    {
        _frame = frame;
        _left = 0;
    }

    /// <summary>Frames that were due but not drawn leave their share to this one.</summary>
    public void BeginFrame(long frame)
    {
        if (frame != _frame)
        {
            _left = PixelsPerFrame * Math.Max(1, frame - _frame);
        }

        _frame = frame;
        IsOverdrawn = false;
    }

    public bool TrySpend(long pixels)
    {
        if (_left <= 0)
        {
            IsOverdrawn = true;
            return false;
        }

        _left -= pixels + Overhead;
        return true;
    }
}
