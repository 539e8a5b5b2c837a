using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Core.Loading;

/// <summary>The view of the <see cref="FernLoadingService"/>: a swaying sprout and a text over the blocked scene.</summary>
public sealed class PleaseWaitOverlay : Node
{
    private const string SwayClip = "Sway";
    private const float SwaySeconds = 1.2f, SwayDegrees = 12;

    private readonly Icon _sprout = new(IconSize.Large, KitArt.Sprout);
    private readonly Label _text = new(TextStyle.Button);

    public PleaseWaitOverlay()
    {
        var sway = new Clip(SwayClip, SwaySeconds, t => _sprout.Rotation = SwayDegrees * MathF.Sin(t * MathF.Tau)) { Loops = true };
        this.Fill().Hidden().With(
            new ClipPlayer(sway) { DefaultClip = SwayClip },
            PopupLook.Dimmer(),
            new Column { Spacing = Gap.Medium, Children = [new Spotlight(side: 400) { _sprout }, _text] });
    }

    public string Text { set => _text.Text = value; }
}
