/*
 * Names and pictures for currencies, icons, exchanges, payment packages, shop categories and
 * upgrade cards, with exchanges and packages going through the configuration's icon table.
 */
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Premium.Config;
using static Fernhollow.Game.Core.Config.Display.ConfigSprites;

namespace Fernhollow.Game.Core.Config.Display;

/// <summary>The names and pictures of currencies and of what the bank and the shop list.</summary>
public static class ShopDisplay
{
    extension(DataCurrency currency)
    {
        public Sprite? CurrencySprite => Get(SpriteAtlasName.MainElementsAtlas, $"icon_{currency.Id}");
    }

    extension(DataIcon icon)
    {
        // Icons looked up by id end here: ConfigSprites.Icon finds the row and reads this
        // property, and the row itself says which atlas holds the file.
        public Sprite? IconSprite => Get(icon.SpriteAtlasName, icon.FileName);
    }

    extension(DataCurrencyExchange exchange)
    {
        public Sprite? IconSprite => Icon(exchange.Icon);
    }

    extension(DataPaymentPackage package)
    {
        public Sprite? IconSprite => Icon(package.Icon);
    }

    extension(DataShopCategory category)
    {
        public string TranslatedName => $"ShopCategory_{category.Name}".Translate();
    }

    extension(DataUpgradeCard card)
    {
        public string CardName => $"CardName_{card.Name}".Translate();
    }
}
