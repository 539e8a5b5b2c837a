/*
 * Takes its width from the children alone, but its height from the rows that they wrap into at the
 * present width.
 */
namespace Fernhollow.Foundation.Ui.Flex;

/// <summary>Fills rows from left to right, each below the last.</summary>
public class FlexHorizontalLayoutGroup() : FlexLayoutGroupBase(Axis.Horizontal)
{
    protected override LayoutSize Measure(Axis axis)
    {
        if (axis == Axis.Horizontal)
        {
            return MeasureAbsolute(axis);
        }

        // The height depends on where the rows break, so they are made anew first.
        MakeWrapping();
        return MeasureRows();
    }

    protected override void Arrange(Axis axis)
    {
        if (axis == Axis.Horizontal)
        {
            MakeWrapping();
            ArrangeMainAxis();
        }
        else
        {
            // Uses the rows left by the last wrapping, so the horizontal pass has to come first.
            ArrangeCrossAxis();
        }
    }
}
