namespace Fernhollow.Foundation.Collections;

/// <summary>A mutable pair of integers with value equality.</summary>
public class IntVector(int sizeX, int sizeY)
{
    public int X { get; set; } = sizeX;

    public int Y { get; set; } = sizeY;

    public override bool Equals(object? obj) => obj is IntVector other && X == other.X && Y == other.Y;

    public override int GetHashCode() => HashCode.Combine(X, Y);
}
