/*
 * Checks the swipe list with its controller, and the items that are dragged out as copies onto a
 * drop target. List makes seven numbered cells of 100 units, three to a page by default, so the
 * pages read 012, 345 and 6. Rested lets the list finish moving and returns the names of the items
 * still active, which is how tests name the place it stopped at. Target writes down what a dragged
 * copy reports to it.
 */
using System.Numerics;
using Fernhollow.Engine.Controls;
using Fernhollow.Engine.Drawing;
using Fernhollow.Engine.Input;
using Fernhollow.Engine.Scenes;
using Fernhollow.Foundation.Ui.Dragging;
using Fernhollow.Foundation.Ui.Swiping;
using Fernhollow.Testing;

namespace Fernhollow.Foundation.Tests.Ui;

public sealed class SwipeAndDragTests : IDisposable
{
    private readonly TestHost _host = new();

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// A pull to the right from the first page springs back, unless the list is endless, where it
    /// leads to the last page. A throw of 3000 stops at the last page and does not run past it.
    /// </summary>
    [Theory]
    [InlineData(false, 400, "012")]
    [InlineData(false, -330, "345")]
    [InlineData(false, -3000, "6")]
    [InlineData(true, 330, "6")]
    public void A_swipe_comes_to_rest_on_a_page(bool endless, float way, string shown)
    {
        var list = List(endless);
        _host.Drag(Vector2.Zero, new Vector2(way, 0), new Vector2(way, 0));
        Assert.Equal(shown, Rested(list));
        // A page of three cells is centred on 0, so its first cell sits at -100. The lone item 6
        // keeps that place and is not centred.
        Assert.Equal(-100, _host.Find<Node>(shown[..1]).Position.X, 0.01f);
    }

    [Theory]
    [InlineData(SnapMode.Page, 1, -70, 1, "1")]
    [InlineData(SnapMode.Page, 3, -170, 1, "345")]
    [InlineData(SnapMode.Item, 3, -130, 0, "123")]
    public void A_list_held_by_a_button_in_it_tells_the_page_that_it_will_rest_on(
        SnapMode snap, int perPage, float way, int page, string shown)
    {
        var list = List(endless: false, snap, perPage);
        // Picks the cell under the pointer at the centre: item 0 with one cell to a page, item 1
        // with three. The press thus lands on a button and must still reach the list.
        list.Children[perPage / 2].Add(new Button().Fill());
        _host.MoveTo(Vector2.Zero);
        _host.Press();
        // This first move starts the drag and does not count towards the way. With item snapping,
        // 130 leads to item 1, where 45 + 130 = 175 would have led to item 2.
        _host.MoveTo(new Vector2(-45, 0));
        _host.MoveTo(new Vector2(-45 + way, 0));
        _host.Wait(0.2);
        // Read before the release, so the list has to work out the page from where it is held: 170
        // is more than half of 300 and gives page 1.
        Assert.Equal(page, list.Page);
        _host.Release();
        Assert.Equal(shown, Rested(list));
    }

    [Fact]
    public void The_controller_pages_wraps_and_follows_the_items()
    {
        var list = List(endless: false);
        var left = new Button();
        var right = new Button();
        var dots = new Node("InactivePages") { new Image() };
        var active = new Image().Named("ActivePage");
        var markers = new Node { dots, active };
        var controller = _host.Add(new SwipeListController(list) { BtnPageLeft = left, BtnPageRight = right, PageMarkers = markers });
        // One image was given as a dot and three are there now, one for each page.
        Assert.Equal((false, true, 3), (left.Active, right.Active, dots.Children.Count));
        right.Click();
        // The tuple is evaluated from left to right, so Rested has waited before the button and
        // the marker are read.
        Assert.Equal(("345", true, 50), (Rested(list), left.Active, active.Position.X));

        controller.OnMovePageFirst();
        Rested(list);
        list.Endless = true;
        left.Click();
        _host.Step(3);
        // After three steps the list is still on its way. The first item has moved to the right,
        // which tells the short way back from a run forward through the pages.
        Assert.True(list.Children[0].Position.X > -100, "The way to the last page leads backwards.");
        Assert.Equal("6", Rested(list));

        list.Endless = false;
        list.Children[6].DestroyNow();
        // With six items left there are two pages, so the list has to leave the page that vanished
        // and settle on the last one remaining.
        Assert.Equal(("345", 2), (Rested(list), dots.Children.Count));
    }

    [Fact]
    public void A_vertical_list_counts_its_cells_by_their_height()
    {
        var list = _host.Add(new EndlessSwipeList { Allignment = ScrollAllignment.Vertical, Children = Items() });
        list.Cellsize = new Vector2(800, 100);
        list.Size = new Vector2(800, 350);
        // 350 / 100 shows three and a half cells, so four items are active. The first cell is
        // centred half a cell below the upper edge: 175 - 50 = 125.
        Assert.Equal(("0123", 2, 125), (Rested(list), list.PageCount, list.Children[0].Position.Y));
    }

    [Fact]
    public void Going_to_an_item_ends_there_whatever_space_follows_the_last()
    {
        var list = _host.Add(new EndlessSwipeList { ContentPadding = 800, Children = Items() });
        (list.Cellsize, list.Size) = (new Vector2(100), new Vector2(250, 100));
        _host.Step();
        list.GotoItem(3);
        Assert.Equal(("345", 3), (Rested(list), list.Item));
    }

