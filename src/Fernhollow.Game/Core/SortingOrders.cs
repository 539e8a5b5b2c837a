namespace Fernhollow.Game.Core;

/// <summary>What lies in front of what in the main scene, for drawing and for the pointer.</summary>
public static class SortingOrders
{
    public const int Garden = 0;
    public const int Hud = 500;

    /// <summary>The park covers the garden's display, and has its own.</summary>
    public const int Park = 600;

    /// <summary>A screen lies at this order plus its layer. Those of layer 100 and above, the errors, cover everything below.</summary>
    public const int Popups = 1000;

    /// <summary>Above the town, which is the lowest of the screens.</summary>
    public const int Toast = Popups + 2;

    /// <summary>Just behind the substitute video's screen.</summary>
    public const int AdvertVeil = Popups + 83;

    public const int Effects = Popups + 90;
    public const int LoadingScreen = Popups + 94;
    public const int PleaseWait = Popups + 96;

    /// <summary>The age, consent and portal views, which also show while the game loads.</summary>
    public const int ServiceViews = Popups + 98;

    /// <summary>The portal's views, while they are the way out of an error.</summary>
    public const int LogInOverError = Popups + ConfigManager.TopLayer + 1;
}
