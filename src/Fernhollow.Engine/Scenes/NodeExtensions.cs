namespace Fernhollow.Engine.Scenes;

/// <summary>Chainable placing, so that a view stays one expression.</summary>
public static class NodeExtensions
{
    extension<T>(T node) where T : Node
    {
        /// <summary>Lays a point of the node on the same point of its parent, shifted right and up.</summary>
        public T At(Vector2 anchor, float x = 0, float y = 0) => node.At(anchor, anchor, x, y);

        public T At(Vector2 anchor, Vector2 pivot, float x = 0, float y = 0)
        {
            node.AnchorMin = node.AnchorMax = anchor;
            node.Pivot = pivot;
            node.Position = new Vector2(x, y);
            return node;
        }

        /// <summary>Stretches the node over its parent.</summary>
        public T Fill(Insets margin = default)
        {
            node.AnchorMin = Anchor.BottomLeft;
            node.AnchorMax = Anchor.TopRight;
            node.SetOffsets(new Vector2(margin.Left, margin.Bottom), new Vector2(-margin.Right, -margin.Top));
            return node;
        }

        public T Sized(float width, float height)
        {
            node.Size = new Vector2(width, height);
            return node;
        }

        public T Sized(float side) => node.Sized(side, side);

        public T Named(string name)
        {
            node.Name = name;
            return node;
        }

        public T Hidden()
        {
            node.Active = false;
            return node;
        }

        /// <summary>Adds children and components.</summary>
        public T With(params SceneObject[] items)
        {
            foreach (var item in items)
            {
                node.Add(item);
            }

            return node;
        }
    }
}
