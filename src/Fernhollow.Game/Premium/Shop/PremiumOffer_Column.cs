using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Shop.Entries;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Premium.Config;

namespace Fernhollow.Game.Premium.Shop;

/// <summary>One shelf of the shop, with room for two ordinary entries or one that takes the complete row.</summary>
public sealed class PremiumOffer_Column : Row
{
    public const int Slots = 2;

    // Keeps a lone ordinary entry to its half.
    private readonly Spacer _vacancy = new Spacer().Wide(0).Grow();

    private readonly List<OfferEntry> _entries = [];

    public PremiumOffer_Column()
    {
        Spacing = Gap.Small;
        StretchesAcross = true;
        Add(_vacancy);
    }

    /// <summary>The slots in use.</summary>
    public int OfferCount { get; private set; }

    public static bool TakesCompleteRow(PremiumOffer offer) => ConfigManager.Config.ShopStyles[offer.Style].CompleteRow;

    public OfferEntry SetColumn(PremiumOffer offer, int amountKey) =>
        Place(new OfferEntryDataPremiumOffer(offer, amountKey, offer.ShopStyle), TakesCompleteRow(offer));

    public OfferEntry SetColumn(DataPaymentPackage package) => SetSpecificPaymentColumn(package, ShopStyle.Premium, isSpecial: false);

    public OfferEntry SetSpecificPaymentColumn(DataPaymentPackage package, ShopStyle style, bool isSpecial) =>
        Place(new OfferEntryDataPayment(package, style), isSpecial);

    /// <summary>Destroys its entries, so that it can be filled again.</summary>
    public void ResetEntry()
    {
        _entries.ForEach(entry => entry.Destroy());
        _entries.Clear();
        OfferCount = 0;
    }

    private OfferEntry Place(IOfferEntryData data, bool completeRow)
    {
        var entry = Add(PremiumShopManager.GetShopStylePrefab(data.ShopStyle)().Wide(0).Grow().Stretch());
        _entries.Add(entry);
        OfferCount += completeRow ? Slots : 1;
        _vacancy.Active = OfferCount < Slots;
        _vacancy.BringToFront();
        entry.SetEntry(data);
        return entry;
    }
}
