/*
 * Drives the pointer and keyboard through a test host and checks which nodes hear of it. Handlers
 * and listeners add a word to a shared list, so a test can compare both the number and the order
 * of calls. The host moves, presses, drags and holds as a player would, whereas calling Click on a
 * button goes past the input. The last test looks at an idle frame, which must cost no memory and
 * ask for no drawing.
 */
using Fernhollow.Testing;

namespace Fernhollow.Engine.Tests.Input;

public sealed class PointerTests : IDisposable
{
    private readonly TestHost _host = new();
    private readonly List<string> _calls = [];

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_quick_sweep_enters_everything_on_its_way_and_the_release_goes_to_where_it_began()
    {
        var row = _host.Add(new Row { Tile("a"), Tile("b"), Tile("c") });
        _host.MoveTo(row.Children[0].WorldCenter);
        _host.Press();
        // Jumps from the first tile to the third in one move; the middle one must still be entered
        // and left.
        _host.MoveTo(row.Children[2].WorldCenter);
        Assert.True(Pointer.IsHeld);
        _host.Release();

        // The release is heard by "a", where the press began, though the pointer is over "c" by
        // then.
        Assert.Equal(["a enter", "a down", "a exit", "b enter", "b exit", "c enter", "a up"], _calls);
    }

    [Fact]
    public void A_click_runs_the_listeners_it_began_with_whatever_they_do()
    {
        var button = _host.Add(new Button().Sized(200));
        // Replaces the whole list of listeners while it is being run. The first click must still
        // reach "last", past this change and the exception after it; the second finds only "new".
        button.Clicked.Add(() => button.Clicked.Set(() => _calls.Add("new")));
        button.Clicked.Add(() => throw new InvalidOperationException("broken"));
        button.Clicked.Add(() => _calls.Add("last"));
        // Without this the logged exception would fail the test at the next frame.
        _host.AllowErrors("broken");

        _host.Click(button);
        _host.Click(button);

        Assert.Equal(["last", "new"], _calls);
    }

    [Theory]
    [InlineData("hidden", ControlState.Normal)]
    [InlineData("disabled", ControlState.Normal)]
    [InlineData("locked", ControlState.Normal)]
    [InlineData("covered", ControlState.Normal)]
    [InlineData("not interactable", ControlState.Disabled)]
    public void A_button_that_is_off_ignores_the_player_but_not_code_and_fails_a_test_that_clicks_it(string how, ControlState look)
    {
        var button = new Button(() => _calls.Add("click")).Sized(200);
        var group = _host.Add(new Node { button });
        // Clicks while the button still works, which leaves the pointer over it and one call in
        // the list. The checks below count on both.
        _host.Click(button);
        Assert.Equal(ControlState.Hovered, button.State);

        (button.Active, button.Enabled, button.Interactable) = (how != "hidden", how != "disabled", how != "not interactable");
        group.Interactable = how != "locked";
        // Covers the button in each case, but takes the pointer only in the "covered" one.
        _host.Add(new Node { HitTarget = how == "covered" }.Fill());
        Assert.Equal(look, button.State);
        _host.PressKey(Key.Enter);
        // Clicks at a place, whatever is there, and so may go unheard. Clicking the button by
        // reference, as below, throws and gives the reason instead.
        _host.ClickAt(button.WorldCenter);
        Assert.Single(_calls);
        Assert.Equal(look, button.State);
        Assert.Contains(how, Assert.ThrowsAny<Exception>(() => _host.Click(button)).Message);

        // Code may click a button that the player can't, so the count rises from 1 to 2.
        button.Click();
        Assert.Equal(2, _calls.Count);
    }

    [Fact]
    public void A_shaky_click_in_a_list_counts_but_a_drag_or_a_release_elsewhere_does_not()
    {
        var button = new Button(() => _calls.Add("click")).High(400);
        var list = _host.Add(new ScrollView { button, new Spacer(2000) }.Sized(600, 800));
        var start = button.WorldCenter;

        // A move of 10 still counts as a click. The sideways drag of 900 ends off the button and
        // neither clicks nor scrolls; the upward one of 100 scrolls, so it doesn't click either.
        _host.Drag(start, start + new Vector2(0, 10));
        _host.Drag(start, start + new Vector2(900, 0));
        Assert.Equal(0, list.Offset);
        _host.Drag(start, start + new Vector2(0, 100));

        Assert.Single(_calls);
        Assert.False(button.IsPressed);
        _host.WaitUntil(() => !list.IsMoving);
        // The list coasts on after the release and ends beyond the 100 it was dragged, so the
        // offset is read only once it has come to rest.
        Assert.InRange(list.Offset, 150, 500);
    }

    [Fact]
    public void Holding_repeats_until_the_release()
    {
        var button = _host.Add(new Button { new HoldToRepeat(() => _calls.Add("step")) { Delay = 0.5f, Interval = 0.2f } }.Sized(200));
        _host.Hold(button, 1);
        _host.Wait(1);

        // Four fits one step at the press and then those at 0.5, 0.7 and 0.9 seconds. The second
        // after the release must add none.
        Assert.Equal(4, _calls.Count);
    }

    [Fact]
    public void A_frame_in_which_nothing_happens_allocates_nothing_and_is_not_drawn()
    {
        _host.Hover(_host.Add(new Column { new Button().Sized(200) }));
        // Cleared first, so that it can only be true afterwards if the tick set it.
        _host.Host.NeedsDraw = false;
        var before = GC.GetAllocatedBytesForCurrentThread();
        _host.Host.Tick();

        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        Assert.False(_host.Host.NeedsDraw);
    }

    private Node Tile(string name) => new Node { HitTarget = true }.Sized(200).With(new Probe(call => _calls.Add($"{name} {call}")));

    /// <summary>
    /// Notes each pointer event under its tile's name, through the callback it is given.
    /// </summary>
    private sealed class Probe(Action<string> note)
        : Component, IPointerEnterHandler, IPointerExitHandler, IPointerDownHandler, IPointerUpHandler
    {
        public void OnPointerEnter(PointerEvent pointer) => note("enter");

        public void OnPointerExit(PointerEvent pointer) => note("exit");

        public void OnPointerDown(PointerEvent pointer) => note("down");

        public void OnPointerUp(PointerEvent pointer) => note("up");
    }
}
