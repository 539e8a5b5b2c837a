/*
 * Checks how widths are broken into rows and where the flex groups then place their children. The
 * first tests call the Wrapping functions directly with a row width of 100, while the group tests
 * lay out nodes on a TestHost and read the result through Corners. After a group's properties
 * change, the host takes a step before positions are read again.
 */
using System.Numerics;
using Fernhollow.Engine.Layout;
using Fernhollow.Engine.Scenes;
using Fernhollow.Foundation.Ui.Flex;
using Fernhollow.Testing;

namespace Fernhollow.Foundation.Tests.Ui;

public sealed class FlexLayoutTests
{
    /// <summary>
    /// With spacing 10, two widths of 40 take 40 + 10 + 40 = 90, and a third would need 140. For
    /// seven widths of 30, Simple fills row after row and ends with a lone one, where KnuthPlass
    /// evens the tail out to 2 and 2.
    /// </summary>
    [Theory]
    [InlineData(WrappingStyle.Simple, 10, new float[] { 40, 40, 40 }, new[] { 2, 1 })]
    [InlineData(WrappingStyle.Simple, 0, new float[] { 100, 150, 50, 50 }, new[] { 1, 1, 2 })]
    [InlineData(WrappingStyle.Simple, 0, new float[] { 30, 30, 30, 30, 30, 30, 30 }, new[] { 3, 3, 1 })]
    [InlineData(WrappingStyle.KnuthPlass, 0, new float[] { 30, 30, 30, 30, 30, 30, 30 }, new[] { 3, 2, 2 })]
    [InlineData(WrappingStyle.KnuthPlass, 10, new float[] { 40, 40, 40 }, new[] { 2, 1 })]
    [InlineData(WrappingStyle.KnuthPlass, 0, new float[] { 30, 90 }, new[] { 1, 1 })]
    [InlineData(WrappingStyle.KnuthPlass, 0, new float[0], new int[0])]
    public void Rows_break_by_style(WrappingStyle style, float spacing, float[] widths, int[] counts)
    {
        var sizes = widths.Select(width => new LayoutSize(width, width)).ToList();
        var rows = style == WrappingStyle.Simple
            ? Wrapping.WrapSimple(100, sizes, spacing)
            : Wrapping.WrapKnuthPlass(100, 40, sizes, spacing, Penalties.Default);
        Assert.Equal(counts, rows.Select(row => row.Range.Count));
    }

    [Fact]
    public void An_element_wider_than_the_row_shrinks_to_fit() =>
        Assert.Equal(0.5f, Wrapping.WrapSimple(100, [new LayoutSize(50, 150)], 0).Single().ExpansionFactor);

    [Fact]
    public void Rows_wrap_align_reverse_and_follow_the_width()
    {
        using var host = new TestHost();
        var group = host.Add(new FlexHorizontalLayoutGroup
        {
            Width = 300,
            Spacing = new Vector2(10),
            CrossAxisAlignment = 0.5f,
            Children = [new Node().Sized(100, 50), new Node().Sized(100, 30), new Node().Sized(100, 40)],
        });
        // Two nodes take 210, and a third would need 320 of 300. The node of height 30 is centred
        // in the row of 50 at (50 - 30) / 2 = 10, and the next row starts at 50 + 10 = 60.
        Assert.Equal([new(0, 0), new(110, 10), new(0, 60)], Corners(group));
        Assert.Equal(100, group.Height);

        group.ReverseMainAxis = group.ReverseCrossAxis = true;
        host.Step();
        Assert.Equal([new(110, 50), new(0, 60), new(0, 0)], Corners(group));

        group.ReverseMainAxis = false;
        group.Width = 360;
        group.FlexSpacing = Vector2.UnitX;
        host.Step();
        // One row now takes 320 of 360, and the 40 left over widens the two gaps from 10 to 30.
        Assert.Equal([new(0, 0), new(130, 10), new(260, 5)], Corners(group));
    }

    [Fact]
    public void Columns_wrap_and_share_what_is_left_by_weight()
    {
        using var host = new TestHost();
        var group = host.Add(new FlexVerticalLayoutGroup
        {
            Size = new Vector2(200, 280),
            ControlChildSizeHeight = true,
            ChildForceExpandHeight = true,
            Children = [new Node().Sized(100).Grow(), new Node().Sized(100).Grow(3), new Node().Sized(100)],
        });
        // The first column leaves 280 - 200 = 80, split 1 to 3 into 20 and 60. The third node has
        // no weight and keeps 100.
        Assert.Equal([120, 160, 100], group.Children.Select(child => child.Height));
        Assert.Equal([new(0, 0), new(0, 120), new(100, 0)], Corners(group));
    }

    /// <summary>
    /// World Y grows upwards, so the vertical offset is taken between the upper edges and counts
    /// downwards.
    /// </summary>
    private static List<Vector2> Corners(Node group) => [.. group.Children.Select(child =>
        new Vector2(child.WorldBounds.Min.X - group.WorldBounds.Min.X, group.WorldBounds.Max.Y - child.WorldBounds.Max.Y))];
}
