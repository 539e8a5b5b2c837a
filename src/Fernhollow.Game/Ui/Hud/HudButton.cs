namespace Fernhollow.Game.Ui.Hud;

/// <summary>A square button of the heads-up display, with a caption, a badge, and clips that draw the eye.</summary>
public class HudButton : IconButton
{
    /// <summary>Hops until it is stopped.</summary>
    public const string BounceClip = "Button_Jump";

    /// <summary>Swells once.</summary>
    public const string PulseClip = "Pulse";

    private const float BounceHeight = 36, IconShare = 0.7f;

    /// <param name="feature">Names the picture; null for a button that gets one later.</param>
    /// <param name="captionKey">The caption's key, which is also the button's name.</param>
    /// <param name="side">The size.</param>
    public HudButton(string? feature, string captionKey, float side)
        : base(feature is null ? null : Art.Get($"IconAtlas/Feature_{feature}"), ButtonStyle.Grey, side)
    {
        Name = captionKey;
        Icon.Sized(IconShare * side).Shift = new Vector2(0, Gap.Tiny);
        WithCaption(captionKey).With(Marker, Animation);
        Animation.Add(new Clip(BounceClip, 0.7f, t => Pose(BounceHeight * Ease.Hump(t), 1 + 0.06f * Ease.Hump(t))) { Loops = true });
        Animation.Add(new Clip(PulseClip, 0.35f, t => Pose(0, 1 + 0.16f * Ease.Wobble(t))));
    }

    public Badge Marker { get; } = new Badge().Hidden();
    public ClipPlayer Animation { get; } = new();

    /// <summary>Ends any clip and puts the button back in its place.</summary>
    public void Rest() => Animation.Sample(BounceClip, 0);

    private void Pose(float height, float scale)
    {
        Shift = new Vector2(0, height);
        Scale = new Vector2(scale);
    }
}
