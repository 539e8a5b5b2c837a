namespace Fernhollow.Foundation.Ui.Swiping;

// How the list moves. It comes to rest nowhere but in a place that RestNear has chosen.
public partial class EndlessSwipeList
{
    private const float Negligible = 0.01f;
    private const float HardestSoftEdge = 10;

    private Motion _motion;
    private float _position, _desiredPosition, _velocity, _dragSpeed;
    private Vector2 _lastPointerPosition;

    private enum Motion
    {
        Resting,

        /// <summary>It follows the pointer.</summary>
        Held,

        /// <summary>It was let go, and slows down.</summary>
        Gliding,

        /// <summary>It is on its way to the desired position.</summary>
        Scrolling,
    }

    /// <summary>How fast a glide slows down.</summary>
    public float Damping { get; set; } = 3;

    /// <summary>The speed of an automatic scroll for each item that is left to go.</summary>
    public float AutoScrollVelocity { get; set; } = 8;

    /// <summary>The share of the missing speed that an automatic scroll gains in a frame.</summary>
    public float Acceleration { get; set; } = 0.33f;

    /// <summary>The share of <see cref="AutoScrollVelocity"/> at which a glide ends.</summary>
    public float SnapThreshold { get; set; } = 0.03125f;

    /// <summary>The resistance beyond the ends; above 10 they are hard.</summary>
    public float EdgeDamping { get; set; } = 0.25f;

    public bool IsScrolling => _motion is not Motion.Resting;

    bool IDragHandler.UsesDragThreshold => _motion is not Motion.Held;

    private float LeastSpeed => SnapThreshold * AutoScrollVelocity;

    private int LastPageStart => _paddedItemCount - ItemsPerPage;

    /// <summary>The extra way at the far end: the content's padding, and what the visible area lacks to a whole cell.</summary>
    private float Slack => ContentPadding / CellWidth + (AutoSize ? 0 : (CellWidth - ListWidth % CellWidth) / CellWidth % 1);

    public void GotoItem(int item)
    {
        var target = Wraps ? WithinReach(item, _paddedItemCount) : Math.Clamp(item, 0, Math.Max(LastPageStart, 0));
        if (SnapMode == SnapMode.Page)
        {
            GotoPage(target / ItemsPerPage);
        }
        else
        {
            GoTo(target);
        }
    }

    public void GotoPage(int page) =>
        GoTo(ItemsPerPage * (Wraps ? WithinReach(page, PageCount) : Math.Clamp(page, 0, PageCount - 1)));

    /// <summary>Ends any motion, and snaps from where the list is.</summary>
    public void Stop()
    {
        _velocity = 0;
        GoTo(_position);
    }

    /// <returns>Whether the list has to move to come to rest.</returns>
    public bool Snap()
    {
        ScrollTo(_motion is Motion.Scrolling ? _desiredPosition : _position);
        return IsScrolling;
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        _lastPointerPosition = pointer.Position;
        _motion = Motion.Held;
        _velocity = _dragSpeed = 0;
    }

    public void OnPointerUp(PointerEvent pointer) => LetGo();

    // A button among the items keeps the press to itself, so the list hears only of the drag.
    void IDragHandler.OnBeginDrag(PointerEvent pointer)
    {
        if (_motion is not Motion.Held)
        {
            OnPointerDown(pointer);
        }
    }

    // The pointer is followed once a frame, also when it rests, so that the speed dies down.
    void IDragHandler.OnDrag(PointerEvent pointer) { }

    private static int WithinReach(int target, int count) => target < -count ? (target + 1) % count - 1 : Math.Min(target, 2 * count);

    private void GoTo(float position)
    {
        ScrollTo(position);
        ScrollPosition = _desiredPosition / Math.Max(_paddedItemCount, 1);
    }

    private void ScrollTo(float position)
    {
        _desiredPosition = RestNear(position);
        _motion = Motion.Scrolling;
        if (Math.Abs(_desiredPosition - _position) <= Negligible)
        {
            Rest();
        }
    }

