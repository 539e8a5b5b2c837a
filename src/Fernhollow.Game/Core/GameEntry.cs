using Fernhollow.Game.Core.Timing;

namespace Fernhollow.Game.Core;

/// <summary>The one way into the game, for the window and for tests alike.</summary>
public static class GameEntry
{
    /// <summary>Reads the loading screen's pictures in the background. It needs no host, so it can run while a window opens.</summary>
    public static Task PrepareLoadingArtAsync(string contentFolder) => PrepareAsync(contentFolder, "Loading", "LogoAtlas");

    /// <summary>Reads the pictures that the first garden is likely to show, in the background.</summary>
    public static Task PrepareGardenArtAsync(string contentFolder) =>
        PrepareAsync(contentFolder, "Scenery", "Kit", "Fields", "Garden_Meadow", "MainElementsAtlas");

    /// <summary>Reads the town's pictures in the background. Its ground alone takes a tenth of a second.</summary>
    public static Task PrepareTownArtAsync(string contentFolder) => PrepareAsync(contentFolder, "City");

    /// <summary>Starts the game in the running <see cref="GameHost"/>; the main scene is built at the end of the next frame.</summary>
    public static void Start(GameSettings settings)
    {
        GameSettings.Current = settings;
        FernDateTime.Offset = TimeSpan.Zero;
        Viewport.Current.MinWidth = settings.Landscape ? MainScene.LandscapeWidth : MainScene.PortraitWidth;
        Scene.Register(MainScene.NameFor(settings.Landscape), MainScene.Build);
        Scene.Load(MainScene.NameFor(settings.Landscape));
    }

    private static async Task PrepareAsync(string contentFolder, params string[] atlases)
    {
        foreach (var name in atlases)
        {
            await (Atlas.FromFolder(Path.Combine(contentFolder, "art", name))?.PrepareAsync() ?? Task.CompletedTask).ConfigureAwait(false);
        }
    }
}
