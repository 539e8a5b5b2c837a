using SkiaSharp;

namespace Fernhollow.Engine.Drawing;

/// <summary>The rasters that a frame lacks, made on other cores.</summary>
/// <remarks>
/// What is on show is made side by side while the frame waits. What is only fading in is left out until a fixed time has passed, in which
/// the other cores are usually done. So a frame comes out the same however long its rasters took, and however often it is drawn.
/// </remarks>
internal sealed class RasterOrders
{
    /// <summary>What only fades in is left out for so many frames, and at least for so long.</summary>
    private const int LeadFrames = 3;

    private static readonly TimeSpan s_lead = TimeSpan.FromMilliseconds(45), s_keeping = TimeSpan.FromSeconds(1);

    private readonly Dictionary<Key, Order> _orders = [];
    private long _frame, _lastFrame = -LeadFrames;
    private TimeSpan _now;
    private bool _isAfterGap, _takesAll;

    /// <summary>Whether something was left out, so that another frame must follow.</summary>
    public bool IsShort { get; private set; }

    /// <summary>Whether the frame needs rasters that are under way, and must be recorded anew to hold them.</summary>
    public bool IsUrgent { get; private set; }

    /// <summary>Notes a frame with nothing new to show.</summary>
    public void Rest(long frame) => _lastFrame = frame;

    public void BeginFrame(long frame, TimeSpan now)
    {
        // If frames went by undrawn, what they would have ordered is due.
        _isAfterGap = frame - _lastFrame >= LeadFrames;
        (_frame, _now, IsShort, IsUrgent, _takesAll) = (frame, now, false, false, false);
    }

    /// <summary>Begins to record the frame anew, this time with all that it needs.</summary>
    public void BeginAgain() => (IsShort, IsUrgent, _takesAll) = (false, false, true);

    public void EndFrame()
    {
        _lastFrame = _frame;
        if (_orders.Count > 0)
        {
            DropForgotten();
        }
    }

    /// <summary>The sprite's raster, or null while the frame has to do without it.</summary>
    public Raster? Get(Sprite sprite, Vector2 size, float pixelsPerUnit, bool canWait = false)
    {
        if (RasterCache.Find(sprite, size, pixelsPerUnit) is { } known)
        {
            return known;
        }

        var key = KeyOf(sprite, size, pixelsPerUnit);
        if (!_orders.TryGetValue(key, out var order))
        {
            _orders[key] = order = new Order(Rasteriser.Begin(sprite, size, key.Width, key.Height), _frame + LeadFrames, _now + s_lead)
            {
                LeftOutIn = _frame,
            };
        }

        if (canWait && !order.IsNeeded && !_isAfterGap && (_frame < order.DueFrame || _now < order.DueTime))
        {
            order.LeftOutIn = _frame;
            IsShort = true;
            return null;
        }

        // Where the same picture stands twice, one copy fading, the frame must hold both or neither.
        if (!_takesAll && (!order.Pixels.IsCompleted || order.LeftOutIn == _frame))
        {
            order.IsNeeded = true;
            IsUrgent = true;
            return null;
        }

        _orders.Remove(key);
        return RasterCache.Add(sprite, size, order.Pixels.GetAwaiter().GetResult());
    }

    /// <summary>Whether the raster is under way.</summary>
    public bool Has(Sprite sprite, Vector2 size, float pixelsPerUnit) => _orders.ContainsKey(KeyOf(sprite, size, pixelsPerUnit));

    private static Key KeyOf(Sprite sprite, Vector2 size, float pixelsPerUnit) =>
        new(sprite, size, RasterCache.Pixels(size.X * pixelsPerUnit), RasterCache.Pixels(size.Y * pixelsPerUnit));

    /// <summary>Drops what was ordered for a screen that went before it had come.</summary>
    private void DropForgotten()
    {
        foreach (var (key, order) in _orders)
        {
            if (order.Pixels.IsCompleted && _now > order.DueTime + s_keeping)
            {
                _orders.Remove(key);
                if (order.Pixels.IsCompletedSuccessfully)
                {
                    order.Pixels.Result.Dispose();
                }
            }
        }
    }

    private readonly record struct Key(Sprite Sprite, Vector2 Size, int Width, int Height);

    private sealed record Order(Task<SKImage> Pixels, long DueFrame, TimeSpan DueTime)
    {
        /// <summary>The last frame that was recorded, at first, without it.</summary>
        public long LeftOutIn { get; set; }

        /// <summary>Whether the frame on its way cannot do without it.</summary>
        public bool IsNeeded { get; set; }
    }
}
