using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;
using Fernhollow.Model.Park;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Customers;

/// <summary>The small pictures of the customers' path and screens.</summary>
internal static class CustomerArt
{
    public static Sprite? Sign => Art.Get("Customers/sign");
    public static Sprite? Stone => Art.Get("Customers/stone");
    public static Sprite? Heart => Art.Get("Customers/heart");
    public static Sprite? Market => Art.Get("Customers/market");
    public static Sprite Gift => Element("icon_gift");
    public static Sprite SeedPacket => Element("SeedPacket");

    /// <summary>The picture of a currency, of experience or of a product, marked if a contest has raised that part of the pay.</summary>
    public static Sprite IconOf(this CustomerPay pay, int id) => (pay.Raised, id) switch
    {
        (MiniEventRewardType.sc, CurrencyIds.Money) => Element("icon_bonuscoins"),
        (MiniEventRewardType.xp, CurrencyIds.Experience) => Element("icon_bonusxp"),
        _ => SpriteService.IconOf(id),
    };

    private static Sprite Element(string name) => SpriteService.GetSprite(SpriteAtlasName.MainElementsAtlas, name);
}
