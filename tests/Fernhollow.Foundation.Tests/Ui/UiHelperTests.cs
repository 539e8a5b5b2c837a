/*
 * Checks list refills, scaling, button colours, material animation and scrolling text inside a
 * running node tree. Each test adds its nodes to _host, moves time on with Step or Wait, and then
 * reads the state that the nodes have reached. The asserted numbers belong to the exact waits
 * before them, so changing a wait or a duration means working them out again.
 */
using System.Numerics;
using Fernhollow.Engine.Animation;
using Fernhollow.Engine.Controls;
using Fernhollow.Engine.Drawing;
using Fernhollow.Engine.Scenes;
using Fernhollow.Engine.Text;
using Fernhollow.Foundation.Ui.Helpers;
using Fernhollow.Foundation.Ui.Materials;
using Fernhollow.Testing;

namespace Fernhollow.Foundation.Tests.Ui;

public sealed class UiHelperTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for each case, so no case sees the nodes of
    /// another.
    /// </summary>
    private readonly TestHost _host = new();

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData(false, 3)]
    [InlineData(true, 5)]
    public void A_refill_reuses_rows_and_drops_or_hides_the_rest(bool cache, int kept)
    {
        var parent = _host.Add(new Node());
        var rows = new List<Node>();
        var created = 0;
        // With batches of 2, the first batch is there as soon as the routine starts, and two steps
        // bring the other 3 letters.
        parent.StartRoutine(UiExtensions.UpdateUiList(() => new Node(), parent, "abcde", rows, 2, (_, _) => { }, _ => created++));
        Assert.Equal(2, created);
        _host.Step(2);
        UiExtensions.UpdateUiList(() => new Node(), parent, "xyz", rows, (row, letter) => row.Name = $"{letter}", _ => created++, cache);
        _host.Step();
        // The refill finds 5 rows for 3 letters, so created stays at 5. The 2 surplus rows stay as
        // inactive children with the cache, and leave both list and parent without it.
        Assert.Equal((5, kept, kept), (created, rows.Count, parent.Children.Count));
        Assert.Equal(["x", "y", "z"], rows.Where(row => row.Active).Select(row => row.Name));
    }

    [Fact]
    public void A_second_scaling_takes_over_and_ends_on_its_target()
    {
        var node = _host.Add(new Node());
        var ended = "";
        node.FadeScaling(3, 1, () => ended += "first");
        _host.Wait(0.3);
        node.FadeScaling(0.5f, 0.25f, () => ended += "second", targetAlpha: 0);
        _host.Wait(1);
        // By now 1.3 has passed, beyond the 1 given to the first scaling, so its callback would
        // show in the text if it had not been dropped.
        Assert.Equal((new Vector2(0.5f), 0, "second"), (node.Scale, node.Alpha, ended));
    }

    [Fact]
    public void A_button_shows_the_colours_derived_from_one()
    {
        var face = new Image().Sized(100);
        var button = _host.Add(new Button { face });
        button.SetColor(new Color(1, 0, 0));
        _host.Hover(button);
        _host.Wait(0.2);
        // 0x73 is 115 of 255, which puts the hover colour about 45 % of the way from red to white;
        // 0xb3 below is about 70 % of full red.
        Assert.Equal("#ff7373", face.Color.ToHtml());
        _host.Press();
        _host.Wait(0.2);
        Assert.Equal("#b30000", face.Color.ToHtml());
    }

    /// <summary>
    /// The curve is a straight line, so the value is 10 times the share of the duration. Loop at
    /// 2.5 is 0.5 into its second round: 0.5 / 2 * 10 = 2.5. Ping at 3.5 is 1.5 into the way back:
    /// (1 - 0.75) * 10 = 2.5. Once at 3 is past its end and stays at 10, or at 0 when inverse.
    /// </summary>
    [Theory]
    [InlineData(AnimationType.Loop, false, 2.5f, 2.5f, 0)]
    [InlineData(AnimationType.Ping, false, 3.5f, 2.5f, 0)]
    [InlineData(AnimationType.Once, false, 3, 10, 1)]
    [InlineData(AnimationType.Once, true, 3, 0, 1)]
    public void An_animator_plays_its_curve_on_its_own_copy(AnimationType type, bool inverse, float time, float value, int ends)
    {
        var shared = new Material();
        var ended = 0;
        var image = _host.Add(new Image { Material = shared });
        var animator = image.Add(new MaterialFloatAnimator
        {
            Curve = new Curve(new CurveKey(0, 0, 1, 1), new CurveKey(1, 1, 1, 1)),
            Value = "Glow",
            Duration = 2,
            EndValue = 10,
            TypeOfAnimation = type,
            PlayInverse = inverse,
            CurrentTimer = time,
        });
        animator.EventAnimationFinished.Add(() => ended++);
        _host.Step(2);
        Assert.Equal(value, Assert.IsType<Material>(image.Material).GetFloat("Glow"), 0.11f);
        animator.DestroyNow();
        // Destroying the animator must hand the shared material back, with its Glow untouched by
        // the animation.
        Assert.Equal((ends, shared, 0), (ended, image.Material, shared.GetFloat("Glow")));
    }

    [Theory]
    [InlineData(AutoScrollingText.ScrollFunction.LeftToRight, new float[] { 0, 50, 100, 0, 50 })]
    [InlineData(AutoScrollingText.ScrollFunction.PingPong, new float[] { 0, 0, 50, 100, 50 })]
    public void A_long_text_moves_between_pauses(AutoScrollingText.ScrollFunction type, float[] places)
    {
        var text = new TextNode("A line that is too long for its frame");
        var frame = new AutoScrollingText(text) { ScrollType = type, FrontWaitingTime = 1, EndWaitingTime = 1 };
        // The frame is 100 narrower than the text, so the places run from 0 at the front to 100 at
        // the end.
        _host.Add(frame.Sized(text.PreferredSize.X - 100, 80));
        // Starting half a second in puts each reading in the middle of a pause or a move, where
        // small timing differences stay within the tolerance of 15.
        _host.Wait(0.5);
        foreach (var place in places)
        {
            Assert.Equal(place, -text.Shift.X, 15f);
            _host.Wait(1);
        }
    }
}
