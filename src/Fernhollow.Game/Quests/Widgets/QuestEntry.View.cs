/*
 * Builds the widgets of a quest row and the two clips that animate it. The new-clip fades and
 * grows the row into place; the next-clip squeezes its height to nothing and opens it again, like
 * a card being turned. ChangeTo calls ResetEntry before it plays either, so that a clip broken off
 * midway leaves no squeezed or transparent row behind.
 */
using Fernhollow.Game.Core;

namespace Fernhollow.Game.Quests.Widgets;

public sealed partial class QuestEntry
{
    private const string NewClip = "QuestEntry_New", NextClip = "QuestEntry_Next";

    /// <summary>The moment of the next-clip at which the row is edge-on, and its content can change unseen.</summary>
    private const float TurnSeconds = 1.3f;
    private const float HalfTurnSeconds = 0.2f;

    private readonly Image _picture = new Image().Sized(200);
    private readonly Icon _done = new Icon(IconSize.Small, KitArt.Done).At(Anchor.BottomRight);
    private readonly Label _title = new Label(TextStyle.Heading).Left().OneLine();
    private readonly Label _header = new Label(TextStyle.Hint).Left().OneLine();
    private readonly Label _description = new Label(TextStyle.Small).Left().OneLine();
    private readonly ProgressBar _bar = new(64);
    private readonly ChapterStrip _strip = new(80);
    private readonly Particles _glitter = new(Sparkles.Glitter with { Duration = float.PositiveInfinity }) { PlayOnEnable = true };
    private readonly ClipPlayer _clips;

    public QuestEntry() : base(Axis.Horizontal)
    {
        _clips = new ClipPlayer(
            new Clip(NewClip, 0.3f, t => (Alpha, Scale) = (t, new Vector2(float.Lerp(0.9f, 1, Ease.OutQuad(t))))),
            new Clip(NextClip, TurnSeconds + HalfTurnSeconds, t => Turn(t * (TurnSeconds + HalfTurnSeconds))));
        // The row stays invisible until its first filling, when ResetEntry makes it opaque.
        Alpha = 0;
        Content.Padding = Gap.Medium;
        this.With(
            _picture.With(_done, _glitter.Fill().Hidden()),
            new Split
            {
                Spacing = GameSettings.Current.Landscape ? Gap.Large : Gap.Small,
                Children =
                [
                    new Section { Spacing = 0, Children = [_header, _title, _description] },
                    new Section { Spacing = Gap.Small, Children = [_bar, _strip] },
                ],
            }.Wide(0).Grow(),
            _clips);
    }

    private void ResetEntry()
    {
        _clips.Stop();
        Alpha = 1;
        Scale = Vector2.One;
    }

    /// <summary>
    /// The height is the distance in time from the turn, measured in units of 0.2 s and capped at
    /// 1: full until 1.1 s, half at 1.2 s, zero at 1.3 s and full again at 1.5 s, where the clip
    /// ends.
    /// </summary>
    private void Turn(float seconds) => Scale = new Vector2(1, Math.Min(1, Math.Abs(seconds - TurnSeconds) / HalfTurnSeconds));
}
