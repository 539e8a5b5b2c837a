namespace Fernhollow.Game.Ui.Kit;

/// <summary>A button with a caption, and perhaps an icon before it.</summary>
public class TextButton : StyledButton
{
    public TextButton(string? key = null, ButtonStyle style = ButtonStyle.Green, Sprite? icon = null) : base(style)
    {
        Name = key ?? Name;
        Icon = Add(new Icon(IconSize.Small, icon) { Active = icon is not null });
        Label = Add(new Label(TextStyle.Button, key));
        this.AtLeast(400, 156).AtMost(900);
    }

    public Icon Icon { get; }

    public Label Label { get; }

    public string Text
    {
        get => Label.Text;
        set => Label.Text = value;
    }

    /// <summary>The smaller form, for rows and cards.</summary>
    public TextButton Compact()
    {
        Label.Style = TextStyle.Caption;
        Radius = 34;
        Padding = new Insets(Gap.Medium, Gap.Small, Gap.Medium, Gap.Medium);
        Icon.Sized((float)IconSize.Tiny);
        return this.AtLeast(220, 120);
    }
}

/// <summary>A square button with a picture.</summary>
public class IconButton : StyledButton
{
    private const float IconShare = 0.66f;

    public IconButton(Sprite? icon, ButtonStyle style = ButtonStyle.Blue, float side = 130) : base(style)
    {
        Name = icon?.Name ?? Name;
        Padding = new Insets(0, 0, 0, 12);
        Radius = Math.Min(0.32f * side, 64);
        Icon = Add(new Image(icon).Sized(IconShare * side));
        this.Sized(side);
    }

    public Image Icon { get; }

    /// <summary>The caption over the lower edge, if the button was given one.</summary>
    public Label? Caption { get; private set; }

    public IconButton WithCaption(string key)
    {
        Caption = Add(new Label(TextStyle.Caption, key).OneLine().IgnoreLayout()
            .At(Anchor.Bottom, Anchor.Center, y: Gap.Small).AtMost(1.1f * Width));
        return this;
    }
}

/// <summary>A button that is only its children, such as a picture or a link. They swell under the pointer.</summary>
public class PlainButton : Button
{
    private readonly Stack _content = new();

    public PlainButton() => _content.Stretch().SetParent(this);

    protected override void Adopt(Node child) => _content.Add(child);

    protected override void OnStateChanged() =>
        _content.ScaleTo(State switch { ControlState.Hovered => 1.05f, ControlState.Pressed => 0.95f, _ => 1 }, 0.1f);
}

/// <summary>A card or list row that is clicked as a whole.</summary>
public class CardButton : Button
{
    private static readonly Color s_hovered = Color.Rgb(0xfff4d6), s_pressed = Color.Rgb(0xf0e0bb);

    public CardButton(Axis direction = Axis.Vertical)
    {
        var spacing = direction == Axis.Vertical ? Gap.Tiny : Gap.Medium;
        Content = new LinearGroup(direction) { Padding = new Insets(Gap.Medium, Gap.Small), Spacing = spacing };
        Content.Stretch().SetParent(this);
        StretchesAcross = direction == Axis.Horizontal;
    }

    public LinearGroup Content { get; }

    public Sprite Plate { get; set => Change(ref field, value); } = Kit.Plate.Card;

    protected override void Adopt(Node child) => Content.Add(child);

    protected override void OnStateChanged() => Redraw();

    protected override void Draw(Painter painter) =>
        painter.DrawSprite(
            Plate, Rect, State switch { ControlState.Hovered => s_hovered, ControlState.Pressed => s_pressed, _ => Color.White });
}
