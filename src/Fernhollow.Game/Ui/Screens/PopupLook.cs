namespace Fernhollow.Game.Ui.Screens;

/// <summary>How every pop-up comes and goes: its view springs up over a darkened scene, and drops away.</summary>
/// <remarks>It keeps its size, since each step of a scale would have all its pictures and letters rasterised or filtered anew.</remarks>
public static class PopupLook
{
    private const float OpeningSeconds = 0.32f;
    private const float ClosingSeconds = 0.16f;
    private const float Drop = 140;

    /// <summary>Too faint to be seen, but enough to have a view's pictures made.</summary>
    private const float Unseen = 0.001f;

    /// <summary>The share of an opening after which the first frame, which has the view to build, is over.</summary>
    private const float Built = 0.06f;

    /// <summary>The share after which most of the view's pictures have been made.</summary>
    private const float Pictured = 0.2f;

    public static Node Dimmer() => new ColorFill(Palette.Dimmer) { Name = "Dimmer", HitTarget = true }.Fill();

    /// <summary>Fills a node that is no screen with a dialog that springs open like one.</summary>
    public static T Presenting<T>(this T popup, Dialog dialog) where T : Node =>
        popup.Fill().With(Dimmer(), dialog, new ClipPlayer(Opening(Screen.OpenClip, popup, dialog)) { DefaultClip = Screen.OpenClip });

    public static Clip Opening(string name, Node popup, Node view) => new(name, OpeningSeconds, t =>
    {
        popup.Alpha = Ease.Between(t, 0, 0.45f);
        view.Alpha = Emerge(t);
        view.Shift = new Vector2(0, float.Lerp(-Drop, 0, Ease.OutBack(t)));
    });

    /// <summary>The opacity of something new: first it is only built, then its pictures are made, and in the end it appears.</summary>
    public static float Emerge(float t, float start = Pictured, float end = 0.55f) =>
        t < Built ? 0 : Math.Max(Unseen, Ease.Between(t, start, end));

    /// <summary>For an opaque scene that fills the window: it slides in from below and out again, and hides what it covers.</summary>
    /// <remarks>Scaling and fading so many pixels would be too slow without a graphics card.</remarks>
    public static void SlideOverScene(this Screen screen)
    {
        screen.OpaqueWithin = 0;
        screen.Animation.Add(new Clip(Screen.OpenClip, OpeningSeconds, t =>
        {
            // It begins in its place, unseen, to have its pictures made before it slides.
            screen.Alpha = t < Pictured ? Emerge(t) : 1;
            Lower(t < Pictured ? 0 : 1 - Ease.OutQuad(Ease.Between(t, Pictured, 1)));
        }));
        screen.Animation.Add(new Clip(Screen.CloseClip, ClosingSeconds, t => Lower(Ease.InQuad(t))));

        void Lower(float share) => screen.Shift = new Vector2(0, -share * Viewport.CanvasHeight);
    }

    public static Clip Closing(string name, Node popup, Node view) => new(name, ClosingSeconds, t =>
    {
        popup.Alpha = 1 - Ease.InQuad(t);
        view.Shift = new Vector2(0, float.Lerp(0, -Drop, Ease.InBack(t)));
    });
}
