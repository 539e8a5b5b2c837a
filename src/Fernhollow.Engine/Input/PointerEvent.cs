namespace Fernhollow.Engine.Input;

/// <summary>What the pointer did. Points and distances are in the world.</summary>
public readonly record struct PointerEvent
{
    public Vector2 Position { get; init; }

    /// <summary>The way since the last move; for the first step of a drag, since the press.</summary>
    public Vector2 Delta { get; init; }

    public Vector2 PressPosition { get; init; }

    /// <summary>Notches of the wheel; y is positive away from the player.</summary>
    public Vector2 Wheel { get; init; }

    /// <summary>The frontmost hit target under the pointer.</summary>
    public Node? Target { get; init; }
}
