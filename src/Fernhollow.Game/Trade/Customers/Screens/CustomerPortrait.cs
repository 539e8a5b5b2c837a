namespace Fernhollow.Game.Trade.Customers.Screens;

/// <summary>A customer's picture on a disc, with sunbeams for a special one.</summary>
internal sealed class CustomerPortrait : Spotlight
{
    private readonly Sunbeams _rays = new(Gap.Large);
    private readonly Image _picture = new();

    public CustomerPortrait(float side) : base(side) => this.With(_rays, _picture.Fill());

    public CustomerPortrait Show(Sprite picture, bool special)
    {
        (_picture.Sprite, _rays.Active) = (picture, special);
        return this;
    }
}