    [Theory, InlineData(SnapMode.Page, 0, "012"), InlineData(SnapMode.NoSnap, 1, "345")]
    public void A_list_that_was_stopped_on_its_way_still_goes_to_a_page(SnapMode snap, int page, string shown)
    {
        var list = List(endless: false, snap);
        _host.Step();
        list.GotoPage(1);
        _host.Step(3);
        list.Stop();
        // Stop leaves the list between two pages. Going to page 1 again must therefore move it,
        // even though that was already the goal before.
        list.GotoPage(page);
        Assert.Equal((shown, page), (Rested(list), list.Page));
    }

    [Fact]
    public void A_dragged_copy_enters_leaves_and_drops()
    {
        var target = _host.Add(new Target().Sized(200).At(Anchor.Center, 0, 500));
        _host.Add(new Node().Sized(100).With(new DragDropItem()));
        _host.Drag(Vector2.Zero, target.WorldCenter, new Vector2(500), target.WorldCenter);
        // The pointer enters, leaves for (500, 500) and enters again. On release the target hears
        // an exit first and then the drop.
        Assert.Equal("enter exit enter exit drop ", target.Heard);
        Assert.Empty(_host.FindAll<Likeness>());
    }

    [Fact]
    public void A_copy_reports_each_rest_once()
    {
        var item = _host.Add(new Node().Sized(100)).Add(new DragDropItem());
        var rests = new List<float>();
        _host.MoveTo(Vector2.Zero);
        _host.Press();
        _host.MoveTo(new Vector2(100, 0));
        // The drag must be under way before the next line, because DragPointer may be null until
        // then and the handler would not be attached. No rest is reported for 150, as the pointer
        // moves on at once.
        _host.MoveTo(new Vector2(150, 0));
        item.DragPointer?.EventAutoDrop += place => rests.Add(MathF.Round(place.X));
        foreach (var x in new[] { 200, 300 })
        {
            _host.MoveTo(new Vector2(x, 0));
            _host.Wait(1);
        }

        Assert.Equal([200, 300], rests);
    }

    [Fact]
    public void One_press_on_a_list_item_clicks_lifts_or_scrolls()
    {
        var list = List(endless: false);
        var clicks = 0;
        var target = _host.Add(new Target().Sized(200).At(Anchor.Center, 0, 500));
        // The item sits at the centre, under the pointer. Upward drags lift a copy, while sideways
        // ones are left to the list for scrolling.
        var item = list.Children[1].Add(
            new ScrollableDragDropItem { EnableDragging = true, AllowHorizontalDrag = false, AutoDragTimer = 1 });
        item.EventClicked += _ => clicks++;
        _host.ClickAt(Vector2.Zero);
        _host.Drag(Vector2.Zero, target.WorldCenter);
        Assert.Equal("enter exit drop ", target.Heard);

        _host.MoveTo(Vector2.Zero);
        _host.Press();
        // Held for longer than the AutoDragTimer of 1 second, the item is lifted although the
        // pointer has not moved.
        _host.Wait(1.1);
        Assert.NotNull(item.DragPointer);
        _host.MoveTo(target.WorldCenter);
        // Dragging is switched off while the copy is over the target, so the release ends in an
        // exit without a drop.
        item.EnableDragging = false;
        _host.Release();
        Assert.Equal("enter exit drop enter exit ", target.Heard);

        item.EnableDragging = true;
        _host.Drag(Vector2.Zero, new Vector2(-300, 0), new Vector2(-300, 0));
        // The count is still 1, from the plain click at the start: neither lifting nor scrolling
        // may count as a click.
        Assert.Equal(("345", 1), (Rested(list), clicks));
        Assert.Empty(_host.FindAll<Likeness>());
    }

    private static List<Node> Items() => [.. Enumerable.Range(0, 7).Select(i => new Node($"{i}").Sized(100))];

    private EndlessSwipeList List(bool endless, SnapMode snap = SnapMode.Page, int perPage = 3) => _host.Add(new EndlessSwipeList
    {
        Cellsize = new Vector2(100),
        ItemsPerPage = perPage,
        AutoSize = true,
        Endless = endless,
        SnapMode = snap,
        Children = Items(),
    });

    private string Rested(EndlessSwipeList list)
    {
        _host.Wait(2);
        Assert.False(list.IsScrolling);
        return string.Concat(list.Children.Where(item => item.Active).Select(item => item.Name));
    }

    private sealed class Target : Node, IDropTarget
    {
        public Target() => HitTarget = true;

        /// <summary>
        /// Grows over the whole test, so later checks repeat the earlier entries. Each entry ends
        /// with a space.
        /// </summary>
        public string Heard { get; private set; } = "";

        public void OnDropped(DragDropItem droppedItem, PointerEvent eventData) => Heard += "drop ";

        public void OnPointerEnter(DragDropItem droppedItem, PointerEvent eventData) => Heard += "enter ";

        public void OnPointerExit(DragDropItem droppedItem, PointerEvent eventData) => Heard += "exit ";
    }
}
