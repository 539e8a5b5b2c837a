/*
 * Fades a tapping finger in over a point, or over a node that it then follows, and keeps it
 * tapping until it is hidden. Show starts the press loop when the fade ends, LateUpdate places the
 * finger anew while there is a target, and Hide drops the target and fades out before the node
 * goes inactive. Both stop the running routines before they start their own, so that a press loop
 * or a deactivation still pending from the other does not come late.
 */
using Fernhollow.Game.Garden.Fields;

namespace Fernhollow.Game.Quests.Tutorial.Overlay;

/// <summary>The finger that taps on what the player should click next.</summary>
public sealed class TutorialHighlight : Node, ILateUpdate
{
    private const string FadeInClip = "Tutorial_FingerFadeIn", PressClip = "Tutorial_FingerPress", FadeOutClip = "Tutorial_FingerFadeOut";
    private const float FadeSeconds = 0.25f, PressSeconds = 1.1f;

    private readonly Image _ring = new(Art.Get("TutorialAtlas/Ring"));
    private readonly Glove _glove = new();
    private readonly Node _finger = new("Finger");
    private readonly ClipPlayer _clips;

    public TutorialHighlight()
    {
        _clips = new ClipPlayer(
            new Clip(FadeInClip, FadeSeconds, t => Alpha = t),
            new Clip(FadeOutClip, FadeSeconds, t => Alpha = 1 - t),
            new Clip(PressClip, PressSeconds, Press) { Loops = true });
        this.Hidden().With(_finger.Fill().With(_ring.Fill(), _glove), _clips);
    }

    /// <summary>What the finger follows, if anything.</summary>
    public Node? Target { get; private set; }

    public void Show(Vector2 position, Node? target = null)
    {
        StopAllRoutines();
        Active = true;
        // LateUpdate may have switched the finger off for an earlier target, and without a new
        // target nothing else would switch it on.
        _finger.Active = true;
        Target = target;
        Size = FieldManager.Instance.Fields[0].WorldBounds.Size;
        PointAt(position);
        Press(0);
        After(_clips.Play(FadeInClip), () => _clips.Play(PressClip));
    }

    public void Hide()
    {
        Target = null;
        if (ActiveInScene)
        {
            StopAllRoutines();
            After(_clips.Play(FadeOutClip), () => Active = false);
        }
    }

    void ILateUpdate.LateUpdate()
    {
        if (Target is { } target)
        {
            // With a screen in front, only a target within that screen gets the finger. While it
            // is off, it keeps its last position.
            _finger.Active = target.ActiveInScene && (TutorialManager.FrontScreen is not { } front || target.IsWithin(front.Node));
            PointAt(_finger.Active ? target.WorldCenter : WorldPosition);
        }
    }

    /// <summary>Points from the left at what lies by the right edge, so that the hand stays in the window.</summary>
    private void PointAt(Vector2 position)
    {
        WorldPosition = position;
        // Reach is 190 * 0.78 + 30 = 178.2, so with the right edge at 960 a point at x = 800
        // mirrors the hand, and one at 700 does not.
        _finger.Scale = new Vector2(position.X + Glove.Reach > Viewport.Current.Bounds.Max.X ? -1 : 1, 1);
    }

    private void Press(float t)
    {
        _glove.Press(Ease.Hump(Ease.Between(t, 0, 0.6f)));
        _ring.Scale = new Vector2(0.75f + 0.25f * Ease.Hump(Ease.Between(t, 0.25f, 1)));
    }
}
