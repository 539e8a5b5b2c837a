using Fernhollow.Game.Core.Timing;

namespace Fernhollow.Game.Core;

/// <summary>The one way into the game, for the window and for tests alike.</summary>
public static class GameEntry
{
    // In the order in which a start shows them.
    private static readonly string[] s_firstAtlases = ["Loading", "LogoAtlas", "Kit", "Fields", "Garden_Meadow", "MainElementsAtlas"];

    /// <summary>Reads the first pictures in the background. It needs no host, so it can run while a window opens.</summary>
    public static async Task PrepareArtAsync(string contentFolder)
    {
        foreach (var name in s_firstAtlases)
        {
            await (Atlas.FromFolder(Path.Combine(contentFolder, "art", name))?.PrepareAsync() ?? Task.CompletedTask).ConfigureAwait(false);
        }
    }

    /// <summary>Starts the game in the running <see cref="GameHost"/>; the main scene is built at the end of the next frame.</summary>
    public static void Start(GameSettings settings)
    {
        GameSettings.Current = settings;
        FernDateTime.Offset = TimeSpan.Zero;
        Viewport.Current.MinWidth = settings.Landscape ? MainScene.LandscapeWidth : MainScene.PortraitWidth;
        Scene.Register(MainScene.NameFor(settings.Landscape), MainScene.Build);
        Scene.Load(MainScene.NameFor(settings.Landscape));
    }
}
