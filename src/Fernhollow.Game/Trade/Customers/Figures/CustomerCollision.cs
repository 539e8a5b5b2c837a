namespace Fernhollow.Game.Trade.Customers.Figures;

/// <summary>A stone on the path, which every figure hops over.</summary>
internal sealed class CustomerCollision(Node figures) : Image(CustomerArt.Stone), IUpdate
{
    /// <summary>Half of what a figure covers during its hop.</summary>
    private const float Reach = CustomerMono.Speed * CustomerMono.JumpSeconds / 2;

    private readonly HashSet<Node> _near = [];

    void IUpdate.Update()
    {
        _near.RemoveWhere(static figure => figure.IsDestroyed);
        for (var i = 0; i < figures.Children.Count; i++)
        {
            if (figures.Children[i] is not CustomerMono figure || MathF.Abs(figure.Position.X - Position.X) > Reach)
            {
                _near.Remove(figures.Children[i]);
            }
            else if (_near.Add(figure))
            {
                figure.Jump();
            }
        }
    }
}
