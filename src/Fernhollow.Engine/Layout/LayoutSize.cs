namespace Fernhollow.Engine.Layout;

/// <summary>The room that a node asks for along one axis: the least, the ideal, and its share of what is left over.</summary>
public readonly record struct LayoutSize(float Min, float Preferred, float Flexible = 0);
