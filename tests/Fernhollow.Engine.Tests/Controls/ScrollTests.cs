/*
 * Checks scroll views and recycling lists through the wheel, the bar, clicks and code. Expected
 * offsets follow from content length less view length, and cell positions are measured from the
 * middle of the screen. The list tests also count fills and live cells, since a list that made or
 * filled too many would still look right.
 */
using Fernhollow.Testing;

namespace Fernhollow.Engine.Tests.Controls;

public sealed class ScrollTests : IDisposable
{
    private readonly TestHost _host = new();

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData(Axis.Vertical, 1, 0)]
    [InlineData(Axis.Horizontal, 0, 1)]
    public void Wheel_bar_and_code_move_the_view_within_its_ends(Axis direction, float start, float end)
    {
        // Twenty buttons of 200 make 4000, which less the view's 800 leaves a range of 3200. A
        // vertical view starts at position 1 and ends at 0, a horizontal one the other way round.
        var bar = new ScrollBar().Sized(40);
        var view = new ScrollView(direction) { Bar = bar, Children = [.. Enumerable.Range(0, 20).Select(_ => new Button().Sized(200))] };
        _host.Add(view.Sized(800));
        Assert.Equal((start, 3200, 800), (view.NormalizedPosition, view.Range, direction.Of(bar.Size)));

        _host.Scroll(view, 2);
        Assert.Equal(2 * ScrollView.WheelStep, view.Offset, 1.0);
        _host.Drag(bar.WorldCenter, bar.WorldCenter + direction.With(default, direction == Axis.Vertical ? -500 : 500));
        Assert.Equal(end, view.NormalizedPosition);

        // Centring must work from layout and not from world positions, which collapse at scale
        // zero. Child 7 has its middle at 1500, less half the view gives 1100.
        view.Scale = Vector2.Zero;
        view.CenterOn(view.Content.Children[7]);
        Assert.Equal(1100, view.Offset, 0.1);

        // The content is now 5000 long, so the end moves to 4200.
        view.Add(new Node().Sized(1000));
        view.NormalizedPosition = end;
        Assert.Equal(4200, view.Offset);

        // With nothing left to scroll, the offset must fall back to 0 and the bar must hide.
        view.Content.DestroyChildren();
        _host.Step();
        Assert.Equal((0, false), (view.Offset, bar.Active));
    }

    [Fact]
    public void The_content_has_the_room_of_the_bar_while_everything_fits()
    {
        var view = _host.Add(new ScrollView { Bar = new ScrollBar().Wide(20), BarMargin = 30 }.Sized(800));
        // Only the height of 900 exceeds the view. The content then gives up the margin of 30, not
        // the bar's own 20, and must get it back when the height shrinks again.
        foreach (var (height, width) in new[] { (500, 800), (900, 770), (500, 800) })
        {
            view.Content.DestroyChildren();
            view.Add(new Node().High(height));
            _host.Step(3);
            Assert.Equal((width, width < 800), (view.Content.Width, view.Bar!.Active));
        }
    }

    [Fact]
    public void A_click_scrolls_to_its_target_first()
    {
        var clicked = -1;
        // Row 33 begins at 33 × 150 = 4950, far below the 800 in view.
        var buttons = Enumerable.Range(0, 40).Select(i => new Button(() => clicked = i) { new TextNode($"Row {i}") }.High(150));
        _host.Add(new ScrollView { Children = [.. buttons] }.Sized(800));

        _host.Click("Row 33");

        Assert.Equal(33, clicked);
    }

    [Fact]
    public void A_recycling_list_makes_only_the_cells_in_view_and_fills_only_those_that_come_into_it()
    {
        var fills = 0;
        var list = _host.Add(new RecyclingList<TextNode>(() => new TextNode(), cellLength: 100).Sized(600, 450));
        // A view of 450 shows five cells of 100, the last one in part.
        list.Reload(10_000, (cell, index) =>
        {
            cell.Text = $"{index}";
            fills++;
        });
        Assert.Equal(["0", "1", "2", "3", "4"], list.LiveCells.Select(cell => cell.Text));

        // The view now spans 120 to 570, cells 1 to 5. Only cell 5 is new, which makes the sixth
        // fill.
        list.ScrollTo(120);
        Assert.Equal(6, fills);
        list.ScrollToIndex(7000, centered: true);
        Assert.Equal(0, list.CellAt(7000)!.WorldCenter.Y, 0.5);
        // After a jump of thousands of rows the content still holds no more than the few cells in
        // view, so cells are reused.
        Assert.InRange(list.Content.Children.Count, 5, 6);

        list.Show(["x", "y"], (cell, text) => cell.Text = text);
        _host.Step();
        Assert.Equal(["x", "y"], _host.ShownTexts().Order());
        // The list's top is at 225, half of 450, and the first cell's middle lies 50 below it. The
        // new, shorter content must thus start from the top again.
        Assert.Equal(175, list.CellAt(0)!.WorldCenter.Y);
    }

    [Fact]
    public void A_recycling_grid_follows_its_width_also_when_cells_lay_themselves_out_as_they_are_filled()
    {
        var grid = new RecyclingList<TextNode>(() => new TextNode(), cellLength: 300) { CellBreadth = 500 };
        grid.Reload(200, (cell, index) =>
        {
            cell.Text = $"{index}";
            // Lays the cell out in the midst of the grid's own filling, which must not disturb the
            // grid.
            cell.RebuildLayout();
        });
        _host.Add(new Column { new Node().Sized(120), grid }.Fill());
        // Six columns by six rows; the narrower screen below leaves two columns.
        Assert.Equal(6 * 6, grid.LiveCells.Count);

        _host.Resize(540, 960);
        Assert.Equal(2 * 6, grid.LiveCells.Count);
        // Index 199 is odd, so the last cell stands in the right-hand one of the two columns.
        Assert.Equal(270, _host.ScrollUntil<TextNode>(grid, cell => cell.Text == "199").WorldCenter.X, 0.1);
    }
}
