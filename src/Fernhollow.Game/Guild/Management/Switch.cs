namespace Fernhollow.Game.Guild.Management;

/// <summary>A knob that lies left in a grey groove when it is off, and right in a green one when it is on.</summary>
public sealed class Switch : Toggle
{
    private const float Length = 170, Knob = 96;

    private readonly Image _groove = new Image().Fill(Gap.Tiny);
    private readonly Image _knob = new Image(Plate.Of(new PlateLook(Palette.Paper, Plate.Round) { Lip = 6 })).Sized(Knob).IgnoreLayout();

    public Switch()
    {
        this.Sized(Length, Knob).With(_groove.IgnoreLayout(), _knob);
        OnSwitched();
    }

    protected override void OnSwitched()
    {
        _groove.Sprite = Plate.Chip(IsOn ? Palette.Green : Palette.Grey);
        _knob.At(IsOn ? Anchor.Right : Anchor.Left);
    }

    protected override void OnStateChanged() => Alpha = State == ControlState.Disabled ? 0.6f : 1;
}
