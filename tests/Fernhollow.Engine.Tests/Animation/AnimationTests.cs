/*
 * Checks clips, tweens, curves and particles by moving a test host's time forward and comparing
 * what was reported or where things stand. Each test gets its own host, so no running animation
 * carries over into the next.
 */
using Fernhollow.Testing;

namespace Fernhollow.Engine.Tests.Animation;

public sealed class AnimationTests : IDisposable
{
    private readonly TestHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void One_slow_frame_still_gives_a_clip_its_events_and_its_last_pose()
    {
        var seen = new List<string>();
        var clip =
            new Clip("Flip", 0.3f, t => seen.Add($"{t}")) { Events = [(0.1f, () => seen.Add("half")), (0.3f, () => seen.Add("end"))] };
        var player = _host.Add(new ClipPlayer(clip));
        player.Finished += seen.Add;

        player.Play("Flip");
        // One step of 2 seconds jumps over both events and the end of the 0.3-second clip, yet
        // they must come in order, with the pose at 1 before them.
        _host.Step(TimeSpan.FromSeconds(2));

        Assert.Equal(["0", "1", "half", "end", "Flip"], seen);
        Assert.False(player.IsPlaying());
    }

    [Fact]
    public void A_delayed_tween_takes_its_property_over_when_it_begins_from_where_it_then_is()
    {
        var node = _host.Add(new Node());
        var ended = new List<string>();
        // At 0.9 s the first tween is at 45. The second begins at 1 s from 50 and is halfway back,
        // at 25, by 1.5 s. The first has then lost the property and never reports its end, while
        // the shift runs on untouched.
        node.MoveTo(new Vector2(100, 0), 2, Ease.Linear).Then(() => ended.Add("first"));
        node.MoveTo(Vector2.Zero, 1, Ease.Linear).Delayed(1).Then(() => ended.Add("second"));
        node.ShiftTo(Vector2.One, 1);

        _host.Wait(0.9);
        Assert.Equal(45, node.Position.X, 0.5);
        _host.Wait(0.6);
        Assert.Equal(25, node.Position.X, 1.5);
        _host.Wait(1);

        Assert.Equal((Vector2.Zero, Vector2.One, "second"), (node.Position, node.Shift, Assert.Single(ended)));
    }

    /// <summary>
    /// Weights of 1/3 give 3t² - 2t³, so 0.25 yields 0.1875 - 0.03125 = 0.15625. Weights of 0 give
    /// a straight line.
    /// </summary>
    [Theory]
    [InlineData(1 / 3f, -1, 0)]
    [InlineData(1 / 3f, 0.25f, 0.15625f)]
    [InlineData(0, 0.25f, 0.25f)]
    [InlineData(0.9f, 2, 1)]
    public void A_curve_follows_its_weights_and_is_flat_outside_its_keys(float weight, float time, float value) =>
        Assert.Equal(value, new Curve(new CurveKey(0, 0, OutWeight: weight), new CurveKey(1, 1, InWeight: weight)).Evaluate(time), 0.001);

    [Fact]
    public void Particles_report_a_trigger_and_their_end()
    {
        // At speed 500 the three particles cover the 400 to the trigger within the second waited.
        // Their life of 5 outlasts it, so the stop comes from the trigger and not from age.
        var effect = new ParticleEffect([null]) { Burst = 3, Direction = (0, 0), Speed = (500, 500), Life = (5, 5) };
        var particles = _host.Add(new Particles(effect) { Trigger = _host.Add(new Node().At(Anchor.Center, 400).Sized(100)) });
        var (entered, stopped) = (0, 0);
        particles.TriggerEntered += () => entered++;
        particles.Stopped += () => stopped++;

        particles.Play();
        _host.Wait(1);

        Assert.Equal((3, 1, false), (entered, stopped, particles.IsPlaying));
    }
}
