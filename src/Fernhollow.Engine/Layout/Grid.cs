namespace Fernhollow.Engine.Layout;

/// <summary>Children in equal cells, row after row.</summary>
public class Grid(string? name = null) : LayoutGroup(name)
{
    private const float Negligible = 0.01f;

    /// <summary>How many cells a row has; without a number, as many as fit.</summary>
    public int? Columns { get; set => ChangeLayout(ref field, value); }

    /// <summary>Without a size the cells are as large as the largest child. Children without a size fill their cell.</summary>
    public Vector2? CellSize { get; set => ChangeLayout(ref field, value); }

    /// <summary>The gap between rows, where it differs from <see cref="LayoutGroup.Spacing"/>.</summary>
    public float? RowSpacing { get; set => ChangeLayout(ref field, value); }

    /// <summary>Aligns a last row that is not full by itself, in place of starting it under the first column.</summary>
    public bool AlignLastRow { get; set => ChangeLayout(ref field, value); }

    /// <summary>How many cells a row had in the last layout.</summary>
    public int ColumnCount { get; private set; } = 1;

    private int RowCount => (Items.Count + ColumnCount - 1) / ColumnCount;

    protected internal override bool GrowsAlong(Axis axis) => false;

    protected override LayoutSize Measure(Axis axis)
    {
        var cell = Cell(axis);
        var (fewest, most) = axis == Axis.Vertical ? (RowCount, RowCount) : (Columns ?? 1, Columns ?? Items.Count);
        return new LayoutSize(Length(axis, fewest, axis == Axis.Vertical ? cell.Preferred : cell.Min), Length(axis, most, cell.Preferred));
    }

    protected override void Arrange(Axis axis)
    {
        var cell = axis == Axis.Horizontal ? ChooseColumns() : Cell(axis).Preferred;
        for (var i = 0; i < Items.Count; i++)
        {
            var (row, column) = Math.DivRem(i, ColumnCount);
            var inRow = AlignLastRow ? Math.Min(ColumnCount, Items.Count - row * ColumnCount) : ColumnCount;
            var (index, count) = axis == Axis.Horizontal ? (column, inRow) : (row, RowCount);
            var size = Items[i].FixedSize(axis) ?? Math.Min(cell, Items[i].MaxSize(axis));
            Place(Items[i], axis, StartOffset(axis, Length(axis, count, cell)) + index * (cell + Gap(axis)) + (cell - size) / 2, size);
        }
    }

    /// <returns>The width of a cell.</returns>
    private float ChooseColumns()
    {
        var cell = Cell(Axis.Horizontal);
        var room = Room(Axis.Horizontal) + Spacing;
        ColumnCount = Math.Max(1, Columns ?? Math.Min(Items.Count, (int)((room + Negligible) / Math.Max(1, cell.Preferred + Spacing))));
        var share = room / ColumnCount - Spacing;
        return Math.Max(cell.Min, StretchChildren || share < cell.Preferred - Negligible ? share : cell.Preferred);
    }

    private LayoutSize Cell(Axis axis) => CellSize is { } size ? new LayoutSize(axis.Of(size), axis.Of(size)) : Largest(axis);

    private float Gap(Axis axis) => axis == Axis.Vertical ? RowSpacing ?? Spacing : Spacing;

    private float Length(Axis axis, int cells, float cell) => cells * cell + Math.Max(0, cells - 1) * Gap(axis);
}
