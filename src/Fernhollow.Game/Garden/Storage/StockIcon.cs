namespace Fernhollow.Game.Garden.Storage;

/// <summary>What a <see cref="StockIcon"/> shows.</summary>
/// <param name="Main">The product, or the kind of drop.</param>
/// <param name="DropOf">The product that a drop comes from.</param>
/// <param name="OnCog">Marks a snail production.</param>
public readonly record struct Picture(Sprite? Main, Sprite? DropOf = null, bool OnCog = false);

/// <summary>The picture of a product, of a drop with its product in the corner, or of a snail production on its cog.</summary>
public sealed class StockIcon : Node
{
    private const float InsetShare = 0.56f;

    private readonly Image _main = new Image().Fill();
    private readonly Image _inset;

    public StockIcon(float side)
    {
        _inset = new Image().Sized(InsetShare * side).Hidden();
        this.Sized(side).With(_main, _inset);
    }

    public void Show(Picture picture)
    {
        (_main.Sprite, _inset.Sprite) = picture.OnCog ? (Art.Get("MainElementsAtlas/Cog"), picture.Main) : (picture.Main, picture.DropOf);
        _inset.At(picture.OnCog ? Anchor.Center : Anchor.BottomRight).Active = _inset.Sprite is not null;
    }
}
