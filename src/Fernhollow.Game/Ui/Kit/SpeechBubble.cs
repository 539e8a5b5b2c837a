namespace Fernhollow.Game.Ui.Kit;

/// <summary>A white bubble with a tail. Its children stand one below the other.</summary>
public class SpeechBubble : Panel
{
    private const float EdgeWidth = 7, Corner = 80;

    private readonly Sprite? _tail = KitArt.Tail;

    /// <param name="tail">The point of the outline that the tail leaves from, as an <see cref="Anchor"/> point.</param>
    public SpeechBubble(Vector2? tail = null) : base(Kit.Plate.Bubble)
    {
        Tail = tail ?? Anchor.Bottom;
        Padding = new Insets(Gap.Large - Gap.Tiny, Gap.Medium);
    }

    /// <summary>A corner counts as lying on the lower or upper edge.</summary>
    public Vector2 Tail { get; set => Change(ref field, value); }

    protected override void Draw(Painter painter)
    {
        base.Draw(painter);
        if (_tail is null)
        {
            return;
        }

        var sideways = Tail.Y is > 0 and < 1;
        var quarterTurns = sideways ? (Tail.X > 0.5f ? 1 : -1) : (Tail.Y > 0.5f ? 2 : 0);
        var margin = Vector2.Min(Size / 2, sideways ? new Vector2(EdgeWidth, Corner) : new Vector2(Corner, EdgeWidth));
        var root = Vector2.Clamp(Rect.Min + Tail * Size, Rect.Min + margin, Rect.Max - margin);
        var place = Matrix3x2.CreateRotation(quarterTurns * MathF.PI / 2) * Matrix3x2.CreateTranslation(root);
        painter.DrawSprite(_tail, new Rect(-_tail.Pivot * _tail.Size, _tail.Size), Color.White, place);
    }
}

/// <summary>A bubble that pops up over a node for a moment, in front of everything and inside the window.</summary>
public sealed class Tooltip : SpeechBubble, ILateUpdate
{
    private const int Order = 5000;
    private const float Distance = 52, Widest = 800;

    private readonly Node _subject;

    private Tooltip(Node subject, string text)
    {
        _subject = subject;
        SortingOrder = Order;
        BlocksHits = false;
        Scale = Vector2.Zero;
        Add(new Label(TextStyle.Small) { Text = text });
        this.AtMost(Widest);
    }

    /// <summary>Shows a text over a node, in place of any other tooltip.</summary>
    public static Tooltip Show(Node subject, string text, float seconds = 2)
    {
        Scene.Root.Children.OfType<Tooltip>().ToList().ForEach(other => other.DestroyNow());
        var tooltip = Scene.Root.Add(new Tooltip(subject, text));
        tooltip.RebuildLayout();
        tooltip.ScaleTo(1, 0.2f, Ease.OutBack);
        tooltip.ScaleTo(0, 0.12f).Delayed(seconds).Then(tooltip.Destroy);
        return tooltip;
    }

    void ILateUpdate.LateUpdate()
    {
        if (!_subject.ActiveInScene)
        {
            Destroy();
            return;
        }

        var subject = _subject.WorldBounds;
        var window = Viewport.Current.Bounds.Inflated(-Gap.Small);
        var below = subject.Max.Y + Distance + Height > window.Max.Y;
        var left = Math.Clamp(subject.Center.X - Width / 2, window.Min.X, window.Max.X - Width);
        Pivot = Tail = new Vector2((subject.Center.X - left) / Width, below ? 1 : 0);
        WorldPosition = new Vector2(subject.Center.X, below ? subject.Min.Y - Distance : subject.Max.Y + Distance);
    }
}
