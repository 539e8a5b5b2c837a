using Fernhollow.Foundation.Services;
using Fernhollow.Foundation.Ui.Helpers;

namespace Fernhollow.Game.Ui.Kit;

/// <summary>The kinds of text in the game. The outlined ones are white, for buttons and for use over the scene.</summary>
public sealed record TextStyle(float Size, bool Bold, Color Color, bool Outlined = false)
{
    /// <summary>Nothing shrinks below this.</summary>
    public const float SmallestSize = 36;

    public static readonly TextStyle Hero = Over(120), Title = Over(76), Button = Over(58), Number = Over(62), Caption = Over(44);

    public static readonly TextStyle Display = new(96, true, Palette.Ink), Heading = new(58, true, Palette.Ink), Strong = new(48, true, Palette.Ink);
    public static readonly TextStyle Amount = new(62, true, Palette.Ink);
    public static readonly TextStyle Body = new(50, false, Palette.Ink), Small = new(42, false, Palette.Ink);
    public static readonly TextStyle Hint = new(42, false, Palette.SoftInk);
    public static readonly TextStyle Speech = new(60, false, Palette.Ink);
    public static readonly TextStyle Link = new(42, true, Palette.Link);

    private static TextStyle Over(float size) => new(size, true, Color.White, Outlined: true);
}

/// <summary>A text in one of the game's styles. It wraps and shrinks to the room it gets.</summary>
public class Label : TextNode
{
    /// <param name="style">How it looks.</param>
    /// <param name="key">The translation key of a text that does not change; otherwise set <see cref="TextNode.Text"/> later.</param>
    public Label(TextStyle style, string? key = null)
    {
        Style = style;
        MinFontSize = TextStyle.SmallestSize;
        if (key is null)
        {
            return;
        }

        if (ServiceManager.Find<LocalizationService>() is { IsInitialized: true })
        {
            Text = key.Translate();
        }
        else
        {
            // What is part of the scene is built before the translations have arrived.
            Add(new TextTranslator(key));
        }
    }

    public TextStyle Style
    {
        get;
        set
        {
            field = value;
            FontSize = value.Size;
            Bold = value.Bold;
            Color = value.Color;
            Outline = value.Outlined ? Palette.Ink : null;
        }
    }

    /// <summary>Colours the text as an amount that the player lacks, or as usual.</summary>
    public void MarkLacking(bool lacking) => Color = !lacking ? Style.Color : Style.Outlined ? Palette.Red.Top : Palette.Lacking;

    public Label Left() => Aligned(Anchor.Left);

    public Label Right() => Aligned(Anchor.Right);

    /// <summary>Shrinks in place of wrapping.</summary>
    public Label OneLine()
    {
        Wrap = false;
        return this;
    }

    /// <summary>For what players typed: tags are shown, not obeyed.</summary>
    public Label Literal()
    {
        RichText = false;
        return this;
    }

    private Label Aligned(Vector2 alignment)
    {
        Alignment = alignment;
        return this;
    }
}

/// <summary>A name that players typed, on one line. It shrinks to its room, and slides to and fro where that is not enough.</summary>
public sealed class NameLabel : AutoScrollingText
{
    public NameLabel(TextStyle style) : base(new Label(style).Literal().Left()) => ScrollType = ScrollFunction.PingPong;

    public string Text
    {
        get => ScrollableText.Text;
        set
        {
            if (Text != value)
            {
                SetText(value);
            }
        }
    }
}
