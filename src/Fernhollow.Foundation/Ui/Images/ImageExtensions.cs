/*
 * Finds an icon's sprite by name in its atlas, puts it into an image and hands it to the callback.
 * The scaling methods are separate: each picks a side for Rescale, which multiplies both sides by
 * the same factor. They measure the sprite, so load it before scaling.
 */
using Fernhollow.Foundation.Services;

namespace Fernhollow.Foundation.Ui.Images;

/// <summary>Loads icons into images, and sizes images in the shape of their sprites.</summary>
public static class ImageExtensions
{
    public static void LoadSprite(this Image? image, IHasIcon? icon, Action<Sprite?>? callback = null)
    {
        // For a missing image or an empty icon name the old sprite stays and the callback is not
        // run. An unknown atlas or sprite name does clear the sprite, and the callback gets null.
        if (image.Exists() && !string.IsNullOrEmpty(icon?.IconName))
        {
            image.OnSpriteSheetLoaded(icon, Art.FindAtlas(icon.SpriteSheetName)?.Sprites ?? [], callback);
        }
    }

    extension(Image image)
    {
        public void OnSpriteSheetLoaded(IHasIcon icon, IEnumerable<Sprite> sprites, Action<Sprite?>? callback)
        {
            image.Sprite = sprites.FirstOrDefault(sprite => sprite.Name == icon.IconName);
            callback?.Invoke(image.Sprite);
        }

        public void ScaleRelativeToWidth(int width) => Rescale(image, width, native => native.X);

        public void ScaleRelativeToHeight(int height) => Rescale(image, height, native => native.Y);

        /// <summary>Gives the longer side a length.</summary>
        public void ScaleNative(int maxSize) => Rescale(image, maxSize, native => Math.Max(native.X, native.Y));
    }

    private static void Rescale(Image image, int length, Func<Vector2, float> side)
    {
        var native = image.Sprite?.Size ?? image.Size;
        // A side of 0 would divide by zero, so the size is then left alone. Otherwise a 200 by 100
        // sprite with its longer side set to 50 becomes 50 by 25.
        if (side(native) > 0)
        {
            image.Size = native * length / side(native);
        }
    }
}
