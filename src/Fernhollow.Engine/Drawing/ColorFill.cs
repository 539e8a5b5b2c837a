namespace Fernhollow.Engine.Drawing;

/// <summary>A rectangle of one colour: a dimmer, a rule, a caret.</summary>
public class ColorFill(Color color) : Node
{
    public Color Color { get; set => Change(ref field, value); } = color;

    public float CornerRadius { get; set => Change(ref field, value); }

    protected internal override void Draw(Painter painter) => painter.FillRect(Rect, Color, CornerRadius);
}
