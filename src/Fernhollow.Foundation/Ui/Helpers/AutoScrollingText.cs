namespace Fernhollow.Foundation.Ui.Helpers;

/// <summary>A frame around a line of text. A text that is too long, however far it shrinks, moves sideways to be read.</summary>
public class AutoScrollingText : LayoutGroup, IUpdate
{
    private string? _text;
    private float _textWidth, _scrollSize, _currentScroll, _waitingTimer;
    private bool _reset;

    public AutoScrollingText(TextNode scrollableText)
    {
        ScrollableText = Add(scrollableText);
        ScrollableText.Wrap = false;
    }

    /// <summary>To the end and back in a jump, back and forth, or endlessly as a ticker.</summary>
    public enum ScrollFunction { LeftToRight, PingPong, InfiniteLeftToRight }

    public TextNode ScrollableText { get; }

    public ScrollFunction ScrollType { get; init; }

    public float ScrollSpeed { get; set; } = 100;

    public float FrontWaitingTime { get; set; } = 2.5f;

    public float EndWaitingTime { get; set; } = 2.5f;

    /// <summary>Shows a text and starts the movement anew.</summary>
    public void SetText(string text)
    {
        _text = text;
        ScrollableText.Text = ScrollType == ScrollFunction.InfiniteLeftToRight ? $"{text} {text}" : text;
        _waitingTimer = FrontWaitingTime;
        MoveTo(0);
    }

    void IUpdate.Update()
    {
        var step = ScrollSpeed * Time.Delta;
        switch (ScrollType)
        {
            case ScrollFunction.LeftToRight:
                ScrollAndJumpBack(step);
                break;
            case ScrollFunction.PingPong:
                ScrollBackAndForth(step);
                break;
            case ScrollFunction.InfiniteLeftToRight:
                MoveTo((_currentScroll > _textWidth / 2 ? 0 : _currentScroll) + step);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(ScrollType), ScrollType, null);
        }
    }

    protected override void OnStart() => SetText(_text ?? ScrollableText.Text);

    protected override LayoutSize Measure(Axis axis)
    {
        var wanted = ScrollableText.Wanted(axis);
        return axis == Axis.Horizontal ? wanted with { Min = 0 } : wanted;
    }

    protected override void Arrange(Axis axis)
    {
        if (axis == Axis.Vertical)
        {
            Place(ScrollableText, axis, StartOffset(axis, Room(axis)), Room(axis));
            return;
        }

        var isTicker = ScrollType == ScrollFunction.InfiniteLeftToRight;
        var wanted = ScrollableText.Wanted(axis);
        _textWidth = isTicker ? wanted.Preferred : Math.Max(Room(axis), wanted.Min);
        _scrollSize = Math.Max(_textWidth - Room(axis), 0);
        ClipsChildren = isTicker || _scrollSize > 0;
        Place(ScrollableText, axis, Padding.Left, _textWidth);
    }

    private void ScrollAndJumpBack(float step)
    {
        if (_waitingTimer >= 0)
        {
            _waitingTimer -= Time.Delta;
            if (_waitingTimer < 0 && _reset)
            {
                _reset = false;
                _waitingTimer = FrontWaitingTime;
                MoveTo(0);
            }
        }
        else if (_currentScroll < _scrollSize)
        {
            MoveTo(Math.Min(_currentScroll + step, _scrollSize));
        }
        else
        {
            _reset = true;
            _waitingTimer = EndWaitingTime;
        }
    }

    private void ScrollBackAndForth(float step)
    {
        if (_waitingTimer >= 0)
        {
            _waitingTimer -= Time.Delta;
            _reset ^= _waitingTimer < 0;
        }
        else if (_reset ? _currentScroll <= 0 : _currentScroll >= _scrollSize)
        {
            _waitingTimer = _reset ? EndWaitingTime : FrontWaitingTime;
        }
        else
        {
            MoveTo(Math.Clamp(_currentScroll + (_reset ? -step : step), 0, _scrollSize));
        }
    }

    private void MoveTo(float scroll)
    {
        _currentScroll = scroll;
        ScrollableText.Shift = new Vector2(-scroll, 0);
    }
}
