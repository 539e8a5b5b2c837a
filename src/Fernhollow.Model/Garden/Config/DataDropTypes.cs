namespace Fernhollow.Model.Garden.Config;

/// <summary>A kind of drop, and its sprite in the product atlas.</summary>
public sealed class DataDropTypes
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public string Icon { get; init; } = "";
}
