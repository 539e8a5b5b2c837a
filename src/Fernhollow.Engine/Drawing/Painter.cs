namespace Fernhollow.Engine.Drawing;

/// <summary>What a node draws with.</summary>
public sealed class Painter;
