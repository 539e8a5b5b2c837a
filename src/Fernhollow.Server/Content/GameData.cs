namespace Fernhollow.Server.Content;

// TODO(data): replace with the real thing.
/// <summary>The game's data.</summary>
public sealed class GameData
{
    public FernConfigData Config { get; } = new();
    public int Version => 1;
    public Dictionary<int, Dictionary<int, ResearchInfo>> Research { get; } = [];

    public static GameData Load(string contentFolder) => new();
}
