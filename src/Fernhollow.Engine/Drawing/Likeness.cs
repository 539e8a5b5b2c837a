namespace Fernhollow.Engine.Drawing;

/// <summary>Looks like another branch, even a hidden one, and has none of its behaviour: the copy that a player drags about.</summary>
public sealed class Likeness : Node
{
    public Likeness(Node original)
    {
        Original = original;
        (Pivot, Size) = (original.Pivot, original.Size);
    }

    public Node Original { get; }
}
