/*
 * Narrows a button's hit area to its picture by looking up the alpha under the pointer.
 */
namespace Fernhollow.Game.Ui.Widgets;

/// <summary>A picture that takes clicks on its opaque pixels only.</summary>
public sealed class PerfectButton : Button
{
    private readonly Texture _pixels;

    public PerfectButton(Sprite picture)
    {
        _pixels = picture as Texture ?? picture.ToTexture();
        this.Sized(picture.Size.X, picture.Size.Y).With(new Image(picture) { Mode = ImageMode.Stretch }.Fill());
    }

    public override bool Contains(Vector2 local)
    {
        var pixel = (local - Rect.Min) / Size * _pixels.Size;
        // The base test runs first, so no pixel is read for a point it rejects.
        return base.Contains(local) && _pixels.GetPixel((int)pixel.X, (int)pixel.Y).A > 0;
    }
}
