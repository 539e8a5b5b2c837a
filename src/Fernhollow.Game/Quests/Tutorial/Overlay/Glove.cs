namespace Fernhollow.Game.Quests.Tutorial.Overlay;

/// <summary>The gardening glove that shows where to click; its fingertip rests on the middle of its parent.</summary>
public sealed class Glove : Image
{
    private const float Side = 190;
    private static readonly Vector2 s_fingertip = new(0.22f, 0.88f), s_lift = new(30, -30);

    /// <summary>How far the hand lies to the right of what it points at.</summary>
    public static float Reach => (Side * (1 - s_fingertip.X)) + s_lift.X;

    public Glove() : base(Art.Get("TutorialAtlas/Glove")) => this.Sized(Side).At(Anchor.Center, s_fingertip);

    /// <param name="depth">From 0, hovering, to 1, pressed down.</param>
    public void Press(float depth)
    {
        Shift = s_lift * (1 - depth);
        Scale = new Vector2(1 - 0.1f * depth);
    }
}
