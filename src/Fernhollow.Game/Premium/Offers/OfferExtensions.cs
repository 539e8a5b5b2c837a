using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Offers;

/// <summary>What offers and their goods show, and what they mean at the present time.</summary>
public static class OfferExtensions
{
    extension(PremiumOffer offer)
    {
        public string TranslatedName => $"PremiumOffer_{offer.Name}".Translate();
        public string Description => $"PremiumOffer_Description_{offer.Name}".Translate();
        public Sprite? IconSprite => ConfigManager.Config.Icons[offer.Icon].IconSprite;
        public ShopStyle ShopStyle => ConfigManager.Config.ShopStyles[offer.Style].Name;

        /// <summary>A booster's chest, which is named after its picture.</summary>
        public string ChestSkinName => ConfigManager.Config.Icons[offer.Icon].FileName.Replace("_triple", "");

        /// <summary>The store package that pays for it; empty for an offer that is not sold for money.</summary>
        public string PackageName => PaymentManager.GetPaymentPackageName(offer.PaymentPackage);

        /// <summary>What the store asks for it, or null if the store does not sell it.</summary>
        public StorePrice? StorePrice => PaymentManager.Instance.GetStorePrice(offer.PackageName);

        /// <summary>Whether one of its time windows is open; an offer without any is not.</summary>
        public bool IsAvailable() => offer.Availability.Any(window => window.Contains(FernDateTime.UtcNow));

        public TimeFromTo CurrentAvailability() => offer.Availability.FirstOrDefault(window => window.Contains(FernDateTime.UtcNow));
    }

    extension(PremiumProduct product)
    {
        public Sprite? IconSprite => ConfigManager.Config.Icons[product.Icon].IconSprite;
    }

    /// <summary>The goods as reward tiles. Research cards show as their seeds, and kinds without a tile are left out.</summary>
    public static List<RewardData> ToRewardData(this PremiumBuyResponseData answer) =>
    [
        .. answer.Goods()
            .Where(good => good.Kind is not (RewardType.SpecialPasses or RewardType.GuildMemberCurrencies))
            .Select(good => RewardData.GetRewardData(
                good.Kind is RewardType.UpgradeCards ? RewardType.Seeds : good.Kind, good.Entry, good.Amount))
            .OfType<RewardData>(),
    ];
}
