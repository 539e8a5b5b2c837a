using SkiaSharp;

namespace Fernhollow.Engine.Drawing;

/// <summary>The rasters that a frame lacks, made on other cores.</summary>
/// <remarks>
/// What is on show is made side by side while the frame waits. What is only fading in is left out until all that was ordered with it is
/// done, but no longer than the other cores usually need. That is judged once a frame, which so comes out the same however often it is drawn.
/// </remarks>
internal sealed class RasterOrders
{
    /// <summary>What only fades in may be left out for so many frames, and at least for so long.</summary>
    private const int LeadFrames = 3;

    private static readonly TimeSpan s_leastLead = TimeSpan.FromMilliseconds(45), s_leadForEach = TimeSpan.FromMilliseconds(1.5);
    private static readonly TimeSpan s_keeping = TimeSpan.FromSeconds(1);

    /// <summary>Orders queue up apart from the thread pool's other work, and leave a core to the game's own thread and one to the desktop.</summary>
    private static readonly TaskScheduler s_otherCores = new ConcurrentExclusiveSchedulerPair(
        TaskScheduler.Default, maxConcurrencyLevel: Math.Max(1, Environment.ProcessorCount - 2)).ConcurrentScheduler;

    private readonly Dictionary<Key, Order> _orders = [];
    private long _frame, _lastFrame = -LeadFrames;
    private TimeSpan _now;
    private Batch _batch = new();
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
        _frame = frame;
        _now = now;
        IsShort = false;
        IsUrgent = false;
        _takesAll = false;
        _batch = _batch.Count == 0 ? _batch : new Batch();
    }

    /// <summary>Begins to record the frame anew, this time with all that it needs.</summary>
    public void BeginAgain()
    {
        IsShort = false;
        IsUrgent = false;
        _takesAll = true;
    }

    public void EndFrame()
    {
        _lastFrame = _frame;
        if (_orders.Count > 0)
        {
            DropForgotten();
        }
    }

    /// <summary>The sprite's raster, or null while the frame has to do without it.</summary>
    /// <param name="isUnseen">It is drawn too faintly to show, so no frame ever waits for it.</param>
    public Raster? Get(Sprite sprite, Vector2 size, float pixelsPerUnit, bool canWait = false, bool isUnseen = false)
    {
        if (RasterCache.Find(sprite, size, pixelsPerUnit) is { } known)
        {
            return known;
        }

        var key = KeyOf(sprite, size, pixelsPerUnit);
        if (!_orders.TryGetValue(key, out var order))
        {
            _batch.JudgedIn = _frame;
            var make = Rasteriser.Prepare(sprite, size, key.Width, key.Height);
            _orders[key] = order = new Order(make, _batch) { LeftOutIn = _frame };
            _batch.Count++;
            _batch.DueFrame = _frame + LeadFrames;
            _batch.DueTime = _now + TimeSpan.FromTicks(Math.Max(s_leastLead.Ticks, _batch.Count * s_leadForEach.Ticks));
        }

        var isEarly = !order.IsNeeded && !_isAfterGap && !order.Batch.IsDue(_frame, _now);
        if ((canWait && isEarly) || (isUnseen && !order.IsReady))
        {
            order.LeftOutIn = _frame;
            IsShort = true;
            return null;
        }

        // Where the same picture stands twice, one copy fading, the frame must hold both or neither.
        if (!_takesAll && (!order.IsReady || order.LeftOutIn == _frame))
        {
            order.IsNeeded = true;
            IsUrgent = true;
            return null;
        }

        _orders.Remove(key);
        return RasterCache.Add(sprite, size, order.Take());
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
            if (order.IsReady && _now > order.Batch.DueTime + s_keeping)
            {
                _orders.Remove(key);
                order.Drop();
            }
        }
    }

    private readonly record struct Key(Sprite Sprite, Vector2 Size, int Width, int Height);

    /// <summary>What was ordered in one frame, which comes in together.</summary>
    private sealed class Batch
    {
        private int _done;
        private bool _isDue;

        public int Count { get; set; }

        /// <summary>The last frame that has found out whether it is due.</summary>
        public long JudgedIn { get; set; }

        public long DueFrame { get; set; }

        public TimeSpan DueTime { get; set; }

        public void CountDone() => Interlocked.Increment(ref _done);

        public bool IsDue(long frame, TimeSpan now)
        {
            if (JudgedIn != frame)
            {
                JudgedIn = frame;
                _isDue = _isDue || Volatile.Read(ref _done) == Count || (frame >= DueFrame && now >= DueTime);
            }

            return _isDue;
        }
    }

    /// <summary>A raster that is made by the first thread with time for it, which may be the one that needs it.</summary>
    private sealed class Order
    {
        private readonly Func<SKImage> _make;
        private readonly Task<SKImage?> _elsewhere;
        private int _isTaken;

        public Order(Func<SKImage> make, Batch batch)
        {
            (_make, Batch) = (make, batch);
            _elsewhere = Task.Factory.StartNew(Make, CancellationToken.None, TaskCreationOptions.DenyChildAttach, s_otherCores);
        }

        public Batch Batch { get; }

        /// <summary>The last frame that was recorded, at first, without it.</summary>
        public long LeftOutIn { get; set; }

        /// <summary>Whether the frame on its way cannot do without it.</summary>
        public bool IsNeeded { get; set; }

        public bool IsReady => _elsewhere.IsCompleted;

        public SKImage Take() => IsMine() ? _make() : _elsewhere.GetAwaiter().GetResult()!;

        /// <summary>Frees what was made and never taken.</summary>
        public void Drop() => (_elsewhere.IsCompletedSuccessfully ? _elsewhere.Result : null)?.Dispose();

        private SKImage? Make()
        {
            var made = IsMine() ? _make() : null;
            Batch.CountDone();
            return made;
        }

        private bool IsMine() => Interlocked.Exchange(ref _isTaken, 1) == 0;
    }
}
