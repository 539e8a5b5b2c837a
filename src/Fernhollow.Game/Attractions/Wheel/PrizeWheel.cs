/*
 * Draws a prize wheel and animates it. Twelve segments hang on a disc, each rotated against the
 * direction of the spin, so turning the disc by index times 30 degrees brings that segment under
 * the needle at the top. Show, Hide and Reveal change single prizes, while Spin and Celebrate are
 * routines that the caller must run, one after the other. Rest puts the wheel straight at a
 * segment without animation.
 */
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Attractions.Config;

namespace Fernhollow.Game.Attractions.Wheel;

/// <summary>The wheel itself: twelve prizes that turn under a needle. It only shows; the screen says where it stops.</summary>
public sealed class PrizeWheel : Node
{
    public const int Segments = 12;

    /// <summary>
    /// RareBelow is compared with a prize's probability: anything under 5 gets the rare mark.
    /// </summary>
    private const float Side = 1200, TileSide = 186, TileRadius = 440, MarkSide = 96, MarkRadius = 290, RareBelow = 5;
    private const float SegmentAngle = 360f / Segments, SpinSeconds = 2, FlipSeconds = 0.25f;
    /// <summary>
    /// Degrees per second, degrees per second squared, and degrees. A kick of 500 against a spring
    /// of 4500 turns round after about 0.11 seconds, near 28 degrees, and is back after about 0.22,
    /// unless another peg comes first.
    /// </summary>
    private const float NeedleKick = 500, NeedleSpring = 4500, NeedleReach = 50;
    private const float SlowSpeed = 30, FastSpeed = 450, PitchRise = 0.186f;

    private readonly Node _disc = new Node("Disc").Fill();
    private readonly Image _needle = new Image(Art.Get("WheelOfFortune/needle")).Sized(130, 400).At(Anchor.Top, Anchor.Center);
    private readonly List<(RewardEntry Tile, Image Mark)> _segments = [];
    /// <summary>
    /// Entries are null until Show has filled them.
    /// </summary>
    private readonly DataWheelOfFortuneItem?[] _prizes = new DataWheelOfFortuneItem?[Segments];

    public PrizeWheel()
    {
        _disc.Add(new Image(Art.Get("WheelOfFortune/disc")).Fill());
        for (var index = 0; index < Segments; index++)
        {
            var tile = new RewardEntry(TileSide).At(Anchor.Center, y: TileRadius);
            var mark = new Image(Art.Get("WheelOfFortune/rare")).Sized(MarkSide).At(Anchor.Center, y: MarkRadius);
            // The tile and mark sit straight up in a node as large as the disc, so rotating that
            // node carries both to their place on the rim.
            _disc.Add(new Node { mark, tile }.Fill()).Rotation = -index * SegmentAngle;
            _segments.Add((tile, mark));
        }

        this.Sized(Side).With(_disc, _needle);
    }

    /// <summary>
    /// A spin ends beyond a full turn, so the segment count has to wrap: 690 degrees gives 23,
    /// which is index 11.
    /// </summary>
    public DataWheelOfFortuneItem? PrizeUnderNeedle => _prizes[SegmentAt(_disc.Rotation) % Segments];

    public IReadOnlyList<DataWheelOfFortuneItem?> Prizes => _prizes;

    /// <summary>Lets the wheel stand with a segment under the needle.</summary>
    public void Rest(int segment = 0) => (_disc.Rotation, _needle.Rotation) = (segment * SegmentAngle, 0);

    public void Show(int index, DataWheelOfFortuneItem prize, bool playSound = false)
    {
        var (tile, mark) = _segments[index];
        _prizes[index] = prize;
        // A flip or celebration that was cut short may have left the tile edge-on, enlarged or
        // tilted, so its tweens stop before the pose is reset. The prize must have reward data.
        tile.StopTweens();
        mark.StopTweens();
        tile.Scale = Vector2.One;
        tile.Rotation = 0;
        mark.FillAmount = prize.Probability < RareBelow ? 1 : 0;
        tile.SetToReward(prize.RewardData!, useAnimation: false, playSound);
    }

