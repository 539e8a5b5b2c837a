using Fernhollow.Game.Core;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Boosters;

/// <summary>The ways from the shop to the booster screens.</summary>
public static class BoosterScreens
{
    // TODO(boosters): whether UIOpenBooster is active. While it is, uses of the inventory are credited without a pop-up.
    public static bool IsOpening => false;

    // TODO(boosters): hand the data to an open UIOpenBooster, or open it.
    public static void Open(OpenBoosterPopupData boosters) => GameManager.OpenPopup<UISimplePopup>(
        new SimplePopupData { HeaderTranslationTag = "premium_shop_bought_header", DescriptionTranslationTag = "premium_shop_bought" });

    // TODO(boosters): UIBoosterInfo for ShopCategory.ResearchBooster, else UIDecorationBoosterInformation.
    public static void OpenInformation(PremiumOffer offer) =>
        GameManager.OpenPopup<UIPremiumOfferPreview>(new PremiumProductPreviewPopupData(offer.Products, 1, offer.TranslatedName));
}
