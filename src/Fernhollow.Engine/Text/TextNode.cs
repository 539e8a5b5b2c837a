namespace Fernhollow.Engine.Text;

/// <summary>A node that shows text. It wraps, then shrinks down to <see cref="MinFontSize"/>, to stay inside its rectangle.</summary>
public class TextNode(string text = "") : Node
{
    private const float ShrinkStep = 0.04f;

    private List<Letter>? _letters;
    private LayoutSize? _measuredWidth;
    private (float AtWidth, LayoutSize Size)? _measuredHeight;
    private ShapedText? _shaped;

    /// <summary>With the tags of <see cref="Engine.Text.RichText"/>, unless <see cref="RichText"/> is off.</summary>
    [System.Diagnostics.CodeAnalysis.AllowNull]
    public string Text { get; set => Reword(ref field, value ?? ""); } = text;

    /// <summary>Off for what players typed, so that it is shown literally.</summary>
    public bool RichText { get; set => Reword(ref field, value); } = true;

    public bool Bold { get; set => Reword(ref field, value); }

    public float FontSize { get; set => Reword(ref field, value); } = 48;

    /// <summary>The size that the text may shrink to; it does not shrink while this is absent.</summary>
    public float? MinFontSize { get; set => Reword(ref field, value); }

    public bool Wrap { get; set => Reword(ref field, value); } = true;

    /// <summary>Where the text sits in the rectangle, as an <see cref="Anchor"/> point.</summary>
    public Vector2 Alignment { get; set => Reword(ref field, value); } = Anchor.Center;

    public Color Color { get; set => Change(ref field, value); } = Color.Black;

    public Color? Outline { get; set => Change(ref field, value); }

    /// <summary>The text as a player reads it, without tags.</summary>
    public string PlainText => RichText ? Engine.Text.RichText.Strip(Text) : Text;

    /// <summary>Whether the text sticks out of its rectangle, although it wrapped and shrank all it may.</summary>
    public bool IsCutOff => Text.Length > 0 && !Shaped.Block.FitsIn(Size);

    /// <summary>The size that the text would like, unwrapped.</summary>
    public Vector2 PreferredSize => new(MeasureWidth().Preferred, new TextBlock(Letters, FontSize, float.PositiveInfinity).Height);

    private List<Letter> Letters => _letters ??= Engine.Text.RichText.Parse(Text, new LetterStyle(FontSize, Bold), RichText);

    private ShapedText Shaped => _shaped ??= new ShapedText(Letters, Fit(Size), Size, Alignment);

    private float LeastShrink => Math.Min(1, (MinFontSize ?? FontSize) / FontSize);

    private Vector2 TopLeft => new(Rect.Min.X, Rect.Max.Y);

    /// <summary>The box, about the pivot, of the character at an index of <see cref="Text"/>. Its left edge is the caret's place.</summary>
    public Rect CharacterRect(int index)
    {
        var letter = Letters.FindIndex(letter => letter.Index >= index);
        var box = Shaped.BoxOf(letter < 0 ? Letters.Count : letter);
        return box with { Min = box.Min + TopLeft };
    }

    /// <summary>The index of <see cref="Text"/> at which a click on a point about the pivot puts the caret.</summary>
    public int CaretIndexAt(Vector2 local) => Letters.Select(letter => letter.Index).Append(Text.Length).MinBy(index =>
    {
        var box = CharacterRect(index);
        return (MathF.Abs(box.Center.Y - local.Y), MathF.Abs(box.Min.X - local.X));
    });

    protected internal override LayoutSize MeasureWidth()
    {
        if (_measuredWidth is null)
        {
            var whole = new TextBlock(Letters, FontSize, float.PositiveInfinity).Width;
            _measuredWidth = new LayoutSize((Wrap ? TextBlock.LongestWord(Letters) : whole) * LeastShrink, whole);
        }

        return _measuredWidth.Value;
    }

    protected internal override LayoutSize MeasureHeight()
    {
        if (_measuredHeight?.AtWidth != Width)
        {
            var preferred = Fit(new Vector2(Width, float.PositiveInfinity)).Height;
            _measuredHeight = (Width, new LayoutSize(Math.Min(preferred, Break(LeastShrink).Height), preferred));
        }

        return _measuredHeight.Value.Size;
    }

    protected internal override void Draw(Painter painter)
    {
        if (Text.Length > 0 && painter.Shows(Rect.Inflated(FontSize)))
        {
            Shaped.Draw(painter, TopLeft, Color, Outline);
        }
    }

    protected override void OnSizeChanged() => DropShape();

    protected override void OnDestroy() => DropShape();

    private TextBlock Break(float shrink) => new(Letters, FontSize, Wrap && Width > 0 ? Width : float.PositiveInfinity, shrink);

    private TextBlock Fit(Vector2 room)
    {
        var block = Break(1);
        while ((block.SplitsWord || !block.FitsIn(room)) && block.Shrink > LeastShrink && room.X > 0)
        {
            block = Break(Math.Max(LeastShrink, block.Shrink - ShrinkStep));
        }

        return block;
    }

    private void DropShape()
    {
        _shaped?.Dispose();
        _shaped = null;
    }

    private void Reword<T>(ref T value, T next)
    {
        if (Change(ref value, next))
        {
            _letters = null;
            _measuredWidth = null;
            _measuredHeight = null;
            DropShape();
            InvalidateLayout();
        }
    }
}