    private float RestNear(float position)
    {
        var end = Math.Max(Slack + PagePadding / CellWidth + ItemCount - ItemsPerPage, 0);
        var (rest, last) = SnapMode switch
        {
            SnapMode.Page => (MathF.Round(position / ItemsPerPage) * ItemsPerPage, Math.Max(LastPageStart, 0)),
            SnapMode.Item => (MathF.Round(position), MathF.Ceiling(end)),
            _ => (position, end),
        };
        return Wraps ? rest : Math.Clamp(rest, 0, last);
    }

    private void Rest()
    {
        _position = _desiredPosition = Wraps ? Wrapped(_desiredPosition) : _desiredPosition;
        _velocity = 0;
        _motion = Motion.Resting;
    }

    private void LetGo()
    {
        if (_motion is Motion.Held)
        {
            _motion = Motion.Gliding;
            if (_velocity == 0)
            {
                Snap();
            }
        }
    }

    private void Move()
    {
        var target = ScrollPosition * _paddedItemCount;
        if (_motion is Motion.Resting or Motion.Gliding && Math.Abs(target - _desiredPosition) > 0.5f)
        {
            ScrollTo(target);
        }

        switch (_motion)
        {
            case Motion.Held when !Pointer.IsHeld:
                LetGo();
                break;
            case Motion.Held:
                FollowPointer();
                break;
            case Motion.Gliding:
                Glide();
                break;
            case Motion.Scrolling:
                AutoScroll();
                break;
        }
    }

    private void FollowPointer()
    {
        if (Time.Delta <= 0)
        {
            return;
        }

        var way = Axis.Of(Content.ToLocal(_lastPointerPosition) - Content.ToLocal(Pointer.Position)) * Sign;
        var step = way / (_pageBreak ? CellWidth + PagePadding : CellWidth);
        var beyond = Wraps ? 0
            : step < 0 && _position < 0 ? -_position
            : step > 0 && _position > LastPageStart + Slack ? _position - LastPageStart + Slack
            : 0;
        step *= 1 - Math.Min(EdgeDamping * beyond, 1);
        _velocity = (_dragSpeed + step / Time.Delta) / 2;
        _dragSpeed = step / Time.Delta;

        var play = EdgeDamping > HardestSoftEdge ? 0 : ItemsPerPage / 2f;
        _desiredPosition = _position = Wraps ? Wrapped(_position + step) : Math.Clamp(_position + step, -play, _paddedItemCount - 1 + play);
        _lastPointerPosition = Pointer.Position;
    }

    private void Glide()
    {
        _velocity *= Math.Max(0, 1 - Damping * Time.Delta);
        if (Math.Abs(_velocity) <= LeastSpeed)
        {
            Stop();
            return;
        }

        _position += _velocity * Time.Delta;
        _desiredPosition = _position = Wraps ? Wrapped(_position) : _position;
        if (!Wraps && (_position < 0 || _position > LastPageStart + Slack + PagePadding / CellWidth))
        {
            Snap();
        }
    }

    private void AutoScroll()
    {
        var left = _desiredPosition - _position;
        Accelerate(MathF.CopySign(Math.Max(Math.Abs(left) * AutoScrollVelocity, LeastSpeed), left));
        _position += _velocity * Time.Delta;
        var rest = _desiredPosition - _position;
        if (Math.Abs(rest) < Negligible || rest * left < 0)
        {
            Rest();
            EventAutoScrollFinished?.Invoke();
            return;
        }

        var lap = _position < 0 && _desiredPosition < _position ? _paddedItemCount
            : _position >= _paddedItemCount && _desiredPosition > _position ? -_paddedItemCount
            : 0;
        (_position, _desiredPosition) = (_position + lap, _desiredPosition + lap);
    }

    private void Accelerate(float wanted)
    {
        var brakes = Math.Abs(wanted) < Math.Abs(_velocity) && wanted * _velocity >= 0;
        var isBeyondEnd = !Wraps && (_position < Math.Min(0, _desiredPosition) || _position > LastPageStart);
        var share = brakes ? 1 : isBeyondEnd ? Math.Min(Math.Max(EdgeDamping, Acceleration), 1) : Acceleration;
        _velocity = float.Lerp(_velocity, wanted, share);
    }
}
