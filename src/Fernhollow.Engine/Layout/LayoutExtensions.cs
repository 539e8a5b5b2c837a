namespace Fernhollow.Engine.Layout;

/// <summary>Chainable wishes to the layout, so that a view stays one expression.</summary>
public static class LayoutExtensions
{
    extension<T>(T node) where T : Node
    {
        /// <summary>Takes a share of the room left over in the row or column. For equal columns, start each from <c>Wide(0)</c>.</summary>
        public T Grow(float weight = 1)
        {
            node.Growth = weight;
            return node;
        }

        /// <summary>Takes the whole width of the column, or the whole height of the row.</summary>
        public T Stretch()
        {
            node.StretchesAcross = true;
            return node;
        }

        public T Wide(float width)
        {
            node.Width = width;
            return node;
        }

        public T High(float height)
        {
            node.Height = height;
            return node;
        }

        public T AtLeast(float width = 0, float height = 0)
        {
            (node.MinWidth, node.MinHeight) = (width, height);
            return node;
        }

        public T AtMost(float width = float.PositiveInfinity, float height = float.PositiveInfinity)
        {
            (node.MaxWidth, node.MaxHeight) = (width, height);
            return node;
        }

        public T IgnoreLayout()
        {
            node.IgnoresLayout = true;
            return node;
        }
    }
}
