/*
 * Moves the list by drags, wheel turns, coasting and timed snaps, which all write View.Position, a
 * share of the scroll range that starts at 0. A drag or wheel turn first halts the running
 * routine, then feeds ScrollDelta and records a velocity. Letting go runs Coast, which ends in
 * Settle, or goes straight to Settle when the list is out of bounds. Settle picks the resting
 * place and SnapTo eases towards it. Run stops the previous routine before starting another, while
 * the update damps the shared velocity.
 */
namespace Fernhollow.Foundation.Ui.UiLists;

// Dragging, the wheel, inertia and snapping.
public partial class ScrollListControl : IDragHandler, IWheelHandler, IUpdate
{
    public const float ListLowerBound = 0;

    private const float HeldDamping = 25, EdgeStiffness = 10;
    private const float WheelDelay = 0.2f, WheelMomentum = 0.1f;
    private const float RestingSpeed = 0.01f, SnappingSpeed = 10, ReboundSpeed = 100;
    private const float ShortestSnap = 0.5f, SnapSecondsPerRange = 0.25f;

    private static readonly Curve s_snapCurve = new(new CurveKey(0, 0, OutWeight: 0.3f), new CurveKey(1, 1, InWeight: 1));

    private Routine? _activeRoutine;
    /// <summary>
    /// Pointer movement per second along the list; a positive value lowers the position.
    /// </summary>
    private float _scrollVelocity;
    private bool _dragging;

    /// <summary>What a finished scroll comes to rest on.</summary>
    public enum SnappingMode { None, Item, Page }

    public SnappingMode Snapping { get; set; }

    public bool UseDragThreshold { get; set; }

    public float SnapSpeed { get; set; } = 1;

    public float Damping { get; set; } = 3;

    /// <summary>How softly the list resists a pull beyond its ends.</summary>
    public float Elasticity { get; set; } = 0.25f;

    /// <summary>The last position at rest. It lies above 1 where the last page or line is to start the viewport.</summary>
    public float ListUpperBound => Math.Max(1, Snapping switch
    {
        SnappingMode.Page when View.TotalPageCount > 1 =>
            View.GetNormalizedForwardPosition(View.VisibleElements * (View.TotalPageCount - 1)),
        SnappingMode.Item when EndsBetweenLines =>
            View.GetNormalizedForwardPosition(View.ElementsSide * (int)(View.GetScrollRange() + 1) + 1),
        _ => 1,
    });

    public bool OutOfBounds => View.Position < ListLowerBound || View.Position > ListUpperBound;

    bool IDragHandler.UsesDragThreshold => UseDragThreshold;

    private bool EndsBetweenLines =>
        View is { LastPageFillRate: < 1, PageSpacing: not 0, TotalPageCount: > 1 } or { ViewportElementForwardPadding: > 0 };

    /// <summary>
    /// Steps by ElementsSide items. A target outside the list is dropped without stopping a running
    /// scroll: from item 9 of 12, a step of 3 leads to 12 and does nothing.
    /// </summary>
    public void SnapToNextItem() => SnapIfWithin(View.ElementIndex + View.ElementsSide, Count, SnapToItem);

    public void SnapToPreviousItem() => SnapIfWithin(View.ElementIndex - View.ElementsSide, Count, SnapToItem);

    public void SnapToNextPage() => SnapIfWithin(View.PageIndex + 1, View.TotalPageCount, SnapToPage);

    public void SnapToPreviousPage() => SnapIfWithin(View.PageIndex - 1, View.TotalPageCount, SnapToPage);

    public void SnapToItem(int item) => Run(SnapTo(RestingPlace(item)));

    /// <summary>
    /// With 4 visible elements, page 2 starts at item 8.
    /// </summary>
    public void SnapToPage(int page) => SnapToItem(page * View.VisibleElements);

    void IDragHandler.OnBeginDrag(PointerEvent pointer)
    {
        _dragging = true;
        Halt();
    }

    void IDragHandler.OnDrag(PointerEvent pointer)
    {
        var delta = View.ScrollDirection.Of(View.Reverse ? -pointer.Delta : pointer.Delta);
        ScrollDelta(delta);
        var speed = Time.Delta > 0 ? delta / Time.Delta : 0;
        // Keeps the faster reading in one direction, so a slow last movement does not erase a
        // flick, yet lets a reversal take over at once: after 300, a reading of 100 leaves 300,
        // but -120 gives -120.
        _scrollVelocity = delta > 0 ? Math.Max(_scrollVelocity, speed) : Math.Min(_scrollVelocity, speed);
    }

    void IDragHandler.OnEndDrag(PointerEvent pointer)
    {
        _dragging = false;
        LetGo(delay: 0);
    }

    bool IWheelHandler.AcceptsWheel(PointerEvent pointer) => !_dragging;

