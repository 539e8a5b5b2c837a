/*
 * Checks how groups measure and place their children, with expected numbers that can be worked out
 * by hand. Adding to the host lays the nodes out at once; later changes take effect with the next
 * step, or at a forced rebuild. Most tests build plain boxes of fixed size, change something,
 * step, and compare sizes or upper left corners.
 */
using Fernhollow.Testing;

namespace Fernhollow.Engine.Tests.Layout;

public sealed class LayoutTests : IDisposable
{
    private const string Sentence = "The quick brown fox waters the lazy carrots every single morning";

    private readonly TestHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_group_fits_its_shown_children_and_leaves_backgrounds_alone()
    {
        var (back, a, b) = (new Node().Fill(), Box(100, 50), Box(200, 80));
        var row = _host.Add(new Row { Spacing = 10, Padding = new Insets(1, 2, 3, 4), Alignment = Anchor.Top, Children = [back, a, b] });
        // Width is 1 + 100 + 10 + 200 + 3 = 314 and height 2 + 80 + 4 = 86. The background fills
        // the group and so gets this size, but adds nothing to it.
        Assert.Equal(new Vector2(314, 86), back.Size);
        Assert.Equal([new(1, 2), new(111, 2)], Corners(row, a, b));

        a.Active = false;
        _host.Step();
        Assert.Equal(new Vector2(204, 86), row.Size);
        Assert.Equal([new(1, 2)], Corners(row, b));

        // Spreads the box's anchors across the width, which makes it a background too. With
        // nothing left to fit, only the padding remains: 1 + 3 by 2 + 4.
        b.AnchorMax = Anchor.TopRight;
        _host.Step();
        Assert.Equal(new Vector2(4, 6), row.Size);
    }

    [Fact]
    public void Spare_room_is_shared_by_weight_up_to_each_maximum()
    {
        Node[] items = [Box(100, 10), new Node().Grow(), new Node().Grow(3), new Node().Grow(4).AtMost(width: 100).Stretch()];
        _host.Add(new Row { Children = items }.Sized(1000, 70));

        // Of the 900 spare, the last item's weight of 4 in 8 would bring 450, but it stops at 100.
        // The other 800 are shared 1 to 3, as 200 and 600. Only the stretched item takes the row's
        // height of 70.
        Assert.Equal([new(100, 10), new(200, 0), new(600, 0), new(100, 70)], items.Select(item => item.Size));
    }

    [Fact]
    public void Text_wraps_to_the_room_it_gets_and_the_groups_around_it_follow()
    {
        var text = new TextNode("Short");
        var column = _host.Add(new Column { new Row { Box(100, 10), text } }.Wide(500));
        var oneLine = column.Height;

        text.Text = Sentence;
        _host.Step();
        // The row is 500 wide and the box takes 100 of it.
        Assert.Equal(400, text.Width, 0.1);
        Assert.InRange(column.Height, 3 * oneLine, 6 * oneLine);
        Assert.False(text.IsCutOff);

        text.Text = "Short";
        _host.Step();
        // Going back to a short text must also undo the growth.
        Assert.Equal(oneLine, column.Height);
    }

    [Fact]
    public void A_long_list_gives_way_before_the_text_beside_it()
    {
        var text = new TextNode(Sentence) { MinFontSize = 20 };
        var list = new ScrollView { Box(10, 5000) };
        _host.Add(new Column { text, list }.Sized(500, 800));

        // The text could shrink to size 20, yet keeps its full height; the list, whose content is
        // 5000 high, makes do with the rest of the 800.
        Assert.Equal(text.Wanted(Axis.Vertical).Preferred, text.Height);
        Assert.Equal(800 - text.Height, list.Height, 0.1);
    }

    [Fact]
    public void A_grid_takes_as_many_columns_as_fit_and_follows_the_window()
    {
        var grid = new Grid { Spacing = 100, Alignment = Anchor.TopLeft }.With([.. Enumerable.Range(0, 5).Select(_ => Box(400, 200))]);
        _host.Add(grid.Fill());
        // Columns start every 400 + 100, so the fifth box at 2000 shows that all five fit in one
        // row.
        Assert.Equal([new(2000, 0)], Corners(grid, grid.Children[4]));

        _host.Resize(540, 960);
        // Now two columns fit: the fourth box is second in the second row, and the fifth starts
        // the third row at 2 * (200 + 100) = 600.
        Assert.Equal([new(500, 300), new(0, 600)], Corners(grid, grid.Children[3], grid.Children[4]));
    }

    [Fact]
    public void A_stack_centres_inside_its_padding_and_keeps_a_placed_child_in_place()
    {
        var (large, small, badge) = (Box(200, 100), Box(20, 20), Box(10, 10).At(Anchor.TopRight, 5, 0));
        var stack = _host.Add(new Stack { Padding = new Insets(40, 0, 0, 20), Children = [large, small, badge] });

        // The large box starts after the left padding of 40. The small one is centred on it, at 40
        // + (200 - 20) / 2 = 130 and (100 - 20) / 2 = 40. The badge hangs from the corner of the
        // 240 wide stack, ending 5 beyond it: 240 + 5 - 10 = 235.
        Assert.Equal([new(40, 0), new(130, 40), new(235, 0)], Corners(stack, large, small, badge));
    }

    [Fact]
    public void A_frozen_group_lets_its_children_be_moved_until_it_thaws()
    {
        var (a, b) = (Box(100, 100), Box(100, 100));
        var column = _host.Add(new Column { a, b });
        column.Frozen = true;
        a.Active = false;
        b.Position += new Vector2(30, 0);
        _host.Step();
        // Unfrozen, the column would have closed the gap of 100 left by the hidden box and taken
        // back the shift of 30, as it does after the thaw.
        Assert.Equal([new(30, 100)], Corners(column, b));

        column.Frozen = false;
        _host.Step();
        Assert.Equal([new(0, 0)], Corners(column, b));
    }

    [Fact]
    public void Only_changed_and_shown_branches_are_measured_unless_a_rebuild_is_asked_for()
    {
        var (changed, other) = (new Counting(), new Counting());
        var column = _host.Add(new Column { new Row { changed }, new Row { other } });
        changed.InvalidateLayout();
        _host.Step(3);
        // Each was measured once when added. The change costs one more measuring over three steps,
        // and the neighbouring branch none.
        Assert.Equal((2, 1), (changed.Measured, other.Measured));

        column.Active = false;
        column.Add(Box(300, 10));
        _host.Step();
        // A hidden column keeps its old width through a step; only the explicit rebuild makes it
        // take in the wider box.
        Assert.Equal(10, column.Width);
        column.RebuildLayout();
        Assert.Equal(300, column.Width);

        column.Add(Box(400, 10));
        // Showing the column again must catch up on what was added while it was hidden.
        column.Active = true;
        _host.Step();
        Assert.Equal(400, column.Width);
    }

    private static Node Box(float width, float height) => new Node().Sized(width, height);

    /// <summary>The upper left corners, measured right and down from the group's.</summary>
    private static Vector2[] Corners(Node group, params Node[] nodes) => [.. nodes.Select(node => Vector2.Round(
        new Vector2(node.WorldBounds.Min.X - group.WorldBounds.Min.X, group.WorldBounds.Max.Y - node.WorldBounds.Max.Y)))];

    /// <summary>
    /// Counts how often its width is measured, and reports a fixed size so that measuring again
    /// changes nothing around it.
    /// </summary>
    private sealed class Counting : Node
    {
        public int Measured { get; private set; }

        protected override LayoutSize MeasureWidth()
        {
            Measured++;
            return new LayoutSize(10, 10);
        }
    }
}
