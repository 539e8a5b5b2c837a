namespace Fernhollow.Game.Ui.Kit;

/// <summary>A field to type into.</summary>
public class TextField : TextInput
{
    private const float NoticeSeconds = 4;

    private static readonly Plate s_focused = Plate.Of(new PlateLook(Color.White, 30) { Edge = Palette.Blue.Bottom });
    private static readonly Plate s_resting = Plate.Of(new PlateLook(Color.White, 30) { Edge = Palette.Wood.Top, EdgeWidth = 6 });

    public TextField(string? placeholderKey = null)
        : base(new Label(TextStyle.Body).Left(), new Label(TextStyle.Hint, placeholderKey).Left())
    {
        Name = placeholderKey ?? Name;
        Padding = new Insets(Gap.Medium, Gap.Small);
        this.AtLeast(260, 124);
        LeftOut.Add(() => Tooltip.Show(this, "Input_LeftOut".Translate(), NoticeSeconds));
    }

    /// <summary>Takes digits only, centres them, and lets the first one typed replace what stood there.</summary>
    public TextField ForAmounts(int digits = 7)
    {
        SelectsOnEntry = true;
        Filter = char.IsAsciiDigit;
        CharacterLimit = digits;
        Label.Alignment = Anchor.Center;
        Label.Bold = true;
        return this;
    }

    /// <summary>Takes several lines, from the top down.</summary>
    public TextField ForParagraphs(float height, int characters)
    {
        Multiline = true;
        CharacterLimit = characters;
        Label.Alignment = Anchor.TopLeft;
        Placeholder.Alignment = Anchor.TopLeft;
        return this.High(height);
    }

    protected override void Draw(Painter painter) =>
        painter.DrawSprite(State == ControlState.Disabled ? Plate.CardLocked : IsFocused ? s_focused : s_resting, Rect);
}

/// <summary>A groove with a knob that sets a value.</summary>
public class KnobSlider : Slider
{
    private const float Knob = 92, Groove = 44;

    public KnobSlider()
    {
        var margin = (Knob - Groove) / 2;

        // At the least value its anchors meet, and it would be sized to nothing and lose its overhang for good.
        FillNode = new Image(Plate.Chip(Palette.Green)).Fill(new Insets(-Groove / 2, margin)).AtLeast(Groove);
        Handle = new Image(Plate.Of(new PlateLook(Palette.Gold, Plate.Round) { Lip = 6 })).Sized(Knob);
        Padding = new Insets(Knob / 2, 0);
        Add(new Node("Track") { new Image(Plate.Track).Fill(new Insets(-Groove / 2, margin)), FillNode, Handle }.Fill(Padding));
        this.High(Knob).AtLeast(4 * Knob).Stretch();
    }

    protected override void OnStateChanged()
    {
        GreyScale = State == ControlState.Disabled;
        Handle?.ScaleTo(State is ControlState.Hovered or ControlState.Pressed ? 1.1f : 1, 0.1f);
    }
}

/// <summary>A box to tick, with a text behind it.</summary>
public class CheckBox : Toggle
{
    private const float Side = 96;

    private readonly Image _tick = new Image(KitArt.Done).Fill(Gap.Tiny).Hidden();

    public CheckBox(string? key = null)
    {
        Name = key ?? Name;
        Alignment = Anchor.Left;
        Label = new Label(TextStyle.Small, key).Left();
        var box = new Image(Plate.Of(new PlateLook(Color.White, 26) { EdgeWidth = 6 })).Sized(Side).With(_tick);
        Add(new Row { Spacing = Gap.Medium, Children = [box, Label] });
    }

    public Label Label { get; }

    protected override void OnSwitched() => _tick.Active = IsOn;

    protected override void OnStateChanged() => Alpha = State == ControlState.Disabled ? 0.6f : 1;
}