    void IWheelHandler.OnWheel(PointerEvent pointer)
    {
        Halt();
        var delta = pointer.Wheel.Y * (View.Reverse ? ScrollView.WheelStep : -ScrollView.WheelStep);
        ScrollDelta(delta);
        _scrollVelocity = delta * WheelMomentum;
        // The velocity is damped during the delay as well, and another wheel turn halts this
        // routine and starts the wait again.
        LetGo(WheelDelay);
    }

    /// <summary>
    /// In a frame of 0.02 seconds, a damping of 3 keeps 94% of the velocity and the held value of
    /// 25 keeps half. The Max stops a long frame from reversing the movement.
    /// </summary>
    void IUpdate.Update() => _scrollVelocity *= Math.Max(0, 1 - (_dragging || OutOfBounds ? HeldDamping : Damping) * Time.Delta);

    private static void SnapIfWithin(int target, int count, Action<int> snap)
    {
        if (target >= 0 && target < count)
        {
            snap(target);
        }
    }

    private void Halt()
    {
        _scrollVelocity = 0;
        _activeRoutine?.Stop();
    }

    private void Run(IEnumerator<Wait> steps)
    {
        _activeRoutine?.Stop();
        _activeRoutine = StartRoutine(steps);
    }

    private void LetGo(float delay) => Run(OutOfBounds ? Settle() : Coast(delay));

    private void ScrollDelta(float delta)
    {
        // The scale taken from LocalToWorld brings the range into the pointer's units, so that a
        // scaled list still keeps pace with the pointer.
        var range = View.GetScrollRangeLength() * Vector2.TransformNormal(Vector2.UnitX, LocalToWorld).Length();
        if (range == 0)
        {
            return;
        }

        var step = -delta / range;
        var target = View.Position + step;

        // Both count from the bound that the step nears, or a long step from the other end would be resisted all the way.
        var (before, after) = target < 0.5f ? (-View.Position, -target) : (View.Position - ListUpperBound, target - ListUpperBound);
        if (after > 0)
        {
            // Only the part of the step that lies beyond the bound meets resistance.
            var resistance = 1 / (range * EdgeStiffness * after * after * after / Elasticity + 1);
            // Take a range of 1000, an elasticity of 0.25 and an upper bound of 1. A step of 0.2
            // from 0.9 aims at 1.1, so before is -0.1, after is 0.1 and resistance is 1/41. Half
            // of the step lies beyond the bound, which shrinks it to about 0.102, and the list
            // stops near 1.002.
            step *= float.Lerp(1, resistance, before >= 0 ? 1 : after / (after - before));
        }

        View.Position += step;
    }

    private IEnumerator<Wait> Coast(float delay)
    {
        if (delay > 0)
        {
            yield return Wait.Seconds(delay);
        }

        // The limit is chosen anew each frame. Beyond a bound it is the highest, so coasting soon
        // gives way to the return.
        while (Math.Abs(_scrollVelocity) > (OutOfBounds ? ReboundSpeed : Snapping == SnappingMode.None ? RestingSpeed : SnappingSpeed))
        {
            ScrollDelta(_scrollVelocity * Time.Delta);
            yield return Wait.Frame;
        }

        yield return Wait.For(Settle());
    }

    private IEnumerator<Wait> Settle()
    {
        // Returning to the nearer bound comes before snapping, and happens even when Snapping is
        // None.
        if (OutOfBounds)
        {
            yield return Wait.For(SnapTo(Math.Clamp(View.Position, ListLowerBound, ListUpperBound)));
        }
        else if (Snapping != SnappingMode.None)
        {
            var nearest = Snapping == SnappingMode.Page ? View.PageIndex * View.VisibleElements : View.ElementIndex;
            yield return Wait.For(SnapTo(RestingPlace(nearest)));
        }
    }

    /// <summary>
    /// The clamp keeps items near the end from drawing the list past its last resting position.
    /// </summary>
    private float RestingPlace(int item) =>
        View.GetScrollRange() == 0 ? 0 : Math.Clamp(View.GetNormalizedForwardPosition(item), 0, ListUpperBound);

    private IEnumerator<Wait> SnapTo(float target)
    {
        var start = View.Position;
        // At a SnapSpeed of 1, a snap across a distance of 1 takes 0.5 + 0.25 = 0.75 seconds, and
        // one across 0.2 takes 0.55.
        var duration = (ShortestSnap + Math.Abs(start - target) * SnapSecondsPerRange) / SnapSpeed;
        for (var remaining = duration; remaining > 0; remaining -= Time.Delta)
        {
            View.Position = float.Lerp(start, target, s_snapCurve.Evaluate(1 - remaining / duration));
            yield return Wait.Frame;
        }

        // The loop ends before the curve is evaluated at 1, so the exact target is set here.
        View.Position = target;
    }
}
