namespace Fernhollow.Game.Ui.Widgets;

/// <summary>Turns its node for ever, counter-clockwise; speed 1 is 100 degrees a second.</summary>
public sealed class Rotator(float speed = 1) : Component, IUpdate
{
    private const float DegreesASecond = 100;

    void IUpdate.Update() => Node.Rotation = (Node.Rotation + speed * DegreesASecond * Time.Delta) % 360;
}

/// <summary>Tells of every step of a drag over its node.</summary>
public sealed class ScrollOnDrag : Component, IDragHandler
{
    public event Action? EventContentDragged;

    void IDragHandler.OnDrag(PointerEvent pointer) => EventContentDragged?.Invoke();
}

/// <summary>Scales its node, once, from the window shape that it was laid out for to the real one: a wider window shrinks it.</summary>
public sealed class SpineResizeMe(float startAspectRatio) : Component
{
    protected override void OnStart() => Node.Scale *= startAspectRatio * Viewport.Current.Bounds.Height / Viewport.Current.Bounds.Width;
}

/// <summary>Keeps the figure that carries it as high as another node, times a factor.</summary>
public sealed class SpineResizer(Node orientation, float customScaleFactor = 1) : Component, ILateUpdate
{
    void ILateUpdate.LateUpdate() => Node.Scale = new Vector2(Node.Height > 0 ? customScaleFactor * orientation.Height / Node.Height : 1);
}

/// <summary>Lets its node, a background, glide to the height of a speech bubble.</summary>
public sealed class BackgroundResizer(Node speechbubble) : Component
{
    public void Resize() => Node.ResizeTo(new Vector2(Node.Width, speechbubble.Height), 0.1f);
}
