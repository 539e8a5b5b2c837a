namespace Fernhollow.Foundation.Ui.Flex;

/// <summary>Fills columns from top to bottom, each right of the last. Widths are laid out first, so give it a height.</summary>
public class FlexVerticalLayoutGroup() : FlexLayoutGroupBase(Axis.Vertical)
{
    private const float Rounding = 1e-6f;

    private float _wrappingHeight;

    protected override LayoutSize Measure(Axis axis) => MeasureAbsolute(axis);

    protected override void Arrange(Axis axis)
    {
        if (axis == Axis.Horizontal)
        {
            MakeColumns();
            return;
        }

        if (Math.Abs(Room(axis) - _wrappingHeight) > Rounding * Math.Max(Room(axis), _wrappingHeight))
        {
            Log.Warning("FlexVerticalLayoutGroup height changed during layout rebuild. This can cause issues in the final layout.");
            MakeColumns();
        }

        ArrangeMainAxis();
    }

    private void MakeColumns()
    {
        _wrappingHeight = Room(Axis.Vertical);
        MakeWrapping();
        ArrangeCrossAxis();
    }
}
