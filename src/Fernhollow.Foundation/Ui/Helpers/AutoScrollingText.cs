namespace Fernhollow.Foundation.Ui.Helpers;

/// <summary>Moves a line of text sideways inside the node that carries it, so that a long one can be read.</summary>
public sealed class AutoScrollingText(TextNode scrollableText) : Component, IUpdate
{
    private string? _text;
    private float _textWidth, _scrollSize, _currentScroll, _waitingTimer;
    private bool _reset;

    /// <summary>To the end and back in a jump, back and forth, or endlessly as a ticker.</summary>
    public enum ScrollFunction { LeftToRight, PingPong, InfiniteLeftToRight }

    /// <summary>A child of the node.</summary>
    public TextNode ScrollableText => scrollableText;

    public ScrollFunction ScrollType { get; init; }

    public float ScrollSpeed { get; set; } = 100;

    public float FrontWaitingTime { get; set; } = 2.5f;

    public float EndWaitingTime { get; set; } = 2.5f;

    /// <summary>Shows a text and starts the movement anew.</summary>
    public void SetText(string text)
    {
        _text = text;
        scrollableText.Wrap = false;
        scrollableText.Text = ScrollType == ScrollFunction.InfiniteLeftToRight ? $"{text} {text}" : text;
        Node.RebuildLayout();
        _textWidth = scrollableText.PreferredSize.X;
        (_scrollSize, _waitingTimer) = (Math.Max(_textWidth - Node.Width, 0), FrontWaitingTime);
        (scrollableText.AnchorMin, scrollableText.AnchorMax, scrollableText.Pivot) = (Anchor.BottomLeft, Anchor.TopLeft, Anchor.Left);
        scrollableText.SizeDelta = new Vector2(_textWidth, 0);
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

    protected override void OnStart() => SetText(_text ?? scrollableText.Text);

    private void ScrollAndJumpBack(float step)
    {
        if (_waitingTimer >= 0)
        {
            _waitingTimer -= Time.Delta;
            if (_waitingTimer < 0 && _reset)
            {
                (_reset, _waitingTimer) = (false, FrontWaitingTime);
                MoveTo(0);
            }
        }
        else if (_currentScroll < _scrollSize)
        {
            MoveTo(Math.Min(_currentScroll + step, _scrollSize));
        }
        else
        {
            (_reset, _waitingTimer) = (true, EndWaitingTime);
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

    private void MoveTo(float scroll) => scrollableText.Position = new Vector2(-(_currentScroll = scroll), 0);
}
