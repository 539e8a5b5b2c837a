namespace Fernhollow.Foundation.Ui.Swiping;

// How the list moves: held by the pointer, scrolling to a target by itself, or gliding until it snaps.
public partial class EndlessSwipeList
{
    private const float Negligible = 0.01f;
    private const float HardestSoftEdge = 10;

    private float _position, _desiredPosition, _velocity, _desiredVelocity;
    private bool _autoscroll, _dragging, _snapped;
    private Vector2 _lastPointerPosition;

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

    public bool IsScrolling => _dragging || Math.Abs(_velocity) > Negligible || Math.Abs(_desiredPosition - _position) > Negligible;

    bool IDragHandler.UsesDragThreshold => !_dragging;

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
            _autoscroll = false;
            ScrollPosition = target / (float)Math.Max(ItemCount, 1);
        }
    }

    public void GotoPage(int page)
    {
        var target = Wraps ? WithinReach(page, PageCount) : Math.Clamp(page, 0, PageCount - 1);
        _autoscroll = false;
        ScrollPosition = target / (float)PageCount;
    }

    /// <summary>Ends any motion, and snaps from where the list is.</summary>
    public void Stop()
    {
        _velocity = 0;
        _desiredVelocity = 0;
        _desiredPosition = _position;
        ScrollPosition = _position / Math.Max(_paddedItemCount, 1);
        Snap();
    }

    /// <returns>Whether the list has to move to come to rest.</returns>
    public bool Snap()
    {
        _snapped = true;
        var reference = _autoscroll ? _desiredPosition : _position;
        var end = Math.Max(Slack + PagePadding / CellWidth + ItemCount - ItemsPerPage, 0);
        var (unit, limit) = SnapMode switch
        {
            SnapMode.Page => (ItemsPerPage, Math.Max(LastPageStart, 0)),
            SnapMode.Item => (1, MathF.Ceiling(end)),
            _ => (0, end),
        };
        if ((unit == 0 || Math.Abs(reference) % unit <= Negligible) && (Wraps || (_position >= 0 && _position <= limit)))
        {
            return false;
        }

        var target = unit == 0 ? reference : MathF.Round(reference / unit) * unit;
        _desiredPosition = Wraps ? target : Math.Clamp(target, 0, limit);
        _autoscroll = true;
        return true;
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        _lastPointerPosition = pointer.Position;
        _autoscroll = false;
        _dragging = true;
        _velocity = 0;
        _desiredVelocity = 0;
    }

    public void OnPointerUp(PointerEvent pointer) => LetGo();

    // A button among the items keeps the press to itself, so the list hears only of the drag.
    void IDragHandler.OnBeginDrag(PointerEvent pointer)
    {
        if (!_dragging)
        {
            OnPointerDown(pointer);
        }
    }

    // The pointer is followed once a frame, also when it rests, so that the speed dies down.
    void IDragHandler.OnDrag(PointerEvent pointer) { }

    private static int WithinReach(int target, int count) => target < -count ? (target + 1) % count - 1 : Math.Min(target, 2 * count);

    private void LetGo()
    {
        _dragging = false;
        _desiredVelocity = _velocity;
        _snapped = false;
        if (_velocity == 0)
        {
            Snap();
        }
    }

    private void Move()
    {
        var target = ScrollPosition * _paddedItemCount;
        if (!_autoscroll && Math.Abs(target - _desiredPosition) > 0.5f)
        {
            _desiredPosition = Wraps ? target : Math.Clamp(target, 0, Math.Max(LastPageStart + Slack, 0));
            _autoscroll = true;
        }

        if (_dragging && !Pointer.IsHeld)
        {
            LetGo();
        }
        else if (_dragging)
        {
            FollowPointer();
        }
        else if (_autoscroll)
        {
            AutoScroll();
        }
        else
        {
            Glide();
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
        _velocity = (_desiredVelocity + step / Time.Delta) / 2;
        _desiredVelocity = step / Time.Delta;

        var play = EdgeDamping > HardestSoftEdge ? 0 : ItemsPerPage / 2f;
        _desiredPosition = _position = Wraps ? Wrapped(_position + step) : Math.Clamp(_position + step, -play, _paddedItemCount - 1 + play);
        _lastPointerPosition = Pointer.Position;
    }

    private void Glide()
    {
        if (Math.Abs(_velocity) < Negligible)
        {
            if (!_snapped)
            {
                Snap();
            }

            return;
        }

        _velocity -= _velocity * Damping * Time.Delta;
        if (_velocity * _desiredVelocity < 0 || Math.Abs(_velocity) <= LeastSpeed)
        {
            _velocity = _desiredVelocity = 0;
            Snap();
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
        if (Math.Abs(_desiredPosition - _position) < SnapThreshold)
        {
            Snap();
        }

        var left = _desiredPosition - _position;
        if (Math.Abs(left) < Math.Min(Negligible, SnapThreshold))
        {
            Land();
            _desiredVelocity = 0;
            _autoscroll = false;
            EventAutoScrollFinished?.Invoke();
            return;
        }

        _desiredVelocity = MathF.CopySign(Math.Max(Math.Abs(left) * AutoScrollVelocity, LeastSpeed), left);
        Accelerate();
        _position += _velocity * Time.Delta;
        if ((_desiredPosition - _position) * _velocity < 0 && _velocity * _desiredVelocity > 0)
        {
            Land();
        }

        var lap = _position < 0 && _desiredPosition < _position ? _paddedItemCount
            : _position >= _paddedItemCount && _desiredPosition > _position ? -_paddedItemCount
            : 0;
        (_position, _desiredPosition) = (_position + lap, _desiredPosition + lap);
    }

    private void Accelerate()
    {
        var brakes = Math.Abs(_desiredVelocity) < Math.Abs(_velocity) && _desiredVelocity * _velocity >= 0;
        var isBeyondEnd = !Wraps && (_position < Math.Min(0, _desiredPosition) || _position > LastPageStart);
        var share = brakes ? 1 : isBeyondEnd ? Math.Min(Math.Max(EdgeDamping, Acceleration), 1) : Acceleration;
        _velocity = float.Lerp(_velocity, _desiredVelocity, share);
    }

    private void Land()
    {
        _position = _desiredPosition = Wraps ? Wrapped(_desiredPosition) : _desiredPosition;
        _velocity = 0;
    }
}
