namespace Fernhollow.Engine.Layout;

/// <summary>Empty room in a row or column: of a given length, or else all that is left over.</summary>
public sealed class Spacer : Node
{
    private readonly float _length;

    public Spacer() => Growth = 1;

    public Spacer(float length) => _length = length;

    protected internal override LayoutSize MeasureWidth() => Measure(Axis.Horizontal);

    protected internal override LayoutSize MeasureHeight() => Measure(Axis.Vertical);

    private LayoutSize Measure(Axis axis) => Parent is LayoutGroup group && group.GrowsAlong(axis) ? new(_length, _length) : default;
}
