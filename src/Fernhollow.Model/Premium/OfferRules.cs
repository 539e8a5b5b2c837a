using System.Globalization;
using Fernhollow.Model.Core;

namespace Fernhollow.Model.Premium;

/// <summary>One currency of a price tier, before and after its discount.</summary>
public readonly record struct OfferPrice(int Currency, int Listed, int Discount)
{
    /// <summary>What is charged. Single precision is part of the price: it decides how some discounts round.</summary>
    public int Due => Discount > 0 ? (int)((1 - (Discount / 100f)) * Listed) : Listed;
}

/// <summary>What client and server must conclude alike from an offer.</summary>
public static class OfferRules
{
    private const int FirstYearOfPurchases = 2001;

    extension(PremiumOffer offer)
    {
        public bool WasBought => offer.LastBuy.Year >= FirstYearOfPurchases;

        /// <summary>Whether its goods are revealed in a chest, one chest for each unit.</summary>
        public bool IsBooster => offer.IsIn(ShopCategory.NewBooster) || offer.Style == (int)ShopStyle.Booster;

        /// <summary>The amount key of the first tier, which screens with a single button sell.</summary>
        public int FirstTier => offer.Prices.Keys.First();

        /// <summary>The premium plants whose licences it holds.</summary>
        public IEnumerable<int> PlantIds =>
            offer.Products.Where(product => product.Type == PremiumProductType.PremiumProducts).SelectMany(product => product.Entries)
                .Select(entry => int.Parse(entry, CultureInfo.InvariantCulture));

        public bool IsIn(ShopCategory category) => offer.Category == (int)category;

        /// <summary>Everything that a tier costs.</summary>
        public IEnumerable<OfferPrice> Charges(int amountKey) => offer.Prices[amountKey].Select(price => new OfferPrice(
            price.Key,
            price.Value,
            offer.Discount is > 0 and { } all ? all : offer.Discounts.GetValueOrDefault(amountKey)?.GetValueOrDefault(price.Key) ?? 0));

        /// <summary>The price that a button shows.</summary>
        public OfferPrice PriceOf(int amountKey) => offer.Charges(amountKey).First();

        public bool AdmitsLevel(int level) => !(level < offer.MinLevel || level > offer.MaxLevel);

        public bool IsSoldOut(User user) => user.BoughtProducts.GetValueOrDefault(offer.Id)?.Count >= offer.MaxBuyAmount;

        /// <summary>The seconds until the offer's interval allows another purchase.</summary>
        public int SecondsToWait(DateTime now) => offer is { WasBought: true, Interval: { } hours }
            ? (int)Math.Max(0, TimeSpan.FromHours(hours).TotalSeconds - Math.Truncate((now - offer.LastBuy).TotalSeconds))
            : 0;

        /// <summary>The goods as a purchase for money or a doubled gift gives them, with nothing left to chance.</summary>
        public IEnumerable<RewardItem> Rewards(int multiplier = 1) =>
            from product in offer.Products
            where product.Type is not PremiumProductType.UpgradeCards
            from entry in product.Entries
            select new OfferGood(GoodsKind.Of(product.Type).Reward, entry, product.Amount * (Multiplies(product.Type) ? multiplier : 1)).ToReward();
    }

    /// <summary>Counts a purchase towards the offer's limit.</summary>
    public static void CountPurchase(this User user, string offerId, int count = 1)
    {
        user.BoughtProducts.TryAdd(offerId, new BoughtProduct());
        user.BoughtProducts[offerId].Count += count;
    }

    /// <summary>Whether a doubled gift holds twice as much of this kind.</summary>
    public static bool Multiplies(PremiumProductType type) => type is PremiumProductType.Seeds or PremiumProductType.Currencies
        or PremiumProductType.AccountUpgrades or PremiumProductType.GardenEvents or PremiumProductType.BoostField;
}
