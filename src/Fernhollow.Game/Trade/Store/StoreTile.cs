using Fernhollow.Game.Garden.Picker;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Store;

/// <summary>A product on the colour of its biome or, if it is a premium plant, in its golden frame.</summary>
internal sealed class StoreTile : Node
{
    private const float MarginShare = 0.13f, FrameSide = 220;

    private readonly Image _background = new Image().Fill(), _icon;
    private readonly Button_PremiumPlant _premium = new() { BlocksHits = false };

    public StoreTile(float side)
    {
        _icon = new Image().Fill(MarginShare * side);

        // The frame is made for a large tile, and shrinks as a whole for a small one.
        _premium.Sized(Math.Max(side, FrameSide)).At(Anchor.Center).Scale = new Vector2(Math.Min(1, side / FrameSide));
        this.Sized(side).With(_background.With(_icon), _premium);
    }

    public void Show(DataProduct product)
    {
        _premium.SetEntry(product, buttonAction: null);
        Show(product.ProductIcon, product.GetBiomeColor(false), product.IsPremium);
    }

    public void Show(MarketItem item)
    {
        if (!item.IsHerb)
        {
            Show(ConfigManager.Config.Products[item.Id]);
            return;
        }

        var herb = ConfigManager.Config.Herbs[item.Id];
        if (herb.IsPremium)
        {
            _premium.SetHerbEntry(herb, buttonAction: null);
        }

        Show(herb.ProductIcon, herb.GetColor(false), herb.IsPremium);
    }

    private void Show(Sprite? icon, Color color, bool isPremium)
    {
        _background.Sprite = Plate.Of(OnlyImageButton.TileLook(color));
        _icon.Sprite = icon;
        _premium.SetUnlocked();
        _background.Active = !isPremium;
        _premium.Active = isPremium;
    }
}
