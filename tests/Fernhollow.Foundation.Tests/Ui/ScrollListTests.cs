/*
 * Checks how a scroll list windows, scrolls, snaps and pages its elements. Column makes the usual
 * case, a vertical list of numbered rows that hold 100 units each in a viewport of 350. Vertical
 * lists run upwards here, so the start is at the lower edge, and dragging down moves on through
 * the list. View.Position is 0 at the start and 1 where the content ends at the far edge, and it
 * may leave that range for a while or when snapped.
 */
using System.Numerics;
using Fernhollow.Engine.Controls;
using Fernhollow.Engine.Layout;
using Fernhollow.Engine.Scenes;
using Fernhollow.Foundation.Ui.UiLists;
using Fernhollow.Testing;

namespace Fernhollow.Foundation.Tests.Ui;

public sealed class ScrollListTests : IDisposable
{
    private readonly TestHost _host = new();

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData(false, 4, 0, 0.5f, 1000)]
    [InlineData(true, 3, 50, -0.5f, 1150)]
    public void Counts_follow_the_viewport(bool paged, int lines, float pageSpacing, float padding, float length)
    {
        var view = Column(10, paged).View;
        // 350 / 100 = 3.5 lines. Unpaged, that is rounded up to 4, which is 0.5 more than fits.
        // Paged, 3 whole lines fit, 0.5 fewer, and the 50 left over becomes the page spacing. Ten
        // items then make four pages with three gaps: 1000 + 3 * 50 = 1150.
        Assert.Equal(
            (lines, pageSpacing, padding, length),
            (view.ElementsCountY, view.PageSpacing, view.ViewportElementForwardPadding, view.GetListLength()));
    }

    [Fact]
    public void A_long_list_lives_on_one_window_of_elements()
    {
        var list = Column(10_000);
        list.View.Position = 1;
        Assert.Equal(list.WorldBounds.Max.Y, _host.Find<Node>("9999").WorldBounds.Max.Y, 0.5f);
        list.View.Position = 0;
        _host.Scroll(list, -1);
        _host.Wait(1);
        // Five nodes stand for 10,000 rows. Sorting makes the check independent of the order in
        // which nodes were reused.
        Assert.Equal(["2", "3", "4", "5", "6"], list.TrChildren.Children.Select(child => child.Name).Order());

        string[] names = ["other"];
        list.Init(() => new Stack(), names, (row, name) => row.Name = name);
        _host.Step();
        Assert.Equal("other", Assert.Single(list.TrChildren.Children).Name);

        // The list reads the array it was given, so a refresh is enough to show a changed entry,
        // with no new Init and no host step.
        names[0] = "changed";
        list.RefreshLayout();
        Assert.Equal("changed", Assert.Single(list.TrChildren.Children).Name);
    }

    [Fact]
    public void Only_elements_that_enter_are_initialised_and_the_last_released_comes_first()
    {
        var provider = new PooledListElementProvider<Node, int>();
        var shown = new List<int>();
        provider.Init(() => new Node(), [.. Enumerable.Range(0, 9)], _host.Root, (_, item) => shown.Add(item), null);
        var before = provider.GetElements(0, 4, false).ToList();
        // Items 2 and 3 keep their nodes. The nodes of 0 and 1 are released in that order and
        // taken back from the end, so item 4 gets the node of 1 and item 5 the node of 0.
        Assert.Equal([before[2], before[3], before[1], before[0]], provider.GetElements(2, 4, false), ReferenceEqualityComparer.Instance);
        Assert.Equal([0, 1, 2, 3, 4, 5], shown);
    }

    [Fact]
    public void A_pull_beyond_the_start_is_resisted_and_springs_back()
    {
        var list = Column(10);
        _host.Drag(Vector2.Zero, new Vector2(0, 300));
        // 650 is the way the list can scroll, 10 * 100 - 350, so the product is in units. A pull
        // of 300 may move the list by half of that at the most.
        Assert.InRange(list.View.Position * 650, -150, -1);
        _host.Wait(1);
        Assert.Equal(0, list.View.Position);
    }

    [Fact]
    public void One_notch_of_the_wheel_takes_a_short_list_to_its_end()
    {
        var list = Column(4);
        _host.Scroll(list, -1);
        _host.Wait(1);
        // Four rows leave 400 - 350 = 50 units to scroll, less than one notch covers, and the
        // position must stop at the end.
        Assert.Equal(1, list.View.Position);
    }

    [Theory]
    [InlineData(-130, 1)]
    [InlineData(-170, 2)]
    [InlineData(-900, 8)]
    public void Item_snapping_lets_the_nearest_line_start_the_viewport(float way, int item)
    {
        var list = Column(10);
        list.Snapping = ScrollListControl.SnappingMode.Item;
        _host.MoveTo(Vector2.Zero);
        _host.Press();
        _host.MoveTo(new Vector2(0, way));
        _host.Wait(0.5);
        _host.Release();
        _host.Wait(1);
        Assert.Equal(list.WorldBounds.Min.Y, _host.Find<Node>($"{item}").WorldBounds.Min.Y, 0.5f);
    }

    [Fact]
    public void Buttons_dots_bar_and_drag_page_through_the_children()
    {
        var (next, previous) = (new Button().Sized(90).At(Anchor.Right), new Button().Sized(90).At(Anchor.Left));
        var dots = new ScrollListPagination(() => new Toggle().Sized(60)).At(Anchor.Top);
        var bar = new ScrollBar().Sized(600, 40).At(Anchor.Bottom);
        var list = new ScrollListControl
        {
            Snapping = ScrollListControl.SnappingMode.Page,
            BtnPageNext = next,
            BtnPagePrevious = previous,
            Pagination = dots,
            Scrollbar = bar,
            Children = [.. Enumerable.Range(0, 7).Select(i => new Node($"{i}").Sized(100))],
        };
        _host.Root.With(list, next, previous, dots, bar);
        _host.Step(3);
        Assert.Equal((new Vector2(300, 100), 3, false), (list.Size, dots.Children.Count, previous.Interactable));

        var moreDots = new ScrollListPagination(() => new Toggle());
        moreDots.Init(list);
        // Dots that are attached later, by hand, are filled at once, without a host step.
        Assert.Equal(3, moreDots.Children.Count);

        _host.Click(next);
        AssertRestsOn(1);
        _host.Click(dots.Children[2]);
        AssertRestsOn(2);
        // Seven items of 100 in a viewport of 300 leave 400 to scroll. The last page starts at
        // 600, so the position is 600 / 400 = 1.5, while the bar is held at 1.
        Assert.Equal((1.5f, 1, false), (list.View.Position, bar.Value, next.Interactable));
        _host.ClickAt(bar.WorldCenter + new Vector2(30, 0));
        AssertRestsOn(1);
        // 170 is more than half the page width of 300, so the list goes back a page and does not
        // return to where it was.
        _host.Drag(Vector2.Zero, new Vector2(170, 0));
        AssertRestsOn(0);

        void AssertRestsOn(int page)
        {
            _host.Wait(3);
            // The first item of a page is number 3 * page, and it must touch the left edge even on
            // the last page, which holds a single item.
            Assert.Equal(list.WorldBounds.Min.X, _host.Find<Node>($"{3 * page}").WorldBounds.Min.X, 0.01f);
            Assert.Equal(page, dots.FindAll<Toggle>().FindIndex(dot => dot.IsOn));
        }
    }

    private ScrollListControl Column(int count, bool paged = false)
    {
        var list = _host.Add(new ScrollListControl
        {
            Size = new Vector2(100, 350),
            View = { ScrollDirection = Axis.Vertical, AutoPageSpacing = paged, ControlElementHeight = true, ControlElementWidth = true },
        });
        list.Init(() => new Node(), Enumerable.Range(0, count).ToList(), (row, item) => row.Name = $"{item}");
        _host.Step();
        return list;
    }
}
