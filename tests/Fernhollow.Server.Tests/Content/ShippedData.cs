using Fernhollow.Server.Content;

namespace Fernhollow.Server.Tests.Content;

/// <summary>The data that the game ships with, loaded once for all tests.</summary>
internal static class ShippedData
{
    public static string ContentFolder { get; } = Path.Combine(AppContext.BaseDirectory, "content");

    public static GameData Data { get; } = GameData.Load(ContentFolder);
}
