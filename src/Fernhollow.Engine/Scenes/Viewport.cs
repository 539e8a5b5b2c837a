namespace Fernhollow.Engine.Scenes;

/// <summary>Maps the window's pixels to the canvas, which is 1920 units high, has its origin in the middle and y pointing up.</summary>
public sealed class Viewport
{
    public const float CanvasHeight = 1920;

    /// <summary>Canvas units in one world unit, the measure of distances in the garden. The canvas is ten of them high.</summary>
    public const float WorldUnit = CanvasHeight / 10;

    private readonly Node _root;

    internal Viewport(Node root, int pixelWidth, int pixelHeight)
    {
        _root = root;
        Resize(pixelWidth, pixelHeight);
    }

    public static Viewport Current => GameHost.Current.Viewport;

    public int PixelWidth { get; private set; }

    public int PixelHeight { get; private set; }

    public float PixelsPerUnit { get; private set; }

    /// <summary>The narrowest canvas that the layout fits in. A window narrower than that gets a taller canvas.</summary>
    public float MinWidth
    {
        get;
        set
        {
            field = value;
            Resize(PixelWidth, PixelHeight);
        }
    } = 1080;

    /// <summary>The part of the world that the window shows.</summary>
    public Rect Bounds => _root.Rect;

    public Matrix3x2 WorldToPixels => new(PixelsPerUnit, 0, 0, -PixelsPerUnit, PixelWidth / 2f, PixelHeight / 2f);

    public void Resize(int pixelWidth, int pixelHeight)
    {
        (PixelWidth, PixelHeight) = (Math.Max(1, pixelWidth), Math.Max(1, pixelHeight));
        PixelsPerUnit = Math.Min(PixelHeight / CanvasHeight, PixelWidth / MinWidth);
        _root.Size = new Vector2(PixelWidth, PixelHeight) / PixelsPerUnit;
        GameHost.Current.NeedsDraw = true;
    }

    /// <summary>Pixels count from the window's upper left corner.</summary>
    public Vector2 ToWorld(Vector2 pixel) => new Vector2(pixel.X - PixelWidth / 2f, PixelHeight / 2f - pixel.Y) / PixelsPerUnit;

    public Vector2 ToPixels(Vector2 world) => Vector2.Transform(world, WorldToPixels);
}
