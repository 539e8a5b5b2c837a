namespace Fernhollow.Engine.Input;

/// <summary>The running host's pointer and its primary button.</summary>
public static class Pointer
{
    /// <summary>How far, in canvas units, a held pointer moves before that counts as a drag.</summary>
    public const float DragThreshold = 24;

    /// <summary>In the world.</summary>
    public static Vector2 Position => Router.Position;

    public static bool IsHeld => Router.IsHeld;

    /// <summary>Whether the button went down in this frame.</summary>
    public static bool WentDown => Router.DownFrame == Time.Frame;

    /// <summary>Whether the last press followed another at the same place at once, as the second of a double click does.</summary>
    public static bool IsRepeated => Router.IsRepeated;

    public static float HeldSeconds => IsHeld ? (float)(Time.Now - Router.DownTime) : 0;

    /// <summary>The frontmost hit target under the pointer.</summary>
    public static Node? Target => Router.Target;

    private static PointerRouter Router => GameHost.Current.Input.Pointer;
}
