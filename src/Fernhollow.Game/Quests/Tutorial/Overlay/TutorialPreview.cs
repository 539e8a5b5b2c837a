/*
 * Loops a hand that demonstrates a drag between two points. StartAnimation discards a running
 * sweep and starts a new one, whose rounds fade in, move, rest and fade out. Both fades drive
 * Approach, the second one backwards.
 */
using Fernhollow.Game.Ui.Sound;

namespace Fernhollow.Game.Quests.Tutorial.Overlay;

/// <summary>A hand that shows a drag: it presses down, sweeps along a row with a glittering trail, lets go and starts over.</summary>
public sealed class TutorialPreview : Node
{
    private const string FadeInClip = "Tutorial_PreviewFadeIn", FadeOutClip = "Tutorial_PreviewFadeOut";
    private const float FadeSeconds = 1, SweepSeconds = 2, RestSeconds = 0.5f;

    private readonly Glove _glove = new();
    private readonly Particles _trail = new(Sparkles.Glitter with { Duration = float.PositiveInfinity });
    private readonly ClipPlayer _clips;

    public TutorialPreview()
    {
        _clips = new ClipPlayer(new Clip(FadeInClip, FadeSeconds, Approach), new Clip(FadeOutClip, FadeSeconds, t => Approach(1 - t)));
        this.Hidden().With(new Image(Art.Get("TutorialAtlas/Ring")).Fill(), _trail.Fill(), _glove, _clips);
    }

    /// <summary>Sweeps to the right, level with the start, until the node is hidden.</summary>
    public void StartAnimation(Vector2 size, Vector2 start, Vector2 end)
    {
        StopAllRoutines();
        this.StopTweens();
        Active = true;
        Size = size;
        // Only X is taken from the end, and never less than the start's: from (100, 50) to (400,
        // 80) the sweep ends at (400, 50).
        StartRoutine(Sweep(start, start with { X = Math.Max(start.X, end.X) }));
    }

    private IEnumerator<Wait> Sweep(Vector2 start, Vector2 end)
    {
        while (true)
        {
            // Asked only at the start of a round, so a round under way goes on when a screen
            // opens.
            yield return Wait.Until(() => !TutorialManager.IsScreenOpen);
            SoundManager.Instance.PlayNormalSound(SoundName.TutorialGlove);
            WorldPosition = start;
            yield return _clips.Play(FadeInClip);
            _trail.Play();
            yield return this.MoveToWorld(end, SweepSeconds, Ease.InOutSine).Done;
            yield return Wait.Seconds(RestSeconds);
            _trail.Stop();
            yield return _clips.Play(FadeOutClip);
        }
    }

    private void Approach(float t)
    {
        // The hand is fully visible by 0.4 and presses from 0.6 on; run backwards, it lifts before
        // it fades.
        Alpha = Ease.Between(t, 0, 0.4f);
        _glove.Press(Ease.Between(t, 0.6f, 1));
    }
}
