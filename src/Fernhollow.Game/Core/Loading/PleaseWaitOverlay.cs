using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Core.Loading;

/// <summary>The view of the <see cref="FernLoadingService"/>: a swaying sprout and a text over the blocked scene.</summary>
public sealed class PleaseWaitOverlay : Node
{
    private const string SwayClip = "Sway", AppearClip = "Appear";
    private const float SwaySeconds = 1.2f, SwayDegrees = 12, AppearSeconds = 0.5f, FirstSeen = 0.6f;

    private readonly Icon _sprout = new(IconSize.Large, KitArt.Sprout);
    private readonly Label _text = new(TextStyle.Button);

    public PleaseWaitOverlay()
    {
        var sway = new Clip(SwayClip, SwaySeconds, t => _sprout.Rotation = SwayDegrees * MathF.Sin(t * MathF.Tau)) { Loops = true };

        // It takes the clicks at once, but most answers come before it would be more than a flicker.
        var appear = new Clip(AppearClip, AppearSeconds, t => Alpha = Ease.Between(t, FirstSeen, 1));
        this.Fill().Hidden().With(
            new ClipPlayer(sway) { DefaultClip = SwayClip },
            new ClipPlayer(appear) { DefaultClip = AppearClip },
            PopupLook.Dimmer(),
            new Column { Spacing = Gap.Medium, Children = [new Spotlight(side: 400) { _sprout }, _text] });
    }

    public string Text { set => _text.Text = value; }
}
