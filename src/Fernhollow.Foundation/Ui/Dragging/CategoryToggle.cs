namespace Fernhollow.Foundation.Ui.Dragging;

/// <summary>A toggle that stands for a category of items.</summary>
public class CategoryToggle : Toggle
{
    public string Category { get; set; } = "";
}
