using Fernhollow.Game.Garden.Picker;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Trade.Store;

/// <summary>A product on the colour of its biome or, if it is a premium plant, in its golden frame.</summary>
internal sealed class StoreTile : Node
{
    private const float MarginShare = 0.13f;

    private readonly Image _background = new Image().Fill(), _icon;
    private readonly Button_PremiumPlant _premium = new Button_PremiumPlant { BlocksHits = false }.Fill();

    public StoreTile(float side)
    {
        _icon = new Image().Fill(MarginShare * side);
        this.Sized(side).With(_background.With(_icon), _premium);
    }

    public void Show(DataProduct product)
    {
        (_background.Sprite, _icon.Sprite) = (Plate.Of(OnlyImageButton.TileLook(product.GetBiomeColor(false))), product.ProductIcon);
        _premium.SetEntry(product, buttonAction: null);
        _premium.SetUnlocked();
        (_background.Active, _premium.Active) = (!product.IsPremium, product.IsPremium);
    }
}