    /// <summary>Turns a prize edge-on.</summary>
    public void Hide(int index)
    {
        // Scales the width to 0 and keeps the height.
        _segments[index].Tile.ScaleTo(Vector2.UnitY, FlipSeconds, Ease.InSine);
        _segments[index].Mark.FillTo(0, FlipSeconds, Ease.InOutSine);
    }

    public void Reveal(int index, DataWheelOfFortuneItem prize)
    {
        // Show goes first because it stops old tweens and sets the final fill of the mark. That
        // value is read, and both parts then start again from hidden.
        Show(index, prize, playSound: true);
        var (tile, mark) = _segments[index];
        var fill = mark.FillAmount;
        tile.Scale = Vector2.UnitY;
        mark.FillAmount = 0;
        tile.ScaleTo(1, FlipSeconds, Ease.OutSine);
        mark.FillTo(fill, FlipSeconds, Ease.InOutSine);
    }

    /// <summary>Turns once and on to a segment, slowing evenly. Each peg that passes kicks the needle.</summary>
    public IEnumerator<Wait> Spin(int target)
    {
        // One full turn plus the way to the target: segment 3 ends at 450 degrees.
        var end = 360 + target * SegmentAngle;
        var force = 0f;
        var passed = 0;
        for (var left = SpinSeconds; left > 0;)
        {
            // Clamped to 0, so the last step lands exactly on the end angle whatever the frame
            // rate.
            left = Math.Max(left - Time.Delta, 0);
            var share = left / SpinSeconds;
            // Halfway through the time the share is 0.5 and the disc has done three quarters of
            // its way.
            _disc.Rotation = end * (1 - share * share);
            // A positive force swings the needle out to the negative side. The spring then turns
            // the force negative and brings it back, and the clamp stops it at 0.
            _needle.Rotation = Math.Clamp(_needle.Rotation - force * Time.Delta, -NeedleReach, 0);
            force -= NeedleSpring * Time.Delta;
            // The count rises midway between two segments. Several pegs passed within one frame
            // make a single tick.
            if (SegmentAt(_disc.Rotation) > passed)
            {
                passed = SegmentAt(_disc.Rotation);
                force = NeedleKick;
                // The slope of the rotation curve: with an end of 450 it falls from 450 degrees
                // per second to 0. Faster pegs tick at a higher pitch.
                var speed = 2 * end / SpinSeconds * share;
                SoundManager.Instance.PlayNeedle(SoundName.NeedlerTick, 1 + PitchRise * Ease.Between(speed, SlowSpeed, FastSpeed));
            }

            yield return Wait.Frame;
        }

        _needle.Rotation = 0;
    }

    /// <summary>Lets the won prize swell and shake.</summary>
    public IEnumerator<Wait> Celebrate(int index)
    {
        const float SwellSeconds = 0.3f, Shake = 25;
        var tile = _segments[index].Tile;
        SoundManager.Instance.PlayNormalSound(SoundName.ReceiveItem);
        // Raises the whole segment, so that its neighbours do not cover the swollen tile.
        tile.Parent!.BringToFront();
        // Not awaited, so swelling and shaking run together. The shrinking at the end is not
        // awaited either, and the routine is over before it finishes.
        tile.ScaleTo(2, SwellSeconds, Ease.InOutSine);
        yield return tile.RotateTo(Shake, 0.1f, Ease.InSine).Done;
        yield return tile.RotateTo(-Shake, 0.2f).Done;
        yield return tile.RotateTo(Shake, 0.2f).Done;
        yield return tile.RotateTo(0, 0.1f, Ease.OutSine).Done;
        tile.ScaleTo(1, SwellSeconds, Ease.InOutSine);
    }

    /// <summary>
    /// Half a segment is added so that each one reaches 15 degrees to either side: 14 gives 0, and
    /// 15 to 44 give 1. The cast cuts towards zero, so angles must not be negative.
    /// </summary>
    private static int SegmentAt(float angle) => (int)((angle + SegmentAngle / 2) / SegmentAngle);
}
