using Fernhollow.Game.Ui.Sprites;

namespace Fernhollow.Game.Ui.Kit;

/// <summary>The sides of square pictures, in canvas units.</summary>
public enum IconSize { Tiny = 64, Small = 96, Medium = 150, Large = 260, Huge = 420 }

/// <summary>A square picture of one of the usual sizes.</summary>
public class Icon : Image
{
    public Icon(IconSize size, Sprite? sprite = null) : base(sprite) => this.Sized((float)size);
}

/// <summary>The picture of a product or a currency.</summary>
public class ProductIcon : Icon
{
    public ProductIcon(IconSize size, int? id = null) : base(size) => Id = id;

    public int? Id
    {
        get;
        set
        {
            field = value;
            Sprite = value is { } id ? SpriteService.IconOf(id) : null;
        }
    }
}

/// <summary>A picture with a number behind it: a price, a reward, a stock.</summary>
public class IconAmount : Row
{
    public IconAmount(int? id = null, TextStyle? style = null, IconSize size = IconSize.Small)
    {
        Spacing = Gap.Small;
        Icon = Add(new ProductIcon(size, id));
        Label = Add(new Label(style ?? TextStyle.Amount).OneLine());
    }

    public ProductIcon Icon { get; }

    public Label Label { get; }

    public void Show(int id, string amount) => (Icon.Id, Label.Text) = (id, amount);
}

/// <summary>The kit's own small pictures.</summary>
public static class KitArt
{
    public static Sprite? Close => Get("close");

    public static Sprite? Check => Get("check");

    /// <summary>A green disc with a tick, for what is done or owned.</summary>
    public static Sprite? Done => Get("done");

    public static Sprite? Plus => Get("plus");

    public static Sprite? Minus => Get("minus");

    public static Sprite? Left => Get("left");

    public static Sprite? Right => Get("right");

    public static Sprite? Up => Get("up");

    public static Sprite? Down => Get("down");

    public static Sprite? Info => Get("info");

    public static Sprite? Edit => Get("edit");

    public static Sprite? Lock => Get("lock");

    public static Sprite? Clock => Get("clock");

    public static Sprite? Video => Art.Get("MainElementsAtlas/icon_video");

    public static Sprite? Bin => Art.Get("MainElementsAtlas/icon_trash");

    public static Sprite? Sparkle => Get("sparkle");

    /// <summary>Sunbeams, to turn behind a prize.</summary>
    public static Sprite? Rays => Get("rays");

    public static Sprite? Sprout => Get("sprout");

    internal static Sprite? Tail => Get("tail");

    private static Sprite? Get(string name) => Art.Get($"Kit/{name}");
}
