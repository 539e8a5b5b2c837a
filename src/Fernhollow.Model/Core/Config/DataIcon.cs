namespace Fernhollow.Model.Core.Config;

/// <summary>A sprite that other rows point to by id.</summary>
public sealed class DataIcon
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public string FileName { get; init; } = "";
    public SpriteAtlasName SpriteAtlasName { get; init; }
}
