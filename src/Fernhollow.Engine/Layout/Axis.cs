namespace Fernhollow.Engine.Layout;

/// <summary>One of the two directions of the canvas.</summary>
public enum Axis { Horizontal, Vertical }

/// <summary>Lets layout code be written once for both axes.</summary>
public static class AxisExtensions
{
    extension(Axis axis)
    {
        public Axis Across => axis == Axis.Horizontal ? Axis.Vertical : Axis.Horizontal;

        public float Of(Vector2 vector) => axis == Axis.Horizontal ? vector.X : vector.Y;

        /// <summary>Both insets of the axis together.</summary>
        public float Of(Insets insets) => axis == Axis.Horizontal ? insets.Horizontal : insets.Vertical;

        public Vector2 With(Vector2 vector, float value) => axis == Axis.Horizontal ? vector with { X = value } : vector with { Y = value };

        /// <summary>How far an <see cref="Anchor"/> point lies from the left or from the top, where layout starts.</summary>
        public float FromStart(Vector2 point) => axis == Axis.Horizontal ? point.X : 1 - point.Y;
    }
}
