namespace Fernhollow.Game.Ui.Selection;

/// <summary>A row with a picture, a text and a switch.</summary>
public sealed class ToggleEntry : Row
{
    private const float KnobInset = 44, KnobSide = 68;

    private readonly Icon _icon = new Icon(IconSize.Small).Hidden();
    private readonly Label _header = new Label(TextStyle.Body).Left().Hidden();
    private readonly Image _groove = new Image().Fill();
    private readonly Image _knob = new Image(Plate.Chip(Palette.Cream)).Sized(KnobSide).IgnoreLayout();

    public ToggleEntry()
    {
        Spacing = Gap.Medium;
        Button = new Button { _groove, _knob }.Sized(168, 2 * KnobInset);
        this.With(_icon, _header.Grow(), Button);
        SetIsOn(false);
    }

    public Button Button { get; }

    public bool IsOn { get; private set; }

    public void SetToggle(Action? buttonAction, string headerText, Sprite? iconSprite, bool startState)
    {
        _header.Text = headerText;
        _header.Active = true;
        _icon.Sprite = iconSprite;
        _icon.Active = iconSprite is not null;
        SetIsOn(startState);

        // Replaced, not added to: a switch that is set up again must still flip once a click.
        Button.Clicked.Set(() => Toggle(buttonAction));
    }

    public void SetToggle(bool startState)
    {
        SetIsOn(startState);
        Button.Clicked.Set(() => Toggle());
    }

    /// <summary>Sets the switch without running its action.</summary>
    public void SetIsOn(bool state)
    {
        IsOn = state;
        _groove.Sprite = Plate.Chip(state ? Palette.Green : Palette.Grey);
        _knob.At(state ? Anchor.Right : Anchor.Left, Anchor.Center, state ? -KnobInset : KnobInset);
    }

    public void Toggle(Action? buttonAction = null)
    {
        SetIsOn(!IsOn);
        buttonAction?.Invoke();
    }
}
