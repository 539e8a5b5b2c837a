using Fernhollow.Game.Core.Timing;

namespace Fernhollow.Game.Core;

/// <summary>The one way into the game, for the window and for tests alike.</summary>
public static class GameEntry
{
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
