namespace Fernhollow.Model.Garden.Config;

/// <summary>A landscape with gardens and products of its own.</summary>
public sealed class DataBiome
{
    public int Id { get; init; }

    /// <summary>Both a text key and the name that the biome's sprites are built from.</summary>
    public string Name { get; init; } = "";

    public int? UnlockedByQuestId { get; init; }
    public string BackgroundColor { get; init; } = "";
}
