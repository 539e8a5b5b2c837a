/*
 * Shows who is speaking, how far the task has come and, in a bubble that folds open and shut, what
 * is left to do. The owner sets Text and calls ShowProgress, then Open, which starts a timer that
 * closes the bubble again. Open and Close both go through Fold, the one place that changes IsOpen
 * and starts the animation. The orientation is fixed at construction and decides both the
 * arrangement and how Text is broken into lines.
 */
using Fernhollow.Game.Ui.Widgets;

namespace Fernhollow.Game.Ui.Hud;

/// <summary>The quest giver's portrait with a progress bar, and the bubble in which they say what is left to do.</summary>
public sealed class QuestBubble : Node
{
    public const int GuideAvatar = 4;

    /// <summary>
    /// LeastFill keeps a small start visible: 0.02 is drawn as 0.1, while exactly 0 stays empty.
    /// </summary>
    private const float FoldSeconds = 0.5f, LeastFill = 0.1f;

    private readonly Label _label;
    /// <summary>
    /// Has no end of its own, so it glitters until ShowProgress is called for something unfinished.
    /// </summary>
    private readonly Particles _finished = new Particles(Sparkles.Glitter with { Duration = float.PositiveInfinity }).Fill();
    private readonly bool _landscape;
    /// <summary>
    /// The pending close. Close leaves it running, which does no harm to a folded bubble, and Open
    /// stops it before starting another.
    /// </summary>
    private Routine? _autoHide;

    public QuestBubble(bool landscape)
    {
        _landscape = landscape;
        _label = new Label(landscape ? TextStyle.Body : TextStyle.Small);
        var side = landscape ? 240 : 170;
        var speech = new SpeechBubble(landscape ? new Vector2(0.2f, 0) : Anchor.Left) { _label };
        BubbleButton.With(speech.AtLeast(400, 170).AtMost(landscape ? 590 : 800));
        // In landscape the bubble stands above the portrait, in portrait orientation beside it,
        // 170 and a gap from the left.
        BubbleButton.At(Anchor.BottomLeft, landscape ? 0 : side + Gap.Large, landscape ? side + Gap.Large : Gap.Tiny);
        Slider = landscape
            ? new ProgressBar(68).Wide(350).At(Anchor.BottomLeft, side - Gap.Large + Gap.Small, Gap.Medium)
            : new ProgressBar(52).Wide(side + Gap.Medium).At(Anchor.Bottom, y: -Gap.Tiny);
        Slider.HitTarget = true;
        this.Sized(side).With(AvatarButton.With(Avatar.Sized(side)), Slider.With(_finished).Hidden(), BubbleButton);
        (landscape ? Slider : (Node)AvatarButton).SendToBack();
        BubbleButton.Clicked.Add(Close);
        // Starts folded to match IsOpen, which is false; Fold acts only on a change, so a bubble
        // left at full height could not be closed.
        BubbleButton.Scale = new Vector2(1, 0);
    }

    public AvatarObject Avatar { get; } = new();
    public PlainButton AvatarButton { get; } = new() { Name = "Quest giver" };
    public Button BubbleButton { get; } = new() { Name = "Quest bubble" };
    public ProgressBar Slider { get; }
    public bool IsOpen { get; private set; }

    /// <summary>
    /// Returns the text as it was set, while the label gets the rearranged lines. The initial value
    /// goes straight to the backing field, so the setter does not run before the label exists.
    /// </summary>
    public string Text
    {
        get;
        set
        {
            field = value;

            // There is room for lines beside the bed, but only for a strip below it.
            var lines = value.Split("<br>", StringSplitOptions.RemoveEmptyEntries);
            // Empty lines are already gone. Below the bed, "Goal:<br><br>A<br>B" becomes
            // "Goal:<br>A   B"; beside it, the three lines stay apart. The length check keeps
            // lines[0] from failing on an empty text.
            _label.Text = string.Join("<br>", _landscape || lines.Length < 2 ? lines : [lines[0], string.Join("   ", lines[1..])]);
        }
    } = "";

    /// <summary>Shows the bar, or with null hides it.</summary>
    public void ShowProgress(float? progress, bool finished = false)
    {
        Slider.Active = progress is not null;
        // Null fails the comparison as well, so a hidden bar is also emptied.
        Slider.Value = progress is > 0 and var share ? Math.Max(share, LeastFill) : 0;
        Slider.Shade = finished ? Palette.Green : Palette.Orange;
        if (!finished)
        {
            _finished.Stop();
        }
        else if (!_finished.IsPlaying)
        {
            _finished.Play();
        }
    }

    /// <summary>Opens for a while, if there is anything to say.</summary>
    public void Open(float seconds)
    {
        if (Text.Length == 0)
        {
            Close();
            return;
        }

        Fold(open: true);
        // Without this, the timer of an earlier call would close the bubble too soon. The newest
        // call decides, even if it shortens the time left.
        _autoHide?.Stop();
        _autoHide = After(seconds, Close);
    }

    public void Close() => Fold(open: false);

    private void Fold(bool open)
    {
        // Repeated calls change nothing, so an open bubble that is opened again only gets a new
        // timer and does not replay its unfolding.
        if (IsOpen != open)
        {
            IsOpen = open;
            BubbleButton.ScaleYTo(open ? 1 : 0, FoldSeconds, open ? Ease.OutBack : Ease.OutQuart);
        }
    }
}
